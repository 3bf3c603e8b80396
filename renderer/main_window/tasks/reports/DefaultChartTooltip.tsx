/*
 * Builds the standard tooltip from what the chart reports under the pointer. Entries without a
 * usable number are dropped, the rest are cut to the largest ones, and the number left out is
 * shown below as a plus figure.
 */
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
  if (!active) return null
  const entries = payload.flatMap((entry) => toItem(entry, formats) ?? [])
  if (entries.length === 0) return null
  const items = largestOf(entries)
  const title = titleFormatter ? titleFormatter(label as never) : toText(label)
  // With 15 usable entries 12 are listed and the panel ends with +3.
  const left = entries.length - items.length
  return (
    <ChartTooltipPanel title={title} items={items}>
      {left > 0 && `+${left}`}
    </ChartTooltipPanel>
  )
}

/** More would not fit beside the pointer. */
const MOST_ITEMS = 12

interface Item extends ChartTooltipItem {
  count: number
}

/**
 * Sorts just to choose, then filters the original list, so the items keep the order of the series.
 * Among equal counts the earlier one wins, as the sort is stable.
 */
function largestOf(items: Item[]): Item[] {
  if (items.length <= MOST_ITEMS) return items
  const largest = new Set(items.toSorted((a, b) => b.count - a.count).slice(0, MOST_ITEMS))
  return items.filter((item) => largest.has(item))
}

const toText = (label: unknown): ReactNode =>
  typeof label === 'string' || typeof label === 'number' ? label : undefined

/**
 * Name and data key stand in for each other when one is not a string; if neither is, the entry is
 * dropped. A label is looked up by name first, then by data key. A value of 0 is kept.
 */
function toItem(entry: ChartTooltipEntry, formats: ChartTooltipFormats): Item | undefined {
  const { nameMap, valueFormatter, hideSwatch } = formats
  const { value } = entry
  const name = typeof entry.name === 'string' ? entry.name : entry.dataKey
  const dataKey = typeof entry.dataKey === 'string' ? entry.dataKey : entry.name
  if (typeof value !== 'number' || !Number.isFinite(value)) return undefined
  if (typeof name !== 'string' || typeof dataKey !== 'string') return undefined
  return {
    id: dataKey,
    count: value,
    label: nameMap?.[name] ?? nameMap?.[dataKey] ?? name,
    value: valueFormatter ? valueFormatter(value, entry) : value.toLocaleString(),
    color: hideSwatch ? undefined : (entry.color ?? entry.stroke ?? entry.fill),
  }
}
