/*
 * Draws any mix of series in one recharts chart, with a legend below it that is derived from the
 * series unless one is given. Scatter series are drawn twice: an invisible line feeds their values
 * to the axes and the tooltip, and a point layer shows them. The wrapper notes whether the last
 * input came from the keyboard or the pointer and hands that to the point layer and the point
 * tooltip. Place in the series list decides the stacking of the layers.
 */
import { useState, type KeyboardEvent, type ReactElement, type ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import {
  Area,
  Bar,
  CartesianGrid,
  ComposedChart,
  Line,
  Tooltip,
  XAxis,
  YAxis,
  type TooltipContentProps,
  type XAxisProps,
  type YAxisProps,
} from 'recharts'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, radii } from '~/ui/tokens.stylex'
import {
  CHART_MARGIN,
  type ChartAxis,
  type ChartHover,
  type ChartRow,
  type ChartSeries,
  type ChartTooltipConfig,
  type ChartValueAxis,
  type LegendItem,
} from './chart.ts'
import { BandCursor } from './BandCursor.tsx'
import { REPORT_COLORS } from './chartColors.ts'
import { ChartLegend } from './ChartLegend.tsx'
import type { ChartPoints } from './chartPoints.ts'
import { DefaultChartTooltip } from './DefaultChartTooltip.tsx'
import { PointLayer } from './PointLayer.tsx'
import { PointTooltip } from './PointTooltip.tsx'

export interface ReportChartProps<Row extends ChartRow> {
  /** Names the chart for screen readers. */
  label: string
  /**
   * Its length is also the number of bands that the bar cursor is given.
   */
  data: readonly Row[]
  x: ChartAxis
  /**
   * At most one axis may go without an id, since the ids serve as React keys.
   */
  y?: ChartValueAxis | readonly ChartValueAxis[]
  /** In the order in which they are drawn. */
  series: readonly ChartSeries<Row>[]
  /** One entry per series by default. */
  legend?: readonly LegendItem[]
  legendOutlined?: boolean
  tooltip?: ChartTooltipConfig
  /**
   * `true` does the same as 'both': vertical lines are drawn for whatever is neither false nor
   * 'horizontal'.
   */
  grid?: boolean | 'horizontal' | 'both'
  /**
   * Pixels for the chart and its legend together; the plot gets what the legend leaves.
   */
  height?: number
  /**
   * Replaces CHART_MARGIN as a whole instead of being merged with it. Its bottom has no effect, as
   * the chart sets that to 0.
   */
  margin?: Partial<typeof CHART_MARGIN>
  animate?: boolean
}

/** Bars, areas, lines and points over one x axis. */
export function ReportChart<Row extends ChartRow>(props: ReportChartProps<Row>) {
  const { label, data, x, y = {}, series, legend = legendOf(series), legendOutlined, tooltip = {} } = props
  const { grid = 'horizontal', height = 360, margin = CHART_MARGIN, animate = false } = props
  // The pointer looks for the nearest point, while the arrow keys step through the points by
  // themselves, so the two must not be mixed up.
  const [byKeyboard, setByKeyboard] = useState(false)
  const hasBars = series.some(({ type }) => type === 'bar')
  const points = pointsOf(series, data, x.dataKey)
  const renderTooltip = (hover: ChartHover): ReactNode =>
    tooltip.content ? tooltip.content(hover) : <DefaultChartTooltip {...hover} {...tooltip} />
  // The arrow keys are the chart's own.
  const handleKey = ({ key, currentTarget }: KeyboardEvent<HTMLDivElement>) => {
    // Set by whichever key is pressed; the next mouse move takes it back.
    setByKeyboard(true)
    // Enter is passed on as a click on the first point layer. The event must bubble, because React
    // listens for clicks at its root. Without a point layer nothing happens.
    const click = new MouseEvent('click', { bubbles: true })
    if (key === 'Enter') currentTarget.querySelector('[data-points]')?.dispatchEvent(click)
  }
  // Both handlers run in the capture phase, so the flag is set before the chart's own handlers see
  // the event. Axis props are spread after the defaults and win over them, except for the label of
  // a value axis, which is built from its title. Where there are bars, a band behind them replaces
  // the line cursor. Only the first scatter series is given to the point tooltip.
  return (
    <div
      onKeyDownCapture={handleKey}
      onMouseMoveCapture={() => setByKeyboard(false)}
      {...stylex.props(typographyStyles.caption, styles.chart, styles.height(height))}
    >
      <ComposedChart
        responsive
        aria-label={label}
        data={data as Row[]}
        margin={{ ...margin, bottom: 0 }}
        style={{ flex: '1 1 0', minHeight: 0, width: '100%' }}
      >
        {grid !== false && (
          <CartesianGrid strokeDasharray="3 3" stroke={REPORT_COLORS.grid} vertical={grid !== 'horizontal'} />
        )}
        <XAxis axisLine={false} tickLine={false} tick={AXIS_TEXT} tickMargin={8} {...(x as XAxisProps)} />
        {[y].flat().map(({ id, title, ...axis }) => (
          <YAxis
            key={id ?? ''}
            {...(id !== undefined && { yAxisId: id })}
            axisLine={false}
            tickLine={false}
            tick={AXIS_TEXT}
            width={72}
            {...(axis as YAxisProps)}
            label={title === undefined ? undefined : axisTitle(title, axis.orientation)}
          />
        ))}
        <Tooltip
          isAnimationActive={false}
          cursor={!hasBars && { stroke: REPORT_COLORS.grid, strokeWidth: 1 }}
          content={(hover: TooltipContentProps) =>
            points[0] ? (
              <PointTooltip {...{ hover, byKeyboard }} points={points[0]} render={renderTooltip} />
            ) : (
              renderTooltip(hover)
            )
          }
        />
        {hasBars && <BandCursor bands={data.length} zIndex={FIRST_LAYER - 1} />}
        {series.map((one, index) =>
          drawSeries(one as unknown as ChartSeries<never>, {
            zIndex: FIRST_LAYER + index,
            isAnimationActive: animate,
          }),
        )}
        {points.map((one) => (
          <PointLayer
            key={one.series.dataKey}
            {...{ byKeyboard }}
            points={one}
            zIndex={FIRST_LAYER + series.indexOf(one.series as never)}
          />
        ))}
      </ComposedChart>
      <ChartLegend items={legend} outlined={legendOutlined} />
    </div>
  )
}

const AXIS_TEXT = { fill: REPORT_COLORS.axisLabel }
/**
 * Series take 300, 301, 302 and so on in their order, and the band cursor 299, just beneath them
 * all. A point layer shares the number of its series.
 */
const FIRST_LAYER = 300

/**
 * Keeps the series objects themselves rather than copies: the chart finds each one's layer with
 * `indexOf`, which would give -1 for a copy.
 */
const pointsOf = <Row extends ChartRow>(
  series: readonly ChartSeries<Row>[],
  data: readonly Row[],
  xKey = 'x',
): ChartPoints[] =>
  series
    .filter(({ type }) => type === 'scatter')
    .map((one) => ({ series: one as unknown as ChartSeries<never>, rows: one.data ?? data, xKey }))

/**
 * Turns the title to read upwards on the left and downwards on the right.
 */
const axisTitle = (value: string, orientation: 'left' | 'right' = 'left') =>
  ({
    value,
    angle: orientation === 'left' ? -90 : 90,
    position: orientation === 'left' ? 'insideLeft' : 'insideRight',
    fill: REPORT_COLORS.axisLabel,
    style: { textAnchor: 'middle' },
  }) as const

/** Points below it can be clicked. */
const UNTOUCHED = { pointerEvents: 'none' } as const

function drawSeries(series: ChartSeries<never>, common: { zIndex: number; isAnimationActive: boolean }): ReactElement {
  const { type, dataKey, name, color, stackId, yAxisId, data, maxBarSize, strokeWidth, connectNulls } = series
  // The axis id is left out when there is none, so that the series falls to the default axis of
  // recharts.
  const shared = { ...common, key: dataKey, dataKey, name, ...(yAxisId !== undefined && { yAxisId }) }
  // Spreads to nothing without rows of its own, and the series then reads the chart's.
  const rows = data && { data: data as unknown as Record<string, unknown>[] }
  switch (type) {
    case 'bar':
      return <Bar {...shared} key={dataKey} fill={color} stackId={stackId} maxBarSize={maxBarSize} />
    // A transparent fill without a stroke of its own also loses its outline. Such an area can't be
    // seen but still takes up its height in a stack, lifting what stands on it.
    case 'area':
      return (
        <Area
          {...shared}
          {...rows}
          key={dataKey}
          type="monotone"
          stackId={stackId}
          stroke={series.stroke ?? (series.fill === 'transparent' ? 'none' : color)}
          fill={series.fill ?? color}
          fillOpacity={series.fillOpacity ?? 0.75}
          strokeWidth={strokeWidth ?? 1}
          connectNulls
          dot={false}
          activeDot={false}
          style={UNTOUCHED}
        />
      )
    case 'line':
      return (
        <Line
          {...shared}
          {...rows}
          key={dataKey}
          type="monotone"
          stroke={color}
          strokeWidth={strokeWidth ?? 2}
          strokeDasharray={dashesOf(series)}
          connectNulls={connectNulls}
          dot={series.dot ?? false}
          activeDot={{ r: 4, style: UNTOUCHED }}
          style={UNTOUCHED}
        />
      )
    default:
      // The points have a layer of their own; this one gives their values to the axes and the tooltip.
      return (
        <Line
          {...shared}
          {...rows}
          key={dataKey}
          type="linear"
          stroke={color}
          strokeOpacity={0}
          dot={false}
          activeDot={false}
          style={UNTOUCHED}
        />
      )
  }
}

/**
 * Explicit dashes win over the `dashed` flag; undefined means a solid line.
 */
const dashesOf = ({ strokeDasharray, dashed }: ChartSeries<never>) => strokeDasharray ?? (dashed ? '6 4' : undefined)

/**
 * The default opacity has to match the one that areas are drawn with. An area at 0.3 is marked as
 * a band, one at 0.5 or without a value as a square; bars are squares at any opacity.
 */
const shapeOf = ({ type, dashed, strokeDasharray, fillOpacity = 0.75 }: ChartSeries<never>): LegendItem['shape'] => {
  if (type === 'scatter') return 'dot'
  if (type === 'line') return dashed || strokeDasharray ? 'line-dashed' : 'line'
  return type === 'area' && fillOpacity < 0.5 ? 'band' : 'square'
}

/**
 * Used when no legend is passed. The ids are the data keys, and the colour is the series' own even
 * where its stroke or fill differs.
 */
const legendOf = <Row extends ChartRow>(series: readonly ChartSeries<Row>[]): LegendItem[] =>
  series
    .filter(({ hideFromLegend }) => !hideFromLegend)
    .map((one) => ({
      id: one.dataKey,
      label: one.name,
      color: one.color,
      shape: shapeOf(one as unknown as ChartSeries<never>),
      strokeDasharray: dashesOf(one as unknown as ChartSeries<never>),
    }))

/**
 * The focus ring goes around the whole wrapper, legend included, when the svg inside has keyboard
 * focus.
 */
const styles = stylex.create({
  chart: {
    display: 'flex',
    flexDirection: 'column',
    minWidth: 0,
    borderRadius: radii.md,
    outline: { default: 'none', ':is(:has(svg:focus-visible))': `2px solid ${colors.focusRing}` },
  },
  height: (height: number) => ({ height }),
})
