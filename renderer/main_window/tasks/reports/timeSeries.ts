/*
 * Merges several series into rows for one chart, a row for each moment and a field for each
 * series. labelTimeSeries goes first: it drops series without points and names the others.
 * shapeTimeSeries then joins their points by timestamp, with ids as field names, so ids must
 * differ from each other and from 'timestamp'.
 */
import type { TaskSeries } from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import { STATUS_CATEGORY_LABELS } from '../taskLabels.ts'
import { readReportTime } from './reportTime.ts'

export interface LabelledSeries extends Pick<TaskSeries, 'id' | 'points'> {
  label: string
}

/** A moment, with the value of each series under its id. */
export type TimeSeriesRow = { timestamp: number } & Record<string, number>

function labelOf({ id, type, status, category }: TaskSeries, translate: Translate): string {
  // A status without a name ends up with its id below.
  if (type === 'status' && status?.name) return status.name
  return type === 'status_category' && category ? translate(STATUS_CATEGORY_LABELS[category]) : id
}

/** Those that have something to show. */
export const labelTimeSeries = (series: readonly TaskSeries[] | undefined, translate: Translate): LabelledSeries[] =>
  (series ?? [])
    .filter(({ points }) => points.length > 0)
    .map((one) => ({ id: one.id, label: labelOf(one, translate), points: one.points }))

export function shapeTimeSeries(series: readonly LabelledSeries[]) {
  // Copied into each new row, so a series without a point at that moment stands at 0.
  const none = Object.fromEntries(series.map(({ id }) => [id, 0]))
  const rows = new Map<number, TimeSeriesRow>()
  for (const { id, points } of series) {
    for (const { date, value } of points) {
      const timestamp = readReportTime(date)
      if (Number.isNaN(timestamp)) continue
      // Series that share a moment share its row; a second point of one series replaces the first.
      const row = rows.get(timestamp) ?? ({ ...none, timestamp } as TimeSeriesRow)
      row[id] = value
      rows.set(timestamp, row)
    }
  }
  return {
    rows: [...rows.values()].toSorted((a, b) => a.timestamp - b.timestamp),
    series: series.map(({ id, label }) => ({ id, label })),
  }
}
