import { expect, test, vi } from 'vitest'
import { mergeStates, readStates, writeStates } from './storedStates.ts'

test('states are read as they were, but for work under way, by their owner alone and for a month', () => {
  const items = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => void items.set(key, value),
  })
  const at = Date.now()
  const due = new Date(2027, 0, 2)
  const files = [{ id: 1 }, { id: 2, cancel() {} }]
  // 4e9 ms are about 46 days, past the 30 that are kept. The second file holds a function, so it
  // is left out of the list.
  writeStates('unsent', 'linh', {
    dialogs: { task: { at, state: { due, lines: new Map([[7, { due }]]), files } }, old: { at: at - 4e9, state: '' } },
  })
  // Reading alone still returns `old`; merging drops it.
  expect(mergeStates([readStates('unsent', 'linh'), { drafts: {} }])).toEqual({
    dialogs: { task: { at, state: { due, lines: new Map([[7, { due }]]), files: [{ id: 1 }] } } },
    drafts: {},
  })
  expect(readStates('unsent', 'marcus')).toEqual({})
})
