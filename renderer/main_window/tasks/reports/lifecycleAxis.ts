import { LOG_FLOOR_HOURS, type LifecyclePoint } from './lifecycle.ts'

export type ValueScale = 'linear' | 'log'

/** The hours that the value axis spans: a little more than the points need. */
export function lifecycleDomain(scatter: readonly LifecyclePoint[], scale: ValueScale): [number, number] {
  const isLog = scale === 'log'
  let [min, max] = [Infinity, -Infinity]
  for (const { value, logValue } of scatter) {
    const hours = isLog ? logValue : value
    if (!Number.isFinite(hours) || (isLog && hours <= 0)) continue
    min = Math.min(min, hours)
    max = Math.max(max, hours)
  }
  if (min > max) return isLog ? [LOG_FLOOR_HOURS, 1] : [0, 1]
  if (isLog) {
    const low = Math.max(min / 1.15, LOG_FLOOR_HOURS)
    const high = max * 1.15
    return [low, high > low ? high : low * 1.15]
  }
  const pad = Math.max(max - min, min * 0.25, LOG_FLOOR_HOURS)
  return [Math.max(min - pad * 0.1, 0), max + pad * 0.1]
}
