import {
  addDays,
  differenceInCalendarDays,
  differenceInYears,
  endOfDay,
  getISODay,
  isValid,
  parseISO,
  startOfDay,
} from 'date-fns'
import type { StatusCategory, TaskSeries, Timestamp } from '~/api/index.ts'

export interface BurndownRange {
  /** Midnights, here. */
  start: Date
  end: Date
  queryFrom: Timestamp
  queryTo: Timestamp
}

/** One day. */
export interface BurndownRow {
  /** Its midnight. */
  timestamp: number
  /** Open work. */
  actual: number
  /** The open work if it fell evenly over the working days. */
  ideal: number
  totalScope: number
}

const BURNDOWN_OPEN_CATEGORIES: readonly StatusCategory[] = ['backlog', 'unstarted', 'started']

/** A mistyped year would make millions of days. */
const MOST_YEARS = 100

/** Nothing for a project whose dates make no span of time. */
export function burndownRange(startDate: Timestamp, endDate: Timestamp): BurndownRange | null {
  const start = startOfDay(parseISO(startDate))
  const end = startOfDay(parseISO(endDate))
  if (!isValid(start) || !isValid(end) || end < start || differenceInYears(end, start) > MOST_YEARS) return null
  return { start, end, queryFrom: start.toISOString(), queryTo: endOfDay(end).toISOString() }
}

/** `workingDays` are numbered from Monday, which is 1. */
export function burndownDays(start: Date, end: Date, workingDays: readonly number[]) {
  const count = Math.max(differenceInCalendarDays(end, start) + 1, 0)
  return Array.from({ length: count }, (_, index) => {
    const day = startOfDay(addDays(start, index))
    return { timestamp: day.getTime(), workingDay: workingDays.includes(getISODay(day)) }
  })
}

type Sums = Map<number, number>

const categoryOf = ({ type, status, category }: TaskSeries) => (type === 'status' ? status?.category : category)

/** The series added up for each day that has points. */
function sumByDay(series: readonly TaskSeries[]): Sums {
  const sums: Sums = new Map()
  for (const { date, value } of series.flatMap(({ points }) => points)) {
    // A date alone is a day here, not one in UTC.
    const day = startOfDay(parseISO(date)).getTime()
    if (!Number.isNaN(day)) sums.set(day, (sums.get(day) ?? 0) + value)
  }
  return sums
}

/** What a line starts from: its first value in the range, or else the earliest of all. */
function firstValue(sums: Sums, days: readonly { timestamp: number }[]): number {
  const first = days.find(({ timestamp }) => sums.has(timestamp))?.timestamp
  return sums.get(first ?? [...sums.keys()].reduce((a, b) => Math.min(a, b))) ?? 0
}

export function buildBurndownRows(
  series: readonly TaskSeries[],
  start: Date,
  end: Date,
  workingDays: readonly number[],
): BurndownRow[] {
  const days = burndownDays(start, end, workingDays)
  const isOpen = (one: TaskSeries) => BURNDOWN_OPEN_CATEGORIES.some((category) => category === categoryOf(one))
  const remaining = sumByDay(series.filter(isOpen))
  const scope = sumByDay(series)
  if (days.length === 0 || remaining.size === 0 || scope.size === 0) return []

  const startValue = firstValue(remaining, days)
  // On the last working day nothing should be left.
  const steps = Math.max(days.filter(({ workingDay }) => workingDay).length - 1, 1)
  let [actual, total, passed] = [startValue, firstValue(scope, days), 0]
  return days.map(({ timestamp, workingDay }) => {
    actual = remaining.get(timestamp) ?? actual
    total = scope.get(timestamp) ?? total
    const ideal = Math.max(startValue - (startValue / steps) * passed, 0)
    if (workingDay && passed < steps) passed += 1
    return { timestamp, actual: Math.max(actual, 0), ideal, totalScope: Math.max(total, 0) }
  })
}
