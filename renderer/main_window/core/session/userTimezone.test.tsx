/*
 * Mounts the timezone hook with a stored zone and a current one, and compares the bodies of the
 * requests that reach the fake service. The last column of the table is how many updates are
 * expected.
 */
import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { createFakeDesktop } from '../testing/fakeDesktop.ts'
import { createFakeService } from '../testing/fakeService.ts'
import { user } from '../testing/records.ts'
import { TestProviders } from '../testing/TestProviders.tsx'
import { useSyncUserTimezone } from './userTimezone.ts'

test.each([
  ['the same zone', 'Europe/Paris', 'Europe/Paris', 0],
  ['another', 'Europe/Paris', 'Asia/Tokyo', 1],
  ['the same under its old name', 'Asia/Ho_Chi_Minh', 'Asia/Saigon', 0],
  ['none stored', null, 'Asia/Tokyo', 1],
  ['one that the browser doesn’t know', 'Mars/Olympus', 'Asia/Tokyo', 1],
])('%s: %s stored, now in %s', async (_, stored, here, updates) => {
  const { client, requests } = createFakeService({ updateCurrentUserTimezone: user('an', { timezone: here }) })
  const { rerender } = await renderHook(() => useSyncUserTimezone(user('an', { timezone: stored }), here), {
    wrapper: ({ children }) => (
      <TestProviders host={createFakeDesktop()} client={client}>
        {children}
      </TestProviders>
    ),
  })
  // The second render brings the same zones, so the count has to stay at 1.
  await rerender()
  // Requests leave asynchronously; without the wait, the cases expecting 0 would pass even if one
  // were sent.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(requests.map(({ body }) => body)).toEqual(Array(updates).fill({ timezone: here }))
})
