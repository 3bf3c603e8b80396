/*
 * Checks the conversion between the stored schedule and the seven rows in both directions, and
 * which pairs of times count as a working day, unfinished ones included.
 */
import { expect, test } from 'vitest'
import { isWorkdayRangeValid, workdayRowsFromSchedule, workdayRowsToSchedule } from './workdaySchedule.ts'

test('a schedule becomes seven rows in the order of the week, and back again sorted', () => {
  const friday = { day: 5, start_min: 480, end_min: 900 }
  const monday = { day: 1, start_min: 540, end_min: 1020 }
  // Monday is given twice and Friday comes first: the later Monday entry wins, and the result is
  // sorted by day again.
  const rows = workdayRowsFromSchedule([friday, { ...monday, start_min: 0 }, monday])
  expect(rows.map(({ enabled }) => enabled)).toEqual([true, false, false, false, true, false, false])
  expect(rows[6]).toMatchObject({ start: '09:00', end: '17:00' })
  expect(workdayRowsToSchedule(rows)).toEqual([monday, friday])
})

test.each([
  ['09:00', '17:00', true],
  ['17:00', '17:00', false],
  ['18:00', '08:00', false],
  ['17:', '18:00', false],
  [':30', '18:00', false],
  ['', '18:00', false],
])('from %j to %j is a working day: %s', (start, end, valid) => {
  expect(isWorkdayRangeValid(start, end)).toBe(valid)
})
