/*
 * Real API clients send through a `PageLeave` while the global `fetch` is replaced, so the tests
 * see each request as the browser would get it. The first test lets the page go and looks at the
 * token and `keepalive` of what is sent then. The second leaves in good order and checks that
 * `saveTexts` waits for a save made of two requests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { createApiClient } from '~/api/client.ts'
import { useSaveBeforeLeaving } from '~/ui/field/unsavedText.ts'
import { PageLeave } from './PageLeave.ts'

const sent = vi.fn<typeof fetch>()

beforeEach(() => {
  vi.stubGlobal(
    'fetch',
    sent.mockReset().mockImplementation(async () => Response.json({})),
  )
})
afterEach(() => {
  // An instance that saw `pagehide` counts as leaving until this event.
  window.dispatchEvent(new Event('pageshow'))
  vi.unstubAllGlobals()
})

test('a text that is sent while the page goes leaves in that very moment, with the token kept ready', async () => {
  const getAccessToken = vi.fn<() => Promise<string | null>>().mockResolvedValue('ready')
  const leave = new PageLeave({ getAccessToken, recoverAccessToken: vi.fn(), handleUnauthenticated: vi.fn() })
  const client = createApiClient('https://api.test', { auth: leave, fetch: leave.fetch })
  const release = leave.hold()
  // `hold` asks for a token at once, and that answer has to be the one kept before the host falls
  // silent.
  await expect.poll(() => getAccessToken).toHaveBeenCalledTimes(1)
  // Whoever asks the host now waits for ever.
  getAccessToken.mockReturnValue(new Promise(() => {}))

  const save = (text: string) => void client.patch({ url: '/api/note', body: { text } })
  window.dispatchEvent(new Event('pagehide'))
  save('Họp')
  // With the JSON around it this body passes the limit of 60,000 bytes, so it goes out without
  // `keepalive`, while the short text before it fits.
  save('x'.repeat(60_000))
  // Microtasks alone: the page has no later task.
  for (let step = 0; step < 20; step += 1) await Promise.resolve()
  expect(sent.mock.calls.map(([, init]) => [new Headers(init?.headers).get('Authorization'), init?.keepalive])).toEqual(
    [
      ['Bearer ready', true],
      ['Bearer ready', undefined],
    ],
  )
  release()
})

test.each([
  ['before its page is left', true],
  ['only then', false],
])('a text that is read before it is sent, noticed %s, is saved once both are through', async (_, isNoticed) => {
  const save = vi.fn<() => void>()
  await renderHook(() => useSaveBeforeLeaving(save))
  vi.useFakeTimers()
  const after = <Value,>(delay: number, create: () => Value) =>
    new Promise<Value>((resolve) => setTimeout(() => resolve(create()), delay))
  sent.mockImplementation(() => after(180, () => Response.json({})))
  const getAccessToken = () => after(100, () => 'token')
  const leave = new PageLeave({ getAccessToken, recoverAccessToken: vi.fn(), handleUnauthenticated: vi.fn() })
  const client = createApiClient('https://api.test', { auth: leave, fetch: leave.fetch })
  // Without an earlier hold, the read counts as part of the save only because `saveTexts` holds
  // for its first 150 ms, and the read goes out at 100.
  const release = isNoticed ? leave.hold() : () => {}

  const isStored = vi.fn<() => void>()
  save.mockImplementation(
    () =>
      void client
        .get({ url: '/api/note' })
        .then(() => client.patch({ url: '/api/note' }))
        .then(isStored),
  )
  // The read is answered at 280 ms and counts until 430. The change goes out at 380, after its own
  // token, so the count doesn't drop to zero between them. It is answered at 560 and counts until
  // 710, and the check at 750 ends the wait.
  const saving = leave.saveTexts().then(() => expect(isStored).toHaveBeenCalled())
  await vi.advanceTimersByTimeAsync(2000)
  await saving
  release()
  vi.useRealTimers()
})
