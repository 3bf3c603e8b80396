/*
 * Turns completed tasks into the points, trailing average and deviation band of a duration chart.
 * shapeLifecycle converts seconds to hours and sorts by completion, and both the average and the
 * band rest on that order. summarizeLifecycle takes the scatter that comes out of it. Values come
 * with a twin for a logarithmic scale, which cannot show zero.
 */
import type { Id, TaskLifecycleItem } from '~/api/index.ts'
import { readReportTime } from './reportTime.ts'

/** How many tasks an average looks back on. */
const TRAILING_WINDOW = 10
/** One minute: the least that a logarithmic scale shows. */
export const LOG_FLOOR_HOURS = 1 / 60

export type LifecycleMetric = 'cycle_time' | 'lead_time'

export interface LifecyclePoint {
  taskId: Id
  completedAt: number
  /** In hours. */
  value: number
  logValue: number
}

export interface LifecycleAverage {
  completedAt: number
  average: number
  logAverage: number
}

/** One standard deviation around the average. */
export interface LifecycleBand {
  completedAt: number
  lower: number
  upper: number
  logLower: number
  logUpper: number
}

/**
 * Replaces zero and less only: 0.001 hours stays as it is, though it lies below the floor.
 */
const toLog = (hours: number) => (hours > 0 ? hours : LOG_FLOOR_HOURS)
/**
 * Gives NaN for an empty list, so callers make sure of at least one value.
 */
const mean = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / values.length

/** One entry for each task in every list, in the order in which they were completed. */
export function shapeLifecycle(items: readonly TaskLifecycleItem[], metric: LifecycleMetric) {
  const scatter: LifecyclePoint[] = items
    .map((item) => {
      const value = item[metric] / 3600
      return { taskId: item.task_id, completedAt: readReportTime(item.completed_at), value, logValue: toLog(value) }
    })
    .toSorted((a, b) => a.completedAt - b.completedAt)
  const averages: LifecycleAverage[] = []
  const band: LifecycleBand[] = []
  const hours = scatter.map(({ value }) => value)
  scatter.forEach(({ completedAt }, index) => {
    // At most ten values, ending with this one. Index 0 sees only itself; index 10 sees 1 to 10,
    // so the first has dropped out.
    const values = hours.slice(Math.max(0, index + 1 - TRAILING_WINDOW), index + 1)
    const average = mean(values)
    // Divides by the number of values, not by one less, so a single value deviates by 0. For 100
    // and 2 the average is 51 and the deviation 49.
    const deviation = Math.sqrt(mean(values.map((value) => (value - average) ** 2)))
    const [lower, upper] = [Math.max(average - deviation, 0), average + deviation]
    averages.push({ completedAt, average, logAverage: toLog(average) })
    band.push({ completedAt, lower, upper, logLower: toLog(lower), logUpper: toLog(upper) })
  })
  return { scatter, averages, band }
}

export interface LifecycleSummary {
  count: number
  average?: number
  min?: number
  max?: number
}

export function summarizeLifecycle(scatter: readonly LifecyclePoint[]): LifecycleSummary {
  // Without a start value, the reduce calls below throw on an empty list.
  if (scatter.length === 0) return { count: 0 }
  const values = scatter.map(({ value }) => value)
  return {
    count: values.length,
    average: mean(values),
    min: values.reduce((a, b) => Math.min(a, b)),
    max: values.reduce((a, b) => Math.max(a, b)),
  }
}
