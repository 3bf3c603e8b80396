/*
 * Checks that a set made by `closedSet` answers unknown keys with its neutral entry, yet still
 * converts and enumerates like a plain object.
 */
import { expect, test } from 'vitest'
import { closedSet } from './closedSet.ts'

test('a value that is new to this version is shown as the neutral one', () => {
  const labels: Record<string, string> = closedSet({ high: 'High', none: 'No priority' }, (known) => known.none)
  expect([labels.high, labels.soon, `${labels}`]).toEqual(['High', 'No priority', '[object Object]'])
  expect(Object.entries(labels)).toHaveLength(2)
})
