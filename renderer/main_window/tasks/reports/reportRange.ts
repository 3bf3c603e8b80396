import { endOfDay, startOfDay, subMonths } from 'date-fns'
import type { Timestamp } from '~/api/index.ts'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'
import { dayRangeInstants } from '../../core/navigation/localDays.ts'

/** The local days that reports tell of. While the second one is still being picked, it is no range. */
export type ReportDateRange = DateRange

const DEFAULT_MONTHS = 6

export function defaultReportRange(months = DEFAULT_MONTHS): Required<ReportDateRange> {
  const now = new Date()
  return { from: startOfDay(subMonths(now, months)), to: endOfDay(now) }
}

export const resolveReportRange = (range: ReportDateRange | undefined, months?: number): Required<ReportDateRange> =>
  range?.from && range.to ? { from: range.from, to: range.to } : defaultReportRange(months)

/** From the first moment of the range to the last, as the service takes them. */
export const reportInstants = (range: ReportDateRange | undefined) =>
  dayRangeInstants(resolveReportRange(range)) as { from: Timestamp; to: Timestamp }
