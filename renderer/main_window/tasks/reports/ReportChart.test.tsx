/*
 * Renders the chart in a real browser and checks what a user gets from it: axes, legend marks, and
 * the tooltip by pointer and by keyboard. The tests share one set of rows, a helper that fills in
 * the series fields and one that mounts the chart 600 pixels wide. The tooltip follows input
 * asynchronously, so its state is polled rather than read once.
 */
import { setupI18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import type { ChartSeries } from './chart.ts'
import { ReportChart, type ReportChartProps } from './ReportChart.tsx'

const i18n = setupI18n({ locale: 'en', messages: { en: {} } })
/**
 * `broken` is null in both rows, so a series on it has nothing to show in a tooltip.
 */
const ROWS = [
  { day: 'Mon', done: 2, share: 50, broken: null },
  { day: 'Tue', done: 4, share: 75, broken: null },
]
const line = (dataKey: string, fields: Partial<ChartSeries> = {}): ChartSeries => ({
  type: 'line',
  dataKey,
  name: dataKey,
  color: 'red',
  ...fields,
})

beforeEach(() => page.viewport(800, 600))

const show = (props: Partial<ReportChartProps<object>>) =>
  render(
    <I18nProvider i18n={i18n}>
      <div style={{ width: 600 }}>
        <ReportChart label="Work" data={ROWS} x={{ dataKey: 'day' }} series={[line('done')]} {...props} />
      </div>
    </I18nProvider>,
  )
const chart = page.getByRole('application', { name: 'Work' })
const tooltip = () => document.querySelector<HTMLElement>('.recharts-tooltip-wrapper')!

test('without series there are still axes and a grid, and no legend', async () => {
  const { container } = await show({ series: [], y: { title: 'Tasks' } })
  await expect.element(page.getByText('Tue').first()).toBeVisible()
  expect(container.querySelectorAll('.recharts-cartesian-grid-horizontal line').length).toBeGreaterThan(1)
  expect(page.getByRole('list').elements()).toEqual([])
})

test('the legend marks each series as it is drawn, unless it is to be left out', async () => {
  const { container } = await show({
    series: [line('done'), line('share', { dashed: true }), line('broken', { type: 'area', hideFromLegend: true })],
  })
  await expect.element(page.getByRole('listitem').nth(1)).toHaveTextContent('share')
  // The computed style turns the chart's default dashes, `6 4`, into `6px, 4px`. The hidden third
  // series must add no mark.
  const dashes = [...container.querySelectorAll('li line')].map((mark) => getComputedStyle(mark).strokeDasharray)
  expect(dashes).toEqual(['none', '6px, 4px'])
})

test('the tooltip tells of what has a value, by pointer and by keyboard', async () => {
  await show({
    series: [line('done', { type: 'bar' }), line('broken')],
    tooltip: { nameMap: { done: 'Done' }, titleFormatter: (day: string) => `On ${day}` },
  })
  // The pointer moves only once both bars are drawn. The value axis takes 72 of the 600 pixels and
  // the right margin 32, which leaves two bands of 248: 450 lies in the second, from 320 to 568,
  // so Tue is expected.
  await expect.poll(() => document.querySelectorAll('.recharts-bar-rectangle')).toHaveLength(2)
  await chart.hover({ position: { x: 450, y: 100 } })
  await expect.poll(() => tooltip().innerText.split('\n')).toEqual(['On Tue', 'Done', '4'])
  // Moving to the legend takes the pointer off the plot, so that what shows afterwards comes from
  // the keys alone.
  await page.getByRole('listitem').first().hover()
  await expect.poll(() => getComputedStyle(tooltip()).visibility).toBe('hidden')
  await userEvent.tab()
  await userEvent.keyboard('{ArrowRight}')
  await expect.poll(() => tooltip().innerText).toContain('On Tue')
  await userEvent.keyboard('{ArrowLeft}')
  await expect.poll(() => tooltip().innerText).toContain('On Mon')
})

test('of points that stand above each other the pointer finds the one it is at', async () => {
  // Three points share day 1, so the x axis can't tell them apart; only the height of the pointer
  // can.
  const rows = [10, 50, 90]
    .map((value) => ({ day: 1, value, name: `Task ${value}` }))
    .concat({ day: 2, value: 0, name: '' })
  await show({
    data: rows,
    x: { dataKey: 'day', type: 'number', domain: [0, 3] },
    y: { domain: [0, 100] },
    series: [line('value', { type: 'scatter' })],
  })
  await expect.element(chart).toBeVisible()
  const path = chart.element().querySelector('path[stroke-linecap=round]')!.getAttribute('d')!
  // The points are drawn as strokes of no length, one `M x y h0` each, in the order of the rows.
  // That is why `places[index]` belongs to `rows[index]`.
  const places = [...path.matchAll(/M(\S+) (\S+)h0/g)].map(([, x, y]) => ({ x: Number(x), y: Number(y) }))
  for (const index of [0, 2, 1]) {
    await chart.hover({ position: places[index]! })
    await expect.poll(() => tooltip().innerText).toContain(String(rows[index]!.value))
  }
})
