/*
 * Draws a whole scatter as a single path and finds points by calculation instead of by element.
 * The placed points feed the path, the highlighted circle and the click handling, so all three
 * agree on where a point lies.
 */
import { useMemo, type MouseEvent } from 'react'
import { usePlotArea, ZIndexLayer } from 'recharts'
import { colors } from '~/ui/tokens.stylex'
import { findNearestPoint, useHoveredPoint, usePlacedPoints, type ChartPoints } from './chartPoints.ts'

interface PointLayerProps {
  points: ChartPoints
  byKeyboard: boolean
  zIndex: number
}

/** All points of a scatter as one shape: thousands of elements would take seconds to draw. */
export function PointLayer({ points, byKeyboard, zIndex }: PointLayerProps) {
  const { color, onPointClick } = points.series
  const plot = usePlotArea()
  const placed = usePlacedPoints(points)
  const hovered = useHoveredPoint(placed, byKeyboard)
  // Each point is a line of no length, such as M12.3 56.8h0 for 12.34 and 56.78. The round cap
  // turns it into a dot as wide as the stroke. Hovering does not change the placed points, so the
  // string is not built again.
  const shape = useMemo(() => placed.map(({ x, y }) => `M${x.toFixed(1)} ${y.toFixed(1)}h0`).join(''), [placed])

  function open({ detail, clientX, clientY, currentTarget }: MouseEvent<SVGGElement>) {
    const { left, top } = currentTarget.ownerSVGElement!.getBoundingClientRect()
    // A click set off by the keyboard has a detail of 0 and no useful position, so the highlighted
    // point is taken.
    const isByKey = detail === 0
    // Points are placed relative to the svg, and the mouse event relative to the window. With the
    // svg's left edge at 40, a clientX of 150 becomes 110.
    const point = isByKey ? hovered : findNearestPoint(placed, { x: clientX - left, y: clientY - top })
    if (point) onPointClick?.(point.row as never)
  }

  // The unfilled rectangle catches clicks across the whole plot area, since the path itself
  // ignores the pointer.
  return (
    <ZIndexLayer zIndex={zIndex}>
      <g data-points onClick={onPointClick && open}>
        <rect {...plot} fill="none" pointerEvents="all" />
        <path d={shape} stroke={color} strokeWidth={7} strokeLinecap="round" pointerEvents="none" />
        {hovered && (
          <circle
            cx={hovered.x}
            cy={hovered.y}
            r={6}
            fill={color}
            stroke={colors.bgBase}
            strokeWidth={2}
            cursor={onPointClick && 'pointer'}
          />
        )}
      </g>
    </ZIndexLayer>
  )
}
