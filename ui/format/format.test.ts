/*
 * Pins down the texts and limits of the formatters, the grouping by week and month, and the
 * reduction of Markdown. The clock stands still at noon on Wednesday, 18 June 2025 for each test,
 * because years are left out and weeks are named by the current time. Expected texts are English,
 * with Vietnamese where wording or suffixes differ. Dates are built from local parts, as the code
 * under test reads them in local time too.
 */
import { setupI18n } from '@lingui/core'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import {
  formatDateTimeRange,
  formatGroupRangeLabel,
  formatMonthGroupLabel,
  formatShortDate,
  groupItemsByMonth,
  groupItemsByWeek,
} from './date.ts'
import {
  formatByteSize,
  formatCompactDuration,
  formatDateTime,
  formatDuration,
  formatMinutesOfDay,
  formatRelativeTime,
  parseMinutesOfDay,
} from './format.ts'
import { markdownToPlainText } from './markdownToPlainText.ts'

/**
 * Both hold the same catalogues, and the locale decides which is read. Two instances spare the
 * tests from switching a shared one.
 */
const english = setupI18n({ locale: 'en', messages: MESSAGE_CATALOGS })
const vietnamese = setupI18n({ locale: 'vi', messages: MESSAGE_CATALOGS })
/** Some versions of the platform's locale data write narrow no-break spaces. */
const plain = (text: string) => text.replace(/\s/g, ' ')

// Months count from 0 here, so 5 is June. The hooks stand outside `describe` and so hold for the
// tables further down too.
beforeEach(() => vi.useFakeTimers({ now: new Date(2025, 5, 18, 12) }))
afterEach(() => vi.useRealTimers())

describe('dates', () => {
  it('write the year only where it is another one', () => {
    expect(formatShortDate(english, new Date(2025, 0, 5))).toBe('Jan 5')
    expect(formatShortDate(english, new Date(2024, 0, 5))).toBe('Jan 5, 2024')
    expect(formatShortDate(vietnamese, new Date(2025, 0, 5))).toBe('5 thg 1')
    // `formatDateTime` writes the current year as well, unlike `formatShortDate`.
    expect(plain(formatDateTime(new Date(2025, 0, 5, 15, 7), english))).toBe('Jan 5, 2025 · 3:07 PM')
    // The end is an ISO text in UTC, to be read back as local time. It falls on the next day, yet
    // only its time is written.
    const range = formatDateTimeRange(new Date(2025, 0, 5, 23), new Date(2025, 0, 6, 0, 30).toISOString(), english)
    expect(plain(range)).toBe('Jan 5 · 11:00 PM – 12:30 AM')
  })

  it('are nothing when a record holds none', () => {
    // A word, a text shaped like a date with an impossible month and day, and a number that is
    // none.
    for (const odd of ['never', '2025-99-99', NaN]) {
      expect(formatShortDate(english, odd)).toBe('')
      expect(formatDateTime(odd, english)).toBe('')
      expect(formatDateTimeRange(odd, odd, english)).toBe('')
      expect(formatRelativeTime(odd, Date.now(), 'en')).toBe('')
    }
  })

  it('group by weeks from Sunday to Saturday', () => {
    // One millisecond lies between this and `sunday`, so the two check the exact border of the
    // week.
    const saturday = new Date(2025, 5, 14, 23, 59, 59, 999)
    const sunday = new Date(2025, 5, 15)
    const tuesday = new Date(2025, 5, 10)
    // Tuesday comes last though it is earlier than Saturday: the expected `[saturday, tuesday]`
    // shows that items keep their given order within a week.
    const groups = groupItemsByWeek([saturday, sunday, tuesday], (date) => date)
    expect(groups).toEqual([
      { startTime: sunday, endTime: new Date(2025, 5, 21, 23, 59, 59, 999), items: [sunday] },
      { startTime: new Date(2025, 5, 8), endTime: saturday, items: [saturday, tuesday] },
    ])
    expect(groupItemsByWeek([saturday, sunday], (date) => date, 'asc').map(({ items }) => items)).toEqual([
      [saturday],
      [sunday],
    ])
    expect(groups.map((group) => formatGroupRangeLabel(group, english, 'This week'))).toEqual([
      'This week',
      'Jun 8 - Jun 14',
    ])
    // This week spans the turn of the year, so both ends carry their year, though that of the
    // second is the current one.
    const [turn] = groupItemsByWeek([new Date(2024, 11, 31)], (date) => date)
    expect(formatGroupRangeLabel(turn!, english, 'This week')).toBe('Dec 29, 2024 - Jan 4, 2025')
  })

  it('group by months, newest first', () => {
    // December and January are neighbours across the turn of the year, and the two days of January
    // have to share one group.
    const dates = [new Date(2024, 11, 31), new Date(2025, 0, 2), new Date(2025, 0, 1), new Date(2025, 4, 1)]
    const groups = groupItemsByMonth(dates, (date) => date)
    expect(groups.map(({ year, month, items }) => [year, month, items.length])).toEqual([
      [2025, 5, 1],
      [2025, 1, 2],
      [2024, 12, 1],
    ])
    expect(groups.map((group) => formatMonthGroupLabel(group, english))).toEqual(['May', 'January', 'December 2024'])
  })
})

/**
 * In seconds, as the functions for durations count.
 */
const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

// The unit is chosen before rounding: 3599 seconds are 59.98 minutes, still under 60, and become
// "60 minutes" rather than an hour. 70 days are 10 weeks, then 10 / 4.34524 = 2.3 months.
it.each([
  [59, 'in 59 seconds'],
  [0, 'now'],
  [1 - HOUR, '60 minutes ago'],
  [-DAY, 'yesterday'],
  [3 * DAY, 'in 3 days'],
  [-70 * DAY, '2 months ago'],
  [800 * DAY, 'in 2 years'],
])('%i seconds from now are "%s"', (seconds, text) => {
  // The clock stands still, so both readings of it agree and the difference is exact.
  expect(formatRelativeTime(new Date(Date.now() + seconds * 1000), new Date(), 'en')).toBe(text)
})

// 90 seconds are 1.5 minutes and round up to 2. A full day has reached the factor 24 and moves on
// to days. Negative lengths keep their sign.
it.each([
  [45, '45s', '45s'],
  [90, '2m', '2ph'],
  [HOUR, '1h', '1g'],
  [DAY, '1d', '1 ngày'],
  [-2 * MINUTE, '-2m', '-2ph'],
])('%i seconds are %s for short', (seconds, en, vietnameseText) => {
  expect(formatCompactDuration(seconds, 'en')).toBe(en)
  expect(formatCompactDuration(seconds, 'vi')).toBe(vietnameseText)
})

// Hours are the last unit here, and 1.5 of them round to 2. Vietnamese has the same words for the
// long and the short form.
it.each([
  [1, '1 second', '1 sec', '1 giây'],
  [18.77, '19 seconds', '19 sec', '19 giây'],
  [HOUR - 1, '60 minutes', '60 min', '60 phút'],
  [1.5 * HOUR, '2 hours', '2 hr', '2 giờ'],
])('%i seconds last "%s"', (seconds, long, short, translated) => {
  expect(formatDuration(seconds, (message) => english._(message))).toBe(long)
  expect(formatDuration(seconds, (message) => english._(message), true)).toBe(short)
  expect(formatDuration(seconds, (message) => vietnamese._(message))).toBe(translated)
  expect(formatDuration(seconds, (message) => vietnamese._(message), true)).toBe(translated)
})

// The step to the next unit is at 1000, not 1024. A decimal is kept below 10 only, so 10.5 KB
// becomes 11 KB, and beyond TB the number just grows.
it.each([
  [999, '999 B'],
  [1000, '1 KB'],
  [1500, '1.5 KB'],
  [10_500, '11 KB'],
  [2e15, '2,000 TB'],
])('%i bytes are %s', (bytes, text) => {
  expect(formatByteSize(bytes, 'en')).toBe(text)
})

it('writes and reads the minutes of a day', () => {
  // Values outside the day are moved to its first or last minute.
  expect([-5, 570, 2000].map(formatMinutesOfDay)).toEqual(['00:00', '09:30', '23:59'])
  expect(['09:30', '12:', ':30', ' 7 : 05'].map(parseMinutesOfDay)).toEqual([570, 720, 30, 425])
  // `Number` would read "1e1" as 10, so this one checks that only digits pass. The text "12" fails
  // for want of a colon.
  expect(['', '24:00', '12:60', '12', '1e1:00', 'a:00'].map(parseMinutesOfDay)).toEqual(Array(6).fill(null))
})

// Code blocks and images go with all they hold, while links and inline code leave their text.
// Underscores within a word stay.
it.each([
  ['# Plan\n\n- first **bold** item\n- [a link](https://tavrin.test)', 'Plan first bold item a link'],
  ['```ts\nconst a = 1\n```', ''],
  ['> quoted ***text***\n\n---\n1. ~~gone~~ `kept_code`', 'quoted text gone kept_code'],
  ['set _one_ max_file_size and __two__, not snake_case_', 'set one max_file_size and two, not snake_case_'],
  ['![photo](a.png) caption', 'caption'],
])('reduces %j to plain text', (markdown, text) => {
  expect(markdownToPlainText(markdown)).toBe(text)
})
