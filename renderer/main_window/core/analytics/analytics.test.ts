/*
 * Checks the traits, the configuration and the sign-out with plain values and a hand-made client,
 * so no analytics library is loaded.
 */
import { expect, test, vi } from 'vitest'
import { user } from '../testing/records.ts'
import { buildIdentifyTraits, createAnalytics, createAnalyticsConfig, type AnalyticsClient } from './analytics.ts'

// The domain has to end the address and stand right after an `@`; a longer domain or the same
// words before the `@` don't count.
test.each([
  ['an@tavrin.com', true],
  ['an@tavrin.com.example', false],
  ['tavrin.com@example.com', false],
])('%s belongs to the staff: %s', (email, expected) => {
  expect(buildIdentifyTraits(user('an', { email }), 'vi')).toMatchObject({ is_internal: expected, language: 'vi' })
})

test('without a token there is no configuration, and a developer is told', () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue()
  expect(createAnalyticsConfig({ token: '', host: '', environment: 'production' })).toBeUndefined()
  // Production stays quiet about the missing token, so the one complaint counted below comes from
  // development.
  expect(complaint).not.toHaveBeenCalled()
  expect(createAnalyticsConfig({ token: '', host: '', environment: 'development' })).toBeUndefined()
  expect(complaint).toHaveBeenCalledOnce()
  complaint.mockRestore()
})

test('the end of a session still belongs to its user', () => {
  const calls: string[] = []
  const client = {
    capture: (event) => void calls.push(event),
    reset: () => void calls.push('reset'),
  } as AnalyticsClient
  createAnalytics(client).signOut()
  // `reset` forgets the identified user, so an event captured after it would no longer carry their
  // id.
  expect(calls).toEqual(['account:session_end', 'reset'])
})
