import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApiClient } from '~/api/client.ts'
import { PageLeave } from './PageLeave.ts'

const sent = vi.fn<typeof fetch>()

beforeEach(() => {
  vi.stubGlobal(
    'fetch',
    sent.mockReset().mockImplementation(async () => Response.json({})),
  )
})
afterEach(() => {
  window.dispatchEvent(new Event('pageshow'))
  vi.unstubAllGlobals()
})

test('a text that is sent while the page goes leaves in that very moment, with the token kept ready', async () => {
  const getAccessToken = vi.fn<() => Promise<string | null>>().mockResolvedValue('ready')
  const leave = new PageLeave({ getAccessToken, recoverAccessToken: vi.fn(), handleUnauthenticated: vi.fn() })
  const client = createApiClient('https://api.test', { auth: leave, fetch: leave.fetch })
  const release = leave.hold()
  await expect.poll(() => getAccessToken).toHaveBeenCalledTimes(1)
  // Whoever asks the host now waits for ever.
  getAccessToken.mockReturnValue(new Promise(() => {}))

  const save = (text: string) => void client.patch({ url: '/api/note', body: { text } })
  window.dispatchEvent(new Event('pagehide'))
  save('Họp')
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
