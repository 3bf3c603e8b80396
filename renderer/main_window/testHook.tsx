/*
 * Runs a hook within the test providers, over the given client and a fake desktop made anew for
 * each call, and returns what renderHook gives.
 */
import { renderHook } from 'vitest-browser-react'
import type { ApiClient } from '~/api/index.ts'
import { createFakeDesktop } from './core/testing/fakeDesktop.ts'
import { TestProviders } from './core/testing/TestProviders.tsx'

/** A hook over a service, without a screen. */
export function runHook<Result>({ client }: { client: ApiClient }, hook: () => Result) {
  const host = createFakeDesktop()
  return renderHook(hook, {
    wrapper: ({ children }) => (
      <TestProviders host={host} client={client}>
        {children}
      </TestProviders>
    ),
  })
}
