import { useMemo } from 'react'
import {
  useActiveTooltipCoordinate,
  useActiveTooltipDataPoints,
  useIsTooltipActive,
  usePlotArea,
  useXAxisScale,
  useYAxisScale,
  type Coordinate,
} from 'recharts'
import type { ChartRow, ChartSeries } from './chart.ts'

/** A scatter series with what it needs to know of its chart. */
export interface ChartPoints {
  series: ChartSeries<never>
  rows: readonly ChartRow[]
  xKey: string
}

export interface PlacedPoint {
  row: ChartRow
  x: number
  y: number
}

const valueOf = (row: ChartRow, key: string) => (row as Record<string, unknown>)[key]

/** Where the points stand in the chart around them. What lies beyond the value axis stands at its end. */
export function usePlacedPoints({ series: { dataKey, yAxisId }, rows, xKey }: ChartPoints): PlacedPoint[] {
  const toX = useXAxisScale()
  const toY = useYAxisScale(yAxisId)
  const { y: top, height } = usePlotArea() ?? { y: 0, height: 0 }
  return useMemo(() => {
    if (!toX || !toY) return []
    return rows.flatMap((row) => {
      const [x, y] = [toX(valueOf(row, xKey)), toY(valueOf(row, dataKey))]
      if (x === undefined || y === undefined || Number.isNaN(x + y)) return []
      return { row, x, y: Math.min(Math.max(y, top), top + height) }
    })
  }, [rows, xKey, dataKey, toX, toY, top, height])
}

/** Pixels around a point in which the pointer still means it. */
const POINT_REACH = 16

export function findNearestPoint(points: readonly PlacedPoint[], { x, y }: Coordinate) {
  let [nearest, least]: [PlacedPoint | undefined, number] = [undefined, POINT_REACH ** 2]
  for (const point of points) {
    const distance = (point.x - x) ** 2 + (point.y - y) ** 2
    if (distance < least) [nearest, least] = [point, distance]
  }
  return nearest
}

/**
 * The point that the pointer means. The chart itself looks along the x axis alone, and would tell of any of the points
 * that stand above each other. With the arrow keys that is just right: they reach them all.
 */
export function useHoveredPoint(points: readonly PlacedPoint[], byKeyboard: boolean): PlacedPoint | undefined {
  const isActive = useIsTooltipActive()
  const coordinate = useActiveTooltipCoordinate()
  const [row] = useActiveTooltipDataPoints<ChartRow>() ?? []
  if (!isActive || !coordinate) return undefined
  const pointed = byKeyboard ? undefined : findNearestPoint(points, coordinate)
  return pointed ?? points.find((point) => point.row === row)
}
