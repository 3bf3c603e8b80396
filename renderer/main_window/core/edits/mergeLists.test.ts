/*
 * Checks the three-way merge: what differs between `from` and `to` is one's own change and wins,
 * and the rest follows `current`. For 'abc', 'ab' and 'bc', c goes by one's own change and a by
 * somebody else's, which leaves 'b'.
 */
import { expect, test } from 'vitest'
import { mergeLists } from './mergeLists.ts'

test.each([
  { name: 'nobody else has changed it', from: 'abc', to: 'acxb', current: 'abc', merged: 'acxb' },
  { name: 'somebody was added meanwhile', from: 'ab', to: 'abx', current: 'aby', merged: 'abyx' },
  { name: 'somebody was removed meanwhile', from: 'abc', to: 'ab', current: 'bc', merged: 'b' },
  { name: 'both have added the same', from: 'a', to: 'ax', current: 'ax', merged: 'ax' },
  { name: 'one in the middle gives way to another', from: 'abc', to: 'axc', current: 'abcy', merged: 'axcy' },
  { name: 'somebody else has moved them', from: 'abc', to: 'abcx', current: 'cba', merged: 'cbax' },
])('$name', ({ from, to, current, merged }) => {
  expect(mergeLists([...from], [...to], [...current]).join('')).toBe(merged)
})

test('what both have changed in one entry is one’s own, and all else as it is stored', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((key) => ({ key, by: 'nobody' })) as [Entry, Entry, Entry]
  // The copy of b is a new object with equal content, so it counts as untouched and her entry
  // stays. The first entry differs from its beginning, so mine replaces hers.
  const entries = mergeLists(
    [a, b, c],
    [{ ...a, by: 'me' }, { ...b }, c],
    [{ by: 'her', key: 'a' }, { ...b, by: 'her' }, c],
    ({ key }) => key,
  )
  expect(entries.map(({ by }) => by)).toEqual(['me', 'her', 'nobody'])
})

interface Entry {
  key: string
  by: string
}
