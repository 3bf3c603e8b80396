import { EventEmitter } from 'node:events'
import { session, shell } from 'electron'
import { beforeAll, expect, test, vi } from 'vitest'
import { followDownloads } from './followDownloads.ts'

// Once for all tests, since another call would add a second listener and every failure would be
// told twice.
beforeAll(followDownloads)

const ADDRESS = 'https://api.example/api/attachments/plan/download'

/** A download that is `state` when it begins, and its page. */
function begin(state: string, type = 'application/pdf', disposition = '') {
  const item = Object.assign(new EventEmitter(), {
    getState: () => state,
    getFilename: () => 'Plan.pdf',
    getMimeType: () => type,
    getContentDisposition: () => disposition,
    // The page knows only the first address, so failures name that one; the second is where the
    // redirect led.
    getURLChain: () => [ADDRESS, 'https://storage.example/1'],
    // Reports the end at once, so the last case below also runs through `done`. That state is
    // `cancelled`, not `interrupted`, and the page hears of the failure once instead of twice.
    cancel: () => item.emit('done', {}, 'cancelled'),
  })
  const preventDefault = vi.fn<() => void>()
  const send = vi.fn<(channel: string, url: string) => void>()
  session.defaultSession.emit('will-download', { preventDefault }, item, { isDestroyed: () => false, send })
  return { item, preventDefault, send }
}

test.each([
  ['saved', [['done', 'completed']], 0],
  ['given up by the user', [['done', 'cancelled']], 0],
  ['cut off for good', [['done', 'interrupted']], 1],
  [
    'cut off, but not for good',
    [
      ['updated', 'progressing'],
      ['updated', 'interrupted'],
    ],
    1,
  ],
] as const)('of a download that is %s its page hears when it has failed', (_, events, failures) => {
  const { item, preventDefault, send } = begin('progressing')
  for (const [event, state] of events) item.emit(event, {}, state)
  expect(send.mock.calls.map(([, url]) => url)).toEqual(Array(failures).fill(ADDRESS))
  expect(preventDefault).not.toHaveBeenCalled()
})

// Already interrupted when it begins, so it is prevented before a save dialog and no later event
// is needed.
test('nobody is asked where to save what was refused', () => {
  const { preventDefault, send } = begin('interrupted')
  expect(preventDefault).toHaveBeenCalledOnce()
  expect(send).toHaveBeenCalledOnce()
})

test('a page that is in the place of a file opens in the browser, and a file that is one is saved', () => {
  const open = vi.spyOn(shell, 'openExternal').mockResolvedValue()
  expect(begin('progressing', 'text/html').preventDefault).toHaveBeenCalledOnce()
  // The same type, but sent as an attachment, so it is a file to save and the browser opens only
  // for the first.
  const { preventDefault } = begin('progressing', 'text/html', 'attachment; filename="Plan.html"')
  expect(preventDefault).not.toHaveBeenCalled()
  expect(open.mock.calls).toEqual([['https://storage.example/1']])
})
