/*
 * Catches the listener that `authorizeImages` registers with the session and calls it directly
 * with made-up requests, comparing the headers that would go out.
 */
import { session, type BeforeSendResponse, type OnBeforeSendHeadersListenerDetails } from 'electron'
import { expect, test, vi } from 'vitest'
import { authorizeImages } from './authorizeImages.ts'

const getAccessToken = vi.fn<() => Promise<string | null>>(async () => 'secret')
/**
 * Has to spy before the registration, or there would be no call to take the listener from.
 */
const listen = vi.spyOn(session.defaultSession.webRequest, 'onBeforeSendHeaders')
authorizeImages({ apiUrl: 'https://api.example', getAccessToken })
const [, listener] = listen.mock.lastCall as unknown as [
  unknown,
  (details: OnBeforeSendHeadersListenerDetails, respond: (response: BeforeSendResponse) => void) => void,
]

/**
 * An answer without `requestHeaders` leaves the request as it was, so the original headers stand
 * in for it.
 */
const headersFor = (
  url: string,
  requestHeaders: Record<string, string> = { Accept: 'image/png' },
  resourceType: OnBeforeSendHeadersListenerDetails['resourceType'] = 'image',
) =>
  new Promise((resolve) =>
    listener({ url, requestHeaders, resourceType } as OnBeforeSendHeadersListenerDetails, (response) =>
      resolve(response.requestHeaders ?? requestHeaders),
    ),
  )

test('an image of the service gets the token, and no other address does', async () => {
  expect(await headersFor('https://api.example/a.png')).toEqual({ Accept: 'image/png', Authorization: 'Bearer secret' })
  // This host begins with the service's whole address; only the slash that the check adds after
  // `apiUrl` tells them apart.
  expect(await headersFor('https://api.example.evil/a.png')).toEqual({ Accept: 'image/png' })
  // As after a redirect of the service to its storage.
  expect(await headersFor('https://storage.example/a.png', { Authorization: 'Bearer secret' })).toEqual({})
})

test('a download keeps its token at the service, and loses it where it is redirected to', async () => {
  const headers = { Authorization: 'Bearer secret' }
  // Not being an image, it is given no token but keeps the one it came with.
  expect(await headersFor('https://api.example/export', headers, 'other')).toEqual(headers)
  expect(await headersFor('https://storage.example/export', headers, 'other')).toEqual({})
})

test('an image is asked for though no token can be had', async () => {
  // Rejects once only; the listener takes that as no token and still answers, without which the
  // request would hang.
  getAccessToken.mockRejectedValueOnce(new Error('offline'))
  expect(await headersFor('https://api.example/a.png')).toEqual({ Accept: 'image/png' })
})
