/** Numbers stand as the computer writes them, whatever the language of the texts around them. */
const numbers = new Intl.NumberFormat()
const format = (value: number) => numbers.format(value)

/**
 * NaN and the infinities become a dash here, but a zero in formatCount.
 */
export const formatReportNumber = (value: number): string => (Number.isFinite(value) ? format(value) : '-')

export const formatCount = (value: number): string => (Number.isFinite(value) ? format(value) : '0')

export const formatRoundedCount = (value: number): string => format(Math.round(value))

/** For the ticks of an axis: 1250 is 1.3k. */
export const formatCompactCount = (value: number): string =>
  value >= 1000 && Number.isFinite(value) ? `${Math.round(value / 100) / 10}k` : formatReportNumber(value)

/** Large sums come as text. */
export function toReportNumber(value: unknown): number {
  if (typeof value === 'number') return value
  // Text that is no number becomes NaN, which formatReportValue shows as a dash. Null and other
  // types count as 0.
  return typeof value === 'string' ? Number(value) : 0
}

export const formatReportValue = (value: unknown): string => formatReportNumber(toReportNumber(value))

/**
 * Rounds, then keeps the result between 0 and 100, so 140 is written as 100%.
 */
export const formatPercent = (percentage: number): string =>
  Number.isFinite(percentage) ? `${Math.min(Math.max(Math.round(percentage), 0), 100)}%` : '0%'

/**
 * A total of zero or less gives 0% without a division; 1 of 3 gives 33%.
 */
export const formatShare = (part: number, total: number): string =>
  total > 0 ? formatPercent((part / total) * 100) : '0%'

const MINUTES_PER_DAY = 24 * 60

export function formatReportDuration(hours: number | null | undefined): string {
  if (typeof hours !== 'number' || !Number.isFinite(hours)) return '—'
  // Rounds to whole minutes before splitting, so that a carry reaches the days: 23.9999 hours are
  // 1440 minutes and read 1d 0h 0m, not 0d 23h 60m. Negative durations become 0.
  const minutes = Math.max(Math.round(hours * 60), 0)
  const [days, rest] = [Math.floor(minutes / MINUTES_PER_DAY), minutes % MINUTES_PER_DAY]
  return `${days}d ${Math.floor(rest / 60)}h ${rest % 60}m`
}

export function formatDurationTick(hours: number): string {
  if (!Number.isFinite(hours)) return '-'
  // One unit only, the largest that fits: 36 hours give 2d, 1.4 give 1h and 0.25 give 15m.
  if (hours >= 24) return `${Math.round(hours / 24)}d`
  return hours >= 1 ? `${Math.round(hours)}h` : `${Math.max(Math.round(hours * 60), 0)}m`
}
