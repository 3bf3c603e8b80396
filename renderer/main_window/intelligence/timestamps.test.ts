/*
 * Pins down how seconds are written as clock texts, how a time parameter is read and how clock
 * texts are cut out of a sentence.
 */
import { expect, test } from 'vitest'
import { formatTimestamp, parseTimeParam, splitTimestamps } from './timestamps.ts'

// Fractions are cut, not rounded, and negative or NaN input reads as zero.
test.each<[number, string]>([
  [59.9, '0:59'],
  [61, '1:01'],
  [3599, '59:59'],
  [3600, '1:00:00'],
  [360_000, '100:00:00'],
  [-5, '0:00'],
  [Number.NaN, '0:00'],
])('%s seconds read as %s', (seconds, text) => {
  expect(formatTimestamp(seconds)).toBe(text)
})

test('hours are shown where the caller wants them', () => expect(formatTimestamp(61, true)).toBe('0:01:01'))

// Null means that no position is named, which differs from position 0.
test.each<[string | null, number | null]>([
  [null, null],
  ['', null],
  ['12.5', 12.5],
  [' 7 ', 7],
  ['1e2', 100],
  ['-1', null],
  ['12s', null],
  // Numbers to JavaScript, on which a player throws or which nobody means.
  ['0x10', null],
  ['Infinity', null],
  ['1e999', null],
])('the parameter %j names %s', (value, seconds) => {
  expect(parseTimeParam(value)).toBe(seconds)
})

test('clock texts are found in a sentence, and nothing else', () => {
  expect(splitTimestamps('From 1:02:03 on, ratio 3:456, v1:20')).toEqual([
    { type: 'text', value: 'From ' },
    { type: 'timestamp', label: '1:02:03', seconds: 3723 },
    { type: 'text', value: ' on, ratio 3:456, v1:20' },
  ])
  // Minutes may exceed 59 when there are no hours: 75 * 60 + 30 = 4530.
  expect(splitTimestamps('75:30')).toEqual([{ type: 'timestamp', label: '75:30', seconds: 4530 }])
  expect(splitTimestamps('Nothing at noon')).toBeNull()
})
