/*
 * Turns dates into short texts for a locale and sorts items into calendar weeks or months. The
 * texts come from `formatDate` and `formatTime`, which answer an invalid date with an empty text.
 * Both groupings go through `groupBy` under a number that grows with time, so the same number
 * later puts the groups in order. Weeks and months are those of local time, and a label leaves out
 * the current year.
 */
import type { I18n } from '@lingui/core'
import { endOfDay, endOfWeek, startOfDay, startOfWeek } from 'date-fns'
import { formatDate, formatTime, isDate, toDate, type DateValue } from './format.ts'

export interface WeekGroup<Item> {
  /** Sunday 00:00:00.000, local time. */
  startTime: Date
  /** Saturday 23:59:59.999. */
  endTime: Date
  items: Item[]
}

export interface MonthGroup<Item> {
  year: number
  /** 1 to 12. */
  month: number
  items: Item[]
}

/** The year is written only where it isn't the current one. */
const yearUnlessCurrent = (...dates: Date[]) =>
  dates.every((date) => date.getFullYear() === new Date().getFullYear()) ? undefined : 'numeric'

/**
 * An invalid date has the year NaN, which equals no year; `formatDate` then gives an empty text.
 */
export function formatShortDate(i18n: I18n, date: DateValue): string {
  const day = toDate(date)
  return formatDate(i18n, day, { month: 'short', day: 'numeric', year: yearUnlessCurrent(day) })
}

export function formatShortDateTime(date: DateValue, i18n: I18n): string {
  // Without this an invalid date would leave the dot between two empty texts.
  if (!isDate(date)) return ''
  return `${formatShortDate(i18n, date)} · ${formatTime(i18n, date)}`
}

export function formatDateTimeRange(start: DateValue, end: DateValue, i18n: I18n): string {
  // With no valid end the start stands alone, and with no valid start nothing is left.
  if (!isDate(start) || !isDate(end)) return formatShortDateTime(start, i18n)
  return `${formatShortDateTime(start, i18n)} – ${formatTime(i18n, end)}`
}

export function isPastDate(date: DateValue): boolean {
  // An invalid date isn't past: NaN is less than nothing.
  return toDate(date).getTime() < Date.now()
}

export type DayBoundary = 'start' | 'end'

export function toDayBoundary(date: Date, boundary: DayBoundary): Date {
  return boundary === 'start' ? startOfDay(date) : endOfDay(date)
}

/** Each key with its items, in their given order. */
function groupBy<Item>(items: readonly Item[], keyOf: (item: Item) => number): Map<number, Item[]> {
  const groups = new Map<number, Item[]>()
  for (const item of items) {
    const key = keyOf(item)
    const group = groups.get(key)
    if (group) group.push(item)
    else groups.set(key, [item])
  }
  return groups
}

export function groupItemsByWeek<Item>(
  items: readonly Item[],
  dateOf: (item: Item) => Date,
  order: 'asc' | 'desc' = 'desc',
): WeekGroup<Item>[] {
  // Both calls below need the same first day, or a group's end could belong to another week than
  // its start.
  const sunday = { weekStartsOn: 0 } as const
  const weeks = groupBy(items, (item) => startOfWeek(dateOf(item), sunday).getTime())
  const groups = [...weeks].map(([start, members]) => ({
    startTime: new Date(start),
    endTime: endOfWeek(start, sunday),
    items: members,
  }))
  const direction = order === 'asc' ? 1 : -1
  return groups.sort((a, b) => direction * (a.startTime.getTime() - b.startTime.getTime()))
}

export function formatGroupRangeLabel(group: WeekGroup<unknown>, i18n: I18n, currentLabel: string): string {
  const { startTime, endTime } = group
  if (!isDate(startTime)) return ''
  const now = new Date()
  if (startTime <= now && now <= endTime) return currentLabel
  // If either end is in another year, both are written with theirs: "Dec 29, 2024 - Jan 4, 2025".
  const year = yearUnlessCurrent(startTime, endTime)
  return [startTime, endTime]
    .map((date) => formatDate(i18n, date, { month: 'short', day: 'numeric', year }))
    .join(' - ')
}

/** Newest month first. */
export function groupItemsByMonth<Item>(items: readonly Item[], dateOf: (item: Item) => Date): MonthGroup<Item>[] {
  const months = groupBy(items, (item) => {
    const date = dateOf(item)
    // Numbers months without a gap: December 2024 is 2024 * 12 + 11 = 24299 and January 2025 is
    // 24300. Divided by 12, 24299 gives back 2024, and the remainder 11 plus 1 is month 12.
    return date.getFullYear() * 12 + date.getMonth()
  })
  return [...months]
    .sort(([a], [b]) => b - a)
    .map(([key, members]) => ({ year: Math.floor(key / 12), month: (key % 12) + 1, items: members }))
}

export function formatMonthGroupLabel(group: MonthGroup<unknown>, i18n: I18n): string {
  // `Date` counts months from 0, the group from 1.
  const first = new Date(group.year, group.month - 1)
  const label = formatDate(i18n, first, { month: 'long', year: yearUnlessCurrent(first) })
  // Vietnamese has "Tháng 1" above "tháng 12 năm 2026".
  return label.charAt(0).toLocaleUpperCase(i18n.locale) + label.slice(1)
}
