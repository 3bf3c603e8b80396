/*
 * Converts between the stored schedule, which lists working days in minutes since midnight, and
 * the rows of the form, which hold times as text.
 */
import type { Workspace } from '~/api/index.ts'
import { formatMinutesOfDay } from '~/ui/format/format.ts'
import { WEEKDAYS, type Weekday } from '../../settingsOptions.ts'
import { readWholeTime } from './wholeTime.ts'

export type WorkdaySchedule = Workspace['workday_schedule']

/** A weekday as it is edited. One that is switched off keeps its times. */
export interface WorkdayRow {
  day: Weekday
  start: string
  end: string
  enabled: boolean
}

const WORKDAY_DEFAULT_START_MIN = 540
const WORKDAY_DEFAULT_END_MIN = 1020

export function workdayRowsFromSchedule(schedule: WorkdaySchedule): WorkdayRow[] {
  // If a day occurs twice, the last entry wins. A day without one becomes a disabled row with the
  // default times, 09:00 to 17:00.
  const byDay = new Map(schedule.map((entry) => [entry.day, entry]))
  return WEEKDAYS.map((day) => {
    const entry = byDay.get(day)
    return {
      day,
      start: formatMinutesOfDay(entry?.start_min ?? WORKDAY_DEFAULT_START_MIN),
      end: formatMinutesOfDay(entry?.end_min ?? WORKDAY_DEFAULT_END_MIN),
      enabled: entry !== undefined,
    }
  })
}

/**
 * Unfinished times read as null and fail, as do equal ones. Hours past midnight, such as 18:00 to
 * 08:00, are not valid either.
 */
export function isWorkdayRangeValid(startText: string, endText: string): boolean {
  const [start, end] = [readWholeTime(startText), readWholeTime(endText)]
  return start !== null && end !== null && start < end
}

/**
 * The filter has already dropped times that read as null, so the defaults below just satisfy the
 * types.
 */
export const workdayRowsToSchedule = (rows: readonly WorkdayRow[]): WorkdaySchedule =>
  rows
    .filter(({ enabled, start, end }) => enabled && isWorkdayRangeValid(start, end))
    .map(({ day, start, end }) => ({
      day,
      start_min: readWholeTime(start) ?? WORKDAY_DEFAULT_START_MIN,
      end_min: readWholeTime(end) ?? WORKDAY_DEFAULT_END_MIN,
    }))
    .toSorted((a, b) => a.day - b.day)
