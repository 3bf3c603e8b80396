/*
 * Checks the two reauthentication hooks joined as in use: `useReauthentication` starts, ends and
 * reports the sign-in, while `usePasswordReauthentication` carries it out and compares who came
 * back. The host's sign-in and the service's answer for the current session are faked, so each
 * test picks its outcome through that answer. The user who has to return is 'an'.
 */
import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService, refusal } from '../testing/fakeService.ts'
import { session, user } from '../testing/records.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { RestartAccountContext } from './accountRestart.ts'
import {
  usePasswordReauthentication,
  useReauthentication,
  type ReauthenticationOptions,
  type SessionChangeReason,
} from './reauthentication.ts'

const demand = { code: 'business', business_code: 'reauthentication_required', message: 'Sign in again' }

/**
 * `answer` is what the service says about the session after the sign-in, and so decides who came
 * back. The mocks are returned with the hook's result for the tests to look at.
 */
async function renderReauthentication(answer: Parameters<typeof createFakeService>[0]['getCurrentSession']) {
  const host = createFakeDesktop()
  host.request('auth', 'signIn').mockResolvedValue({ type: 'success' })
  const { client } = createFakeService({ getCurrentSession: answer })
  const restart = vi.fn<() => void>()
  const told = {
    onVerified: vi.fn<() => void>(),
    onError: vi.fn<ReauthenticationOptions['onError']>(),
    onSessionChanged: vi.fn<(reason: SessionChangeReason) => void>(),
  }
  const { result, unmount } = await renderHook(
    () => {
      // The inner hook reports a changed session, the outer one success and failure.
      const { onSessionChanged } = told
      const onReauthenticate = usePasswordReauthentication({ userId: 'an', language: 'en', onSessionChanged })
      return useReauthentication({ onReauthenticate, ...told })
    },
    {
      wrapper: ({ children }) => (
        <TestProviders host={host} client={client}>
          <RestartAccountContext value={restart}>{children}</RestartAccountContext>
        </TestProviders>
      ),
    },
  )
  return { host, result, unmount, restart, ...told }
}

test('an action that demands it asks for the sign-in, and goes on when the same user returns', async () => {
  const { host, result, restart, onVerified } = await renderReauthentication(session(user('an'), null))
  // The right `code` with another `business_code` is left to the caller and starts nothing.
  expect(result.current.handleError({ ...demand, business_code: 'file_empty' })).toBe(false)
  // Returns at once while the sign-in goes on by itself, hence the polling below.
  expect(result.current.handleError(demand)).toBe(true)
  await expect.poll(() => onVerified.mock.calls).toHaveLength(1)
  // A single call, so the first error did not ask for a sign-in.
  expect(host.request('auth', 'signIn').mock.calls).toEqual([
    [{ provider: 'password', language: 'en', reauthenticate: true }],
  ])
  expect(restart).not.toHaveBeenCalled()
  // It is reset only after `onVerified` has ended, so it may still be true for a moment.
  await expect.poll(() => result.current.verifying).toBe(false)
})

// The last column counts errors. A different user is an outcome, which `onVerified` and `onError`
// aren't told of; a session that can't be read is thrown on and reaches `onError` once.
test.each([
  ['someone else returned', session(user('binh'), null), 'account_changed', 0],
  ['nobody can tell who returned', () => refusal('internal', 500), 'session_unavailable', 1],
] as const)('when %s, everything read so far is dropped', async (_, answer, reason, errors) => {
  const { result, restart, onVerified, onError, onSessionChanged } = await renderReauthentication(answer)
  // Called directly, it can be awaited, and nothing below needs polling.
  await result.current.verify()
  expect(onSessionChanged.mock.calls).toEqual([[reason]])
  expect(restart).toHaveBeenCalledOnce()
  expect(onVerified).not.toHaveBeenCalled()
  expect(onError).toHaveBeenCalledTimes(errors)
})

test.each(['cancel', 'unmount'] as const)('%s ends the sign-in that runs', async (way) => {
  const { host, result, unmount, onError } = await renderReauthentication(session(user('an'), null))
  // The sign-in stays open until the host is told to cancel it, and that call is what answers it.
  host
    .request('auth', 'signIn')
    .mockReturnValue(
      new Promise((resolve) =>
        host.request('auth', 'cancelSignIn').mockImplementation(async () => resolve({ type: 'canceled' })),
      ),
    )
  // Not awaited yet, as it can't end before the cancellation below.
  const ended = result.current.verify()
  // Makes sure that a sign-in is running, or there would be nothing to end.
  await expect.poll(() => result.current.verifying).toBe(true)
  if (way === 'cancel') result.current.cancel()
  else await unmount()
  // Unmounting aborts the same controller as `cancel`, through the effect's cleanup.
  await ended
  // Once the signal is aborted, the hook reports this error whatever was thrown.
  expect(onError).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ name: 'AuthorizationCanceledError' }))
})
