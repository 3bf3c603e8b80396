/*
 * Checks the burndown arithmetic on a week that starts on Monday, 5 May 2025. Small helpers build
 * the days and the series, so that each case states only what differs: the last day, the working
 * days or the points.
 */
import { expect, test } from 'vitest'
import type { TaskSeries } from '~/api/index.ts'
import { buildBurndownRows, burndownRange } from './burndown.ts'

/**
 * Months count from zero, so 4 is May. The date is local, as are the midnights that the code under
 * test computes.
 */
const MONDAY = new Date(2025, 4, 5)
const day = (offset: number) => new Date(2025, 4, 5 + offset)
const WEEK = [1, 2, 3, 4, 5]

/**
 * With the type status_category, the category is read from the series itself and not from a nested
 * status.
 */
const series = (category: TaskSeries['category'], ...values: [date: string, value: number][]): TaskSeries => ({
  id: String(category),
  type: 'status_category',
  category,
  points: values.map(([date, value]) => ({ date, value })),
})
const tenOpen = [series('started', ['2025-05-05', 10])]
const idealOf = (end: Date, workingDays: number[]) =>
  buildBurndownRows(tenOpen, MONDAY, end, workingDays).map(({ ideal }) => ideal)

// The steps are one fewer than the working days, and a drop shows on the day after a working day.
// Over the weekend six working days give five steps of 2, so Friday still has 2 and Saturday has
// 0.
test.each([
  ['over one week', day(4), WEEK, [10, 7.5, 5, 2.5, 0]],
  ['over a weekend', day(7), WEEK, [10, 8, 6, 4, 2, 0, 0, 0]],
  ['with one working day', day(2), [2], [10, 10, 0]],
  ['without any', day(2), [6], [10, 10, 10]],
  ['from Tuesday to Saturday', day(6), [2, 3, 4, 5, 6], [10, 10, 7.5, 5, 2.5, 0, 0]],
])('the ideal line falls evenly %s', (_, end, workingDays, ideal) => {
  expect(idealOf(end, workingDays)).toEqual(ideal)
})

test('a day without points keeps the values of the day before', () => {
  const rows = buildBurndownRows(
    [
      series('unstarted', ['2025-05-06', 4], ['2025-05-08', 1], ['not a date', 9]),
      series('completed', ['2025-05-06', 2], ['2025-05-08', 5]),
    ],
    MONDAY,
    day(4),
    WEEK,
  )
  // Monday has no point and takes the first value in the range, 4. The unreadable date is dropped,
  // so its 9 appears nowhere.
  expect(rows.map(({ actual }) => actual)).toEqual([4, 4, 4, 1, 1])
  expect(rows.map(({ totalScope }) => totalScope)).toEqual([6, 6, 6, 6, 6])
})

test('there is nothing to draw without open work, or without a span of time', () => {
  expect(buildBurndownRows([series('completed', ['2025-05-05', 3])], MONDAY, day(4), WEEK)).toEqual([])
  expect(buildBurndownRows([], MONDAY, day(4), WEEK)).toEqual([])
  expect(burndownRange('2025-05-06T10:00:00Z', '2025-05-01T10:00:00Z')).toBeNull()
  expect(burndownRange('soon', '2025-05-01T10:00:00Z')).toBeNull()
  // As long as no project is, but for a slip of the finger.
  expect(burndownRange('2025-05-01T10:00:00Z', '9999-05-01T10:00:00Z')).toBeNull()
})
