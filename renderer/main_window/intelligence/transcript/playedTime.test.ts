/*
 * Checks the moment finder against `isPlayed`: at each sampled time, the moment it gives must have
 * the same captions playing as the time itself.
 */
import { expect, test } from 'vitest'
import { createMomentFinder, isPlayed } from './playedTime.ts'

test('a moment changes only where a caption begins or ends, and has the same captions playing', () => {
  const captions = [
    { start: 1, end: 4 },
    { start: 3, end: 6 },
    { start: 6, end: 7 },
  ]
  const findMoment = createMomentFinder(captions)
  // Quarter seconds from 0 to 8, which hit each edge exactly.
  const times = Array.from({ length: 33 }, (_, index) => index / 4)
  const playing = (time: number) => captions.map((caption) => isPlayed(caption, time))
  for (const time of times) expect(playing(findMoment(time))).toEqual(playing(time))
  // Before, between and after the five edges, and at each.
  expect(new Set(times.map(findMoment)).size).toBe(11)
})
