/*
 * Short strings describe each thread, and results are mostly joined into one string of ids, so a
 * single comparison shows both which messages came back and in what order.
 */
import { expect, test } from 'vitest'
import { chosenLeaf, deepestLeaf, mergeMessages, pathToLeaf, siblingMessages } from './threadTree.ts'

/** Written as "a>b": b follows a. */
const tree = (...links: string[]) =>
  links.map((link) => {
    const [parent, id] = link.split('>') as [string, string]
    // `'>a'` splits into an empty parent and `a`; the empty parent becomes null, which marks a
    // first message.
    return { id, parent_id: parent || null }
  })
const ids = (messages: { id: string }[]) => messages.map(({ id }) => id).join('')

// Two versions of the first question, the second with two answers.
const messages = tree('>a', 'a>b', '>c', 'c>d', 'c>e', 'e>f')

test('a branch leads from the first message to its leaf, or from the first that is known', () => {
  expect(ids(pathToLeaf(messages, 'f'))).toBe('cef')
  // Only `d`, `e` and `f` are left, so the walk up from `f` stops at `e`, whose parent isn't
  // found.
  expect(ids(pathToLeaf(messages.slice(3), 'f'))).toBe('ef')
  expect(pathToLeaf(messages, 'gone')).toEqual([])
  expect(pathToLeaf(messages, null)).toEqual([])
  // Each follows the other: once `a` and `b` are taken, `a` is no longer in the map and the walk
  // ends.
  expect(ids(pathToLeaf(tree('b>a', 'a>b'), 'a'))).toBe('ba')
})

test('a chosen message stands for the latest that follows it', () => {
  // `e` comes after `d` in the list and so wins as the child of `c`, and `f` follows it.
  expect(deepestLeaf(messages, 'c')).toBe('f')
  expect(deepestLeaf(messages, 'b')).toBe('b')
  expect(chosenLeaf(messages, { current_message_id: 'f' }, 'a')).toBe('b')
  expect(chosenLeaf(messages, { current_message_id: 'e' }, null)).toBe('f')
  expect(chosenLeaf(messages, { current_message_id: null }, null)).toBeNull()
})

test('first messages are versions of each other, and a new version keeps its place in the list', () => {
  expect(ids(siblingMessages(messages, { id: 'c', parent_id: null }))).toBe('ac')
  const merged = mergeMessages(messages, [{ id: 'b', parent_id: 'new' }, ...tree('f>g')])
  expect(ids(merged)).toBe('abcdefg')
  expect(merged[1]).toEqual({ id: 'b', parent_id: 'new' })
})
