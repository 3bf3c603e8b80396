/*
 * Checks that a day keeps its date between address, `Date` and request in zones ahead of, at and
 * behind UTC. Months count from 0 here, so `6` is July.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { dayRangeInstants, parseAsLocalDay, readLocalDay } from './localDays.ts'

afterEach(() => void vi.unstubAllEnvs())

test.each(['Asia/Ho_Chi_Minh', 'UTC', 'America/Los_Angeles'])('a day stays that day in %s', (zone) => {
  vi.stubEnv('TZ', zone)
  const day = new Date(2026, 6, 5)
  expect(parseAsLocalDay.serialize(day)).toBe('2026-07-05')
  expect(parseAsLocalDay.parse('2026-07-05')).toEqual(day)
  expect(dayRangeInstants({ from: day, to: day })).toEqual({
    from: day.toISOString(),
    to: new Date(2026, 6, 5, 23, 59, 59, 999).toISOString(),
  })
})

// `2026-7-5` can be parsed but is written back as `2026-07-05`, and that difference rejects it. Of
// the last text the first ten characters are read, so its hour and zone have no say.
test.each([
  ['2026-02-30', null],
  ['2026-7-5', null],
  ['', null],
  ['yesterday', null],
  ['2026-07-05T23:00:00Z', new Date(2026, 6, 5)],
])('reads %s', (text, day) => {
  expect(readLocalDay(text)).toEqual(day)
})
