/*
 * Finds the bounds of a duration axis and the round values to mark on it, all in hours. The pair
 * from lifecycleDomain is what durationTicks takes, and both need the same scale.
 */
import { LOG_FLOOR_HOURS, type LifecyclePoint } from './lifecycle.ts'

export type ValueScale = 'linear' | 'log'

/** The hours that the value axis spans: a little more than the points need. */
export function lifecycleDomain(scatter: readonly LifecyclePoint[], scale: ValueScale): [number, number] {
  const isLog = scale === 'log'
  let [min, max] = [Infinity, -Infinity]
  for (const { value, logValue } of scatter) {
    const hours = isLog ? logValue : value
    // A single NaN would stay in min and max for good.
    if (!Number.isFinite(hours) || (isLog && hours <= 0)) continue
    min = Math.min(min, hours)
    max = Math.max(max, hours)
  }
  // Still Infinity and -Infinity when no point counted.
  if (min > max) return isLog ? [LOG_FLOOR_HOURS, 1] : [0, 1]
  if (isLog) {
    const low = Math.max(min / 1.15, LOG_FLOOR_HOURS)
    const high = max * 1.15
    // If all points lie under the floor, high can end up below low: 0.001 gives 0.00115 against
    // 1/60, so the top becomes 1.15/60.
    return [low, high > low ? high : low * 1.15]
  }
  // A lone value of 2 has no spread, so a quarter of it counts: 0.5, and a tenth of that on each
  // side gives 1.95 to 2.05.
  const pad = Math.max(max - min, min * 0.25, LOG_FLOOR_HOURS)
  return [Math.max(min - pad * 0.1, 0), max + pad * 0.1]
}

const [MINUTE, DAY] = [1 / 60, 24]
const LOG_TICKS = [MINUTE, 10 * MINUTE, 1, 6, DAY, 3 * DAY, 10 * DAY, 30 * DAY, 100 * DAY, 365 * DAY]
const STEPS = [1, 5, 10, 30]
  .map((minutes) => minutes * MINUTE)
  .concat(
    [1, 2, 6, 12],
    [1, 2, 5, 10, 20, 50, 100, 200].map((days) => days * DAY),
  )
const MOST_TICKS = 6

/** Durations that one reads at a glance. Nothing for an axis that is too short for them. */
export function durationTicks([low, high]: [number, number], scale: ValueScale): number[] | undefined {
  const within = (ticks: number[]) => ticks.filter((hours) => hours >= low && hours <= high)
  if (scale === 'log') {
    const ticks = within(LOG_TICKS)
    return ticks.length > 1 ? ticks : undefined
  }
  // The finest step that fits: for 0 to 600 hours, 2 days would make 12.5 intervals, 5 days make
  // 5.
  const step = STEPS.find((hours) => (high - low) / hours <= MOST_TICKS)
  if (step === undefined) return undefined
  const first = Math.ceil(low / step)
  return Array.from({ length: Math.floor(high / step) - first + 1 }, (_, index) => (first + index) * step)
}
