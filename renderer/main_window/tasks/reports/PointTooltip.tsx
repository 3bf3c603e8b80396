/*
 * Rewrites what the chart reports as hovered so that it centres on the nearest scatter point, then
 * leaves the drawing to the given render function.
 */
import type { ReactNode } from 'react'
import type { ChartHover } from './chart.ts'
import { useHoveredPoint, usePlacedPoints, type ChartPoints } from './chartPoints.ts'

interface PointTooltipProps {
  hover: ChartHover
  points: ChartPoints
  byKeyboard: boolean
  render: (hover: ChartHover) => ReactNode
}

/** Tells of the point under the pointer first, then of the other series at its place. */
export function PointTooltip({ hover, points, byKeyboard, render }: PointTooltipProps) {
  const point = useHoveredPoint(usePlacedPoints(points), byKeyboard)
  // Without a point the hover passes through unchanged, and the other series can still be told of.
  if (!point) return render(hover)
  const { dataKey, name, color } = points.series
  const row = point.row as Record<string, unknown>
  // Drops the scatter's own entry, which may belong to another point and would otherwise appear
  // twice.
  const others = hover.payload.filter((entry) => entry.dataKey !== dataKey)
  const entry = { dataKey, name, color, value: row[dataKey], payload: row }
  return render({ ...hover, label: row[points.xKey], payload: [entry, ...others] })
}
