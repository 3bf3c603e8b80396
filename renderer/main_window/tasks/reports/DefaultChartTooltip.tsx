import type { ReactNode } from 'react'
import type { ChartHover, ChartTooltipEntry, ChartTooltipFormats } from './chart.ts'
import { ChartTooltipPanel, type ChartTooltipItem } from './ChartTooltipPanel.tsx'

/** The hovered value of each series. */
export function DefaultChartTooltip({
  active,
  label,
  payload,
  titleFormatter,
  ...formats
}: ChartHover & ChartTooltipFormats) {
  const items = payload.flatMap((entry) => toItem(entry, formats) ?? [])
  if (!active || items.length === 0) return null
  const title = titleFormatter ? titleFormatter(label as never) : toText(label)
  return <ChartTooltipPanel title={title} items={items} />
}

const toText = (label: unknown): ReactNode =>
  typeof label === 'string' || typeof label === 'number' ? label : undefined

function toItem(entry: ChartTooltipEntry, formats: ChartTooltipFormats): ChartTooltipItem | undefined {
  const { nameMap, valueFormatter, hideSwatch } = formats
  const { value } = entry
  const name = typeof entry.name === 'string' ? entry.name : entry.dataKey
  const dataKey = typeof entry.dataKey === 'string' ? entry.dataKey : entry.name
  if (typeof value !== 'number' || !Number.isFinite(value)) return undefined
  if (typeof name !== 'string' || typeof dataKey !== 'string') return undefined
  return {
    id: dataKey,
    label: nameMap?.[name] ?? nameMap?.[dataKey] ?? name,
    value: valueFormatter ? valueFormatter(value, entry) : value.toLocaleString(),
    color: hideSwatch ? undefined : (entry.color ?? entry.stroke ?? entry.fill),
  }
}
