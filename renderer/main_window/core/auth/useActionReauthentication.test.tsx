/*
 * Runs one hook through two sign-ins, first with the expected user coming back and then with
 * another. Only the service's answer about the session changes between them.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { renderHook } from 'vitest-browser-react'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService } from '../testing/fakeService.ts'
import { session, user } from '../testing/records.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { RestartAccountContext } from './accountRestart.ts'
import { useActionReauthentication } from './useActionReauthentication.ts'

test('an action of one user stays open for them alone', async () => {
  const host = createFakeDesktop()
  host.request('auth', 'signIn').mockResolvedValue({ type: 'success' })
  const service = createFakeService({ getCurrentSession: session(user('an'), null) })
  const onClose = vi.fn<() => void>()
  const { result } = await renderHook(() => useActionReauthentication(user('an'), onClose), {
    wrapper: ({ children }) => (
      <TestProviders host={host} client={service.client}>
        <RestartAccountContext value={() => {}}>{children}</RestartAccountContext>
      </TestProviders>
    ),
  })
  // This signal is not aborted, so both sign-ins run to their end.
  const { signal } = new AbortController()
  expect(await result.current(signal)).toBe('verified')
  expect(onClose).not.toHaveBeenCalled()

  // The session is asked for after each sign-in, so the new answer counts from the next call on.
  service.answers.getCurrentSession = session(user('binh'), null)
  expect(await result.current(signal)).toBe('account_changed')
  // Once in all: the first sign-in left the action open.
  expect(onClose).toHaveBeenCalledOnce()
  // The message names the user whose action it was, not the one who has just signed in.
  await expect.element(page.getByText('Use an@example.com to continue.').first()).toBeVisible()
})
