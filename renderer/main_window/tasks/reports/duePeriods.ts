/*
 * Turns the periods of a due date report into chart rows: the three counts pass through, joined by
 * their sum, a percentage and two localized texts. Dates go through readReportTime, so a bare date
 * is a local day. dueSummaryTotal sums the report's summary instead, where tasks without a due
 * date count as well.
 */
import type { I18n } from '@lingui/core'
import type { DuePeriod, TaskDuePerformance } from '~/api/index.ts'
import { formatDate } from '~/ui/format/format.ts'
import { readReportTime } from './reportTime.ts'

export interface DuePeriodRow {
  /** Its days, in full. */
  periodLabel: string
  /** Its first day. */
  periodTick: string
  onTime: number
  late: number
  overdue: number
  total: number
  onTimePercentage: number
}

const DAY = { month: 'short', day: 'numeric' } as const
const FULL_DAY = { ...DAY, year: 'numeric' } as const

export function formatPeriodLabel(start: string, end: string, i18n: I18n): string {
  const [first, last] = [new Date(readReportTime(start)), new Date(readReportTime(end))]
  // From 2025-12-29 to 2026-01-04 both ends show their year; within one year only the last end
  // does.
  const isOneYear = first.getFullYear() === last.getFullYear()
  return `${formatDate(i18n, first, isOneYear ? DAY : FULL_DAY)} – ${formatDate(i18n, last, FULL_DAY)}`
}

export const shapeDuePeriods = (periods: readonly DuePeriod[], i18n: I18n): DuePeriodRow[] =>
  periods.map(({ period_start, period_end, counts: { on_time, late, overdue } }) => {
    // Zero for a period without tasks, hence the guard on the division below. With 3 on time and 1
    // late it is 4, which gives 75 percent.
    const total = on_time + late + overdue
    return {
      periodLabel: formatPeriodLabel(period_start, period_end, i18n),
      periodTick: formatDate(i18n, readReportTime(period_start), DAY),
      onTime: on_time,
      late,
      overdue,
      total,
      onTimePercentage: total > 0 ? (on_time / total) * 100 : 0,
    }
  })

export const dueSummaryTotal = ({ on_time, late, overdue, no_date }: TaskDuePerformance['summary']): number =>
  on_time + late + overdue + no_date
