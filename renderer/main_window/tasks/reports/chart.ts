import type { ReactNode } from 'react'

/** A row of a chart: its place on the x axis, and a value for each series. */
export type ChartRow = object

export interface ChartSeries<Row extends ChartRow = ChartRow> {
  type: 'bar' | 'area' | 'line' | 'scatter'
  /** The field of the rows that holds its values. */
  dataKey: string
  /** For the legend and the tooltip. */
  name: string
  color: string
  /** Series with the same one stand on each other. */
  stackId?: string
  maxBarSize?: number
  /** The value axis that it is measured on. */
  yAxisId?: string
  /** Its own rows in place of the chart's. */
  data?: readonly Row[]
  stroke?: string
  fill?: string
  fillOpacity?: number
  strokeWidth?: number
  strokeDasharray?: string
  dashed?: boolean
  dot?: boolean
  /** Draws a line over the gaps in its values. */
  connectNulls?: boolean
  onPointClick?: (point: Row) => void
  hideFromLegend?: boolean
}

type AxisBound = number | 'auto' | 'dataMin' | 'dataMax'

export interface ChartAxis {
  dataKey?: string
  type?: 'category' | 'number'
  domain?: [AxisBound, AxisBound]
  /** Chosen by the chart where there are none. */
  ticks?: number[]
  tickFormatter?: (value: never) => string
  tickMargin?: number
  interval?: number | 'preserveStart' | 'preserveEnd' | 'preserveStartEnd' | 'equidistantPreserveStart'
  minTickGap?: number
  allowDecimals?: boolean
  hide?: boolean
}

export interface ChartValueAxis extends ChartAxis {
  /** The `yAxisId` of its series. */
  id?: string
  orientation?: 'left' | 'right'
  scale?: 'linear' | 'log'
  /** Cuts off what lies beyond the domain, which would be widened otherwise. */
  allowDataOverflow?: boolean
  width?: number
  title?: string
}

/** What a series has at the hovered place. */
export interface ChartTooltipEntry {
  name?: unknown
  dataKey?: unknown
  value?: unknown
  color?: string
  stroke?: string
  fill?: string
  /** The hovered row. */
  payload?: unknown
}

export interface ChartHover {
  active: boolean
  /** The hovered value of the x axis. */
  label?: unknown
  payload: readonly ChartTooltipEntry[]
}

export interface ChartTooltipFormats {
  titleFormatter?: (label: never) => ReactNode
  valueFormatter?: (value: number, entry: ChartTooltipEntry) => string
  /** Labels by the name or data key of the series. */
  nameMap?: Record<string, string>
  hideSwatch?: boolean
}

export type ChartTooltipConfig =
  | ({ content?: undefined } & ChartTooltipFormats)
  | { content: (hover: ChartHover) => ReactNode }

export type LegendShape = 'dot' | 'square' | 'band' | 'line' | 'line-dashed'

export interface LegendItem {
  id: string
  label: string
  color: string
  shape?: LegendShape
  /** The dashes of a dashed line. */
  strokeDasharray?: string
}

export const CHART_MARGIN = { top: 16, right: 32, bottom: 32, left: 0 }
