/*
 * Compares the zone stored for the user with the one in use here and sends an update when they
 * differ. The answer is written into the cached sessions, from where the new zone comes back as
 * the stored one and ends the comparison.
 */
import { useEffect, useRef } from 'react'
import { useMutation, useQueryClient } from '@tanstack/react-query'
import type { User } from '~/api/index.ts'
import { mutations } from '~/api/queries.ts'
import { useApiClient } from '../query/ApiProvider.tsx'
import { setUserInSessions } from './currentUser.ts'

const systemZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone

/** One name for zones that have been renamed, such as Asia/Saigon and Asia/Ho_Chi_Minh. */
function canonicalZone(zone: string): string {
  try {
    return Intl.DateTimeFormat('en', { timeZone: zone }).resolvedOptions().timeZone
  } catch {
    // A name that `Intl` doesn't know throws a RangeError. Returned unchanged, as with
    // Mars/Olympus, it equals no real zone, so an update follows.
    return zone
  }
}

/** Tells the service where the user is now, for reminders and meeting times. */
export function useSyncUserTimezone(user: Pick<User, 'id' | 'timezone'> | undefined, zone?: string): void {
  const client = useApiClient()
  const cache = useQueryClient()
  const { mutate } = useMutation({
    ...mutations.updateCurrentUserTimezone({ client }),
    onSuccess: (changed) => setUserInSessions(cache, client, changed),
  })
  const sent = useRef<string>(undefined)
  const { id, timezone } = user ?? {}
  const here = zone ?? systemZone()

  useEffect(() => {
    if (!id || !here || canonicalZone(here) === canonicalZone(timezone ?? '')) return
    const pair = `${id}:${here}`
    if (sent.current === pair) return
    // Noted before sending, so that a rerun of the effect doesn't repeat the same user and zone
    // while the answer is pending.
    sent.current = pair
    mutate({ body: { timezone: here } })
  }, [id, timezone, here, mutate])
}
