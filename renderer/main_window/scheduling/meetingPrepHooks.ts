/*
 * Reads one meeting prep, again and again while its status is pending or processing, and lets it
 * be regenerated. Regenerating writes the answer into the entry that the read watches, so a prep
 * that comes back pending starts the polling again.
 */
import type { Id } from '~/api/index.ts'
import { POLL_INTERVAL_MS } from '~/api/queries.ts'
import { useApiMutation, useApiQuery, useOperationCaches } from '../core/query/useOperation.ts'

/** Read again now and then while the service prepares it. */
export const useMeetingPrep = (workspaceId: Id, prepId: Id) =>
  useApiQuery(
    'fetchMeetingPrep',
    { path: { workspace_id: workspaceId, prep_id: prepId } },
    {
      refetchInterval: ({ state }) =>
        state.data?.status === 'pending' || state.data?.status === 'processing' ? POLL_INTERVAL_MS : false,
    },
  )

export function useRegenerateMeetingPrep() {
  const caches = useOperationCaches()
  return useApiMutation('regenerateMeetingPrep', {
    onSuccess(prep, { path }) {
      caches.set('fetchMeetingPrep', { path }, prep)
      // The answer holds one prep, not list entries, so the workspace's lists are marked stale
      // instead of written.
      caches.invalidate(['listMeetingPreps', 'listExternalCalendarEvents'], {
        path: { workspace_id: path.workspace_id },
      })
    },
  })
}
