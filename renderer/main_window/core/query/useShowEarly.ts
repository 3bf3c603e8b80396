import type { CacheUpdates } from '~/api/caches.ts'
import { useApiClient, useEarlyChanges } from './ApiProvider.tsx'

/**
 * Shows a change before the service has answered, and keeps it in view until then. `useApiMutation` does it with its
 * setting `showEarly`; this is for requests that don't go through it. What `show` writes is written again over each copy
 * that arrives meanwhile.
 */
export function useShowEarly() {
  const client = useApiClient()
  const changes = useEarlyChanges()
  return <Answer>(show: (caches: CacheUpdates) => void, send: () => Promise<Answer>) =>
    changes.during(client, show, send)
}
