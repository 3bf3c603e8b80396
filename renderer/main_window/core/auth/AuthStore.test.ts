/*
 * Drives `signIn` against a fake desktop whose requests are mocked. The host reports a canceled or
 * failed sign-in as an ordinary result, and the store turns that into a rejection; an abort
 * travels the other way, from the caller's signal to the host's `cancelSignIn`.
 */
import { expect, test } from 'vitest'
import type { SignInResult } from '~/bridge/index.ts'
import { AuthorizationCanceledError } from '~/bridge/signInErrors.ts'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { AuthStore } from './AuthStore.ts'

// An error with a code becomes an `AuthorizationError` that keeps the code, and one without
// becomes a plain `Error`.
test.each<[SignInResult, object]>([
  [{ type: 'success' }, {}],
  [{ type: 'canceled' }, { name: 'AuthorizationCanceledError' }],
  [
    { type: 'error', code: 'access_denied', message: 'no' },
    { name: 'AuthorizationError', code: 'access_denied', message: 'no' },
  ],
  [
    { type: 'error', message: 'No browser' },
    { name: 'Error', message: 'No browser' },
  ],
])('a sign-in that ends with %o', async (result, failure) => {
  const host = createFakeDesktop()
  host.request('auth', 'signIn').mockResolvedValue(result)
  const outcome = await new AuthStore(host.desktop.auth).signIn('google', 'vi').then(
    () => ({}),
    (error: unknown) => error,
  )
  expect(outcome).toMatchObject(failure)
})

test('an abort cancels the sign-in that runs, and none that has ended', async () => {
  const host = createFakeDesktop()
  const store = new AuthStore(host.desktop.auth)
  const cancel = host.request('auth', 'cancelSignIn')
  // A signal that is aborted beforehand gets no `abort` event any more, so the store has to look
  // at it before it asks the host.
  await expect(store.signIn('google', 'en', { signal: AbortSignal.abort() })).rejects.toThrow(
    AuthorizationCanceledError,
  )
  expect(host.request('auth', 'signIn')).not.toHaveBeenCalled()

  // This sign-in stays open until `cancelSignIn` is called, so the rejection below shows that the
  // abort has reached the host.
  host
    .request('auth', 'signIn')
    .mockReturnValueOnce(
      new Promise((resolve) => cancel.mockImplementationOnce(async () => resolve({ type: 'canceled' }))),
    )
  const running = new AbortController()
  const outcome = store.signIn('google', 'en', { signal: running.signal })
  running.abort()
  await expect(outcome).rejects.toThrow(AuthorizationCanceledError)

  host.request('auth', 'signIn').mockResolvedValueOnce({ type: 'success' })
  const ended = new AbortController()
  await store.signIn('google', 'en', { signal: ended.signal })
  ended.abort()
  // The one call belongs to the running sign-in. The ended one had taken its listener off the
  // signal, and the first never added any.
  expect(cancel).toHaveBeenCalledOnce()
})
