import type { CacheUpdates } from '~/api/caches.ts'
import { useApiClient, useEarlyChanges } from './ApiProvider.tsx'

/** Says how the page's copies look once the change is stored. The same change may be applied to a copy several times. */
export type ShowEarly = (caches: CacheUpdates) => void

/**
 * Shows a change before the service has answered, and keeps it in view until then. `useApiMutation` does it with its
 * setting `showEarly`; this is for requests that don't go through it.
 */
export function useShowEarly() {
  const client = useApiClient()
  const changes = useEarlyChanges()
  return <Answer>(show: ShowEarly, send: () => Promise<Answer>): Promise<Answer> => changes.during(client, show, send)
}
