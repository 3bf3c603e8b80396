/*
 * Sends a text or file through one `Drafts`, then builds a second over the same store, as a reload
 * does before the answer comes. The constructor gives `sent` back ahead of the text, so each must
 * come out exactly once.
 */
import { expect, test } from 'vitest'
import { Drafts } from './Drafts.ts'

test.each<[string, (drafts: Drafts) => unknown, text: string, files: number]>([
  ['a question of files alone', (drafts) => drafts.keepSent('chat', { text: '', attachments: ['Kick-off'] }), '', 1],
  [
    'one whose words stand in the next',
    (drafts) => {
      drafts.keepSent('chat', { text: 'Why', attachments: [] })
      drafts.set('chat', { ...drafts.get('chat'), text: 'Why not in May' })
    },
    'Why\n\nWhy not in May',
    0,
  ],
  [
    'a comment that stays in its text meanwhile',
    (drafts) => {
      drafts.set('chat', { text: 'Done', attachments: [] })
      // With no second argument an empty entry goes into `sent`; its blank text is dropped on
      // joining, leaving 'Done' once.
      drafts.keepSent('chat')
    },
    'Done',
    0,
  ],
])('%s is there once when the page is loaded anew while it is sent', (_, send, text, files) => {
  const stored = new Map<string, unknown>()
  const store = { read: () => [...stored], write: (key: string, state: unknown) => void stored.set(key, state) }
  send(new Drafts(store))
  const draft = new Drafts(store).get('chat')
  expect([draft.text, draft.attachments.length]).toEqual([text, files])
})
