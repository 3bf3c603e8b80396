import {
  addDays,
  addHours,
  addYears,
  clamp,
  differenceInCalendarDays,
  eachMonthOfInterval,
  max,
  min,
  startOfDay,
} from 'date-fns'

/** One row. What a caller adds to it is for the caller's own pieces alone. */
export interface TimelineItem {
  id: string
  title: string
  startDate: Date | null
  /** Its last day, which belongs to it. */
  endDate: Date | null
}

export interface TimelineRange {
  startDate: Date
  endDate: Date
}

export const DAY_WIDTH = 14

const DAYS_BEFORE = 180
const DAYS_AFTER = 540
/** A mistyped year would draw millions of days. */
const YEARS_AROUND_TODAY = 100
/** How long an item is drawn of which only one date is known, or none. */
const OPEN_DAYS = 7

/** Where an item is drawn, whichever of its dates are missing. */
export function resolveItemRange(startDate: Date | null, endDate: Date | null, now = new Date()): TimelineRange {
  if (startDate && endDate) return { startDate, endDate }
  if (startDate) return { startDate, endDate: addDays(startDate, OPEN_DAYS) }
  if (endDate) return { startDate: addDays(endDate, -OPEN_DAYS), endDate }
  const half = (OPEN_DAYS * 24) / 2
  return { startDate: addHours(now, -half), endDate: addHours(now, half) }
}

/** The days that a timeline draws. */
export interface TimelineDays {
  /** Midnight, here. */
  first: Date
  count: number
}

export const NO_DAYS: TimelineDays = { first: new Date(0), count: 0 }

interface Seeds {
  startDate: Date | null | undefined
  endDate: Date | null | undefined
  ranges: readonly TimelineRange[]
  now: Date
}

/** All that is to be seen with room around it. Without dates of its own the timeline holds today. */
export function timelineDays({ startDate, endDate, ranges, now }: Seeds): TimelineDays {
  const earliest = min([startDate ?? addDays(now, -1), ...ranges.map((range) => range.startDate)])
  const latest = max([endDate ?? addDays(now, 1), ...ranges.map((range) => range.endDate)])
  const drawable = { start: addYears(now, -YEARS_AROUND_TODAY), end: addYears(now, YEARS_AROUND_TODAY) }
  const first = startOfDay(clamp(addDays(earliest, -DAYS_BEFORE), drawable))
  const last = clamp(addDays(latest, DAYS_AFTER), drawable)
  return { first, count: Math.max(differenceInCalendarDays(last, first) + 1, 0) }
}

export const dayAt = (days: TimelineDays, index: number): Date => addDays(days.first, index)

export const indexOfDay = (days: TimelineDays, date: Date): number => differenceInCalendarDays(date, days.first)

export const xOfDay = (days: TimelineDays, date: Date): number => indexOfDay(days, date) * DAY_WIDTH

/** From the left edge of the first day to the right edge of the last, as far as there are days. */
export function placeOfRange(
  days: TimelineDays,
  { startDate, endDate }: TimelineRange,
): { left: number; width: number } {
  const first = Math.min(Math.max(indexOfDay(days, startDate), 0), days.count - 1)
  const last = Math.min(Math.max(indexOfDay(days, endDate), first), days.count - 1)
  return { left: first * DAY_WIDTH, width: (last - first + 1) * DAY_WIDTH }
}

export interface TimelineMonth {
  first: Date
  dayCount: number
}

/** The first and the last one may be cut. */
export function monthsOf(days: TimelineDays): TimelineMonth[] {
  const end = dayAt(days, days.count)
  const starts = eachMonthOfInterval({ start: days.first, end: addDays(end, -1) }).slice(1)
  return [days.first, ...starts].map((first, index) => ({
    first,
    dayCount: differenceInCalendarDays(starts[index] ?? end, first),
  }))
}

/** Makes the item of a record once, so that rows whose records are the same aren't drawn again. */
export function itemPerRecord<Record extends object, Item extends TimelineItem>(
  make: (record: Record) => Item,
): (record: Record) => Item {
  const items = new WeakMap<Record, Item>()
  return (record) => {
    const item = items.get(record) ?? make(record)
    items.set(record, item)
    return item
  }
}
