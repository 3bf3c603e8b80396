import { useActiveTooltipCoordinate, useIsTooltipActive, usePlotArea, ZIndexLayer } from 'recharts'
import { REPORT_COLORS } from './chartColors.ts'

/** Marks the whole band of the hovered bars; charts of several kinds have only a line for it. */
export function BandCursor({ bands, zIndex }: { bands: number; zIndex: number }) {
  const isActive = useIsTooltipActive()
  const coordinate = useActiveTooltipCoordinate()
  const plot = usePlotArea()
  if (!isActive || !coordinate || !plot) return null
  const width = plot.width / bands
  return (
    <ZIndexLayer zIndex={zIndex}>
      <rect
        x={coordinate.x - width / 2}
        y={plot.y}
        width={width}
        height={plot.height}
        fill={REPORT_COLORS.cursor}
        opacity={0.4}
      />
    </ZIndexLayer>
  )
}
