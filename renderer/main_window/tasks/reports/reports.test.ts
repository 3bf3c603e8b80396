/*
 * Tests the functions behind the report cards: number and duration formats, due periods,
 * breakdowns, time series, lifecycle statistics and axis bounds. Nothing is rendered or requested;
 * small builders such as item, segment and completed supply input in the shape of the API.
 * Expected days are local ones, which ties the tests to no particular time zone.
 */
import { setupI18n } from '@lingui/core'
import { expect, test } from 'vitest'
import type { BreakdownItem, BreakdownSegment, TaskSeries } from '~/api/index.ts'
import {
  breakdownDimensionsFor,
  breakdownItemLabel,
  chooseGroupBy,
  initialBreakdown,
  resolveBreakdown,
  shapeBreakdown,
} from './breakdown.ts'
import { shapeDuePeriods } from './duePeriods.ts'
import { shapeLifecycle, summarizeLifecycle, type LifecyclePoint } from './lifecycle.ts'
import { durationTicks, lifecycleDomain } from './lifecycleAxis.ts'
import {
  formatCompactCount,
  formatDurationTick,
  formatReportDuration,
  formatReportValue,
  formatShare,
} from './reportFormats.ts'
import { labelTimeSeries, shapeTimeSeries } from './timeSeries.ts'

/**
 * The catalogue is empty, so the tests compare ids, names and dates from their own input rather
 * than translated labels.
 */
const i18n = setupI18n({ locale: 'en', messages: { en: {} } })
/**
 * Bound because the method is handed around on its own and would lose its `this`.
 */
const t = i18n._.bind(i18n) as Parameters<typeof shapeBreakdown>[1]

test.each([
  [formatCompactCount, [999, 1000, 1049, 1050, 1250, Number.NaN], ['999', '1k', '1k', '1.1k', '1.3k', '-']],
  [formatReportValue, [2.5, '2.5', 'many', null], ['2.5', '2.5', '-', '0']],
  [formatReportDuration, [25.5, 0, 1.999, 23.9999, undefined], ['1d 1h 30m', '0d 0h 0m', '0d 2h 0m', '1d 0h 0m', '—']],
  [formatDurationTick, [0.25, 1.4, 36, Infinity], ['15m', '1h', '2d', '-']],
] as [(value: unknown) => string, unknown[], string[]][])('%o writes', (format, values, texts) => {
  // map also passes an index and the array, which these formatters ignore as they take one
  // parameter.
  expect(values.map(format)).toEqual(texts)
})

test('a share is never more than the whole, and nothing of nothing', () => {
  // 7 of 5 would be 140 percent and is cut to 100.
  expect([formatShare(5, 0), formatShare(7, 5), formatShare(1, 3)]).toEqual(['0%', '100%', '33%'])
})

test('a period is named by the days here, with the year on both only across New Year', () => {
  const period = (period_start: string, period_end: string, on_time = 3, late = 1) => ({
    period_start,
    period_end,
    counts: { on_time, late, overdue: 0 },
  })
  // The second period crosses New Year and has no tasks, so it covers both the label with two
  // years and the percentage of an empty total.
  const [week, turn] = shapeDuePeriods(
    [period('2026-01-05', '2026-01-11'), period('2025-12-29', '2026-01-04', 0, 0)],
    i18n,
  )
  expect(week).toMatchObject({ periodLabel: 'Jan 5 – Jan 11, 2026', periodTick: 'Jan 5', onTimePercentage: 75 })
  expect(turn).toMatchObject({ periodLabel: 'Dec 29, 2025 – Jan 4, 2026', total: 0, onTimePercentage: 0 })
})

/**
 * Fields are spread last, so a case can add to the basic item or override it.
 */
const item = (type: BreakdownItem['type'], id: string, fields: object = {}) => ({ type, id, ...fields })
const segment = (id: string, value: BreakdownSegment['value']) => ({ ...item('priority', id), value })

test('every group has a value for every segment, in the order in which these first appear', () => {
  // 'later' first turns up in the second group, so the first one has to be filled up with a 0 for
  // it. The text '1.5' is passed on as text.
  const { chartRows, segmentDetails } = shapeBreakdown(
    [
      { ...item('team', 'a', { team: { name: 'A' } }), segments: [segment('high', 2)] },
      { ...item('team', 'b'), segments: [segment('later', '1.5'), segment('high', 1)] },
    ],
    t,
  )
  expect(segmentDetails.map(({ id }) => id)).toEqual(['high', 'later'])
  expect(chartRows).toEqual([
    { id: 'a', label: 'A', high: 2, later: 0 },
    { id: 'b', label: expect.any(String), high: 1, later: '1.5' },
  ])
  // A group without segments leaves no row behind.
  expect(shapeBreakdown([{ ...item('team', 'a'), segments: [] }], t)).toEqual({ chartRows: [], segmentDetails: [] })
})

// An estimate of 0 must not pass for a missing one, and 'toString' must not find the member that
// plain objects inherit. A null status and an unknown type fall back to the id.
test.each([
  [item('priority', 'soon'), 'soon'],
  [item('priority', 'toString'), 'toString'],
  [item('estimate', 'e', { estimate: 0 }), '0'],
  [item('status', 's', { status: null }), 's'],
  [item('sprint' as never, 'next'), 'next'],
])('what %o is called', (given, label) => {
  expect(breakdownItemLabel(given, t, given.id)).toBe(label)
})

test('groups and segments differ, and a choice that needs a team waits for one', () => {
  const [all, team] = [breakdownDimensionsFor(undefined), breakdownDimensionsFor('eng')]
  expect(initialBreakdown(all)).toEqual({ groupBy: 'status_category', segmentBy: 'priority' })
  const chosen = initialBreakdown(team)
  expect(chosen).toEqual({ groupBy: 'status', segmentBy: 'status_category' })
  // A choice made with a team gives way to the initial one where its dimensions are not on offer.
  expect(resolveBreakdown(all, chosen)).toEqual({ groupBy: 'status_category', segmentBy: 'priority' })
  // Grouping by what already segments moves the segments to another dimension; grouping by
  // anything else leaves them alone, as the next line shows.
  expect(chooseGroupBy(all, { groupBy: 'team', segmentBy: 'priority' }, 'priority').segmentBy).toBe('status_category')
  expect(chooseGroupBy(all, { groupBy: 'team', segmentBy: 'priority' }, 'estimate').segmentBy).toBe('priority')
})

test('series stand on all dates of any of them', () => {
  // The id doubles as the name of the status.
  const series = (id: string, ...points: [string, number][]): TaskSeries => ({
    id,
    type: 'status',
    status: { name: id, category: 'started' },
    points: points.map(([date, value]) => ({ date, value })),
  })
  // 'someday' is no date, so its point is skipped, and the series without points is dropped. B
  // stays before A although its day is later: series keep their order, only rows are sorted.
  const labelled = labelTimeSeries(
    [series('B', ['2026-03-02', 4], ['someday', 9]), series('none'), series('A', ['2026-03-01', 1])],
    t,
  )
  const { rows, series: drawn } = shapeTimeSeries(labelled)
  expect(drawn.map(({ id }) => id)).toEqual(['B', 'A'])
  expect(rows).toEqual([
    { timestamp: new Date(2026, 2, 1).getTime(), B: 0, A: 1 },
    { timestamp: new Date(2026, 2, 2).getTime(), B: 4, A: 0 },
  ])
})

/**
 * Takes hours and gives seconds, as the API does. The lead time is twice the cycle time, so mixing
 * up the two would change the results. The day serves as both id and date in January.
 */
const completed = (hours: number, day: number) => ({
  task_id: `t${day}`,
  completed_at: new Date(2026, 0, day).toISOString(),
  cycle_time: hours * 3600,
  lead_time: 2 * hours * 3600,
})

test('an average looks back on the last ten tasks, in the order of their completion', () => {
  // One task of 100 hours, then ten of 2, handed over newest first so that the sorting has work to
  // do.
  const tasks = Array.from({ length: 11 }, (_, index) => completed(index === 0 ? 100 : 2, index + 1)).toReversed()
  const { scatter, averages, band } = shapeLifecycle(tasks, 'cycle_time')
  expect(scatter[0]).toMatchObject({ taskId: 't1', value: 100 })
  // The tenth average still includes the long task: (100 + 9 × 2) / 10. The eleventh no longer
  // does.
  expect(averages.at(-2)!.average).toBeCloseTo(11.8)
  expect(averages.at(-1)!.average).toBe(2)
  expect(band.at(-1)).toMatchObject({ lower: 2, upper: 2 })
  // 51 minus and plus 49.
  expect(band[1]).toMatchObject({ lower: 2, upper: 100 })
  expect(summarizeLifecycle(scatter)).toMatchObject({ count: 11, min: 2, max: 100 })
  // A duration of zero stays 0 on the linear scale and rises to one minute on the logarithmic one.
  expect(shapeLifecycle([completed(0, 1)], 'lead_time').band[0]).toMatchObject({ lower: 0, logUpper: 1 / 60 })
})

test('the value axis leaves a little room around the points', () => {
  // Fills only the two fields that lifecycleDomain reads, hence the cast.
  const at = (...values: number[]) => values.map((value) => ({ value, logValue: value }) as LifecyclePoint)
  // Bounds come from floating point arithmetic, so they are compared with a tolerance.
  const close = (domain: number[], expected: number[]) =>
    domain.forEach((bound, index) => expect(bound).toBeCloseTo(expected[index]!))
  close(lifecycleDomain(at(2), 'linear'), [1.95, 2.05])
  close(lifecycleDomain(at(2), 'log'), [2 / 1.15, 2.3])
  close(lifecycleDomain(at(0.001), 'log'), [1 / 60, 1.15 / 60])
  close(lifecycleDomain([], 'log'), [1 / 60, 1])
  expect(durationTicks([0, 600], 'linear')).toEqual([0, 120, 240, 360, 480, 600])
  // The nearest marks, 1 and 6 hours, both lie outside.
  expect(durationTicks([1.7, 2.3], 'log')).toBeUndefined()
})
