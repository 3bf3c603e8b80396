/*
 * Checks that `joinPages` lists each item once, whichever way its key is found.
 */
import { expect, test } from 'vitest'
import { joinPages } from './pagedList.ts'

test('an item that has moved onto the next page is listed once, and the same pages give the same list', () => {
  const data = { pages: [{ items: [{ id: 'a' }, { id: 'b' }] }, { items: [{ id: 'b' }, { id: 'c' }] }] }
  expect(joinPages(data).map(({ id }) => id)).toEqual(['a', 'b', 'c'])
  // `toBe` compares identity: the list is remembered for this very `data` object.
  expect(joinPages(data)).toBe(joinPages(data))
  const hits = { pages: [{ items: [{ item: { id: 'a' } }, { item: { id: 'a' } }] }] }
  expect(joinPages(hits)).toHaveLength(1)
  // Without an `id` of their own, members need the key function.
  const members = { pages: [{ items: [{ user_id: 'u' }, { user_id: 'v' }, { user_id: 'u' }] }] }
  expect(joinPages(members, (member) => member.user_id)).toHaveLength(2)
})
