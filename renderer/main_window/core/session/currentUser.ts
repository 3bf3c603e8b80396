import { useMutation, useQuery, useQueryClient, type QueryClient } from '@tanstack/react-query'
import type { ApiClient, CurrentSession, User } from '~/api/index.ts'
import { buildQueryKey, mutations, queries, updateCachedQueries } from '~/api/queries.ts'
import { useApiClient } from '../query/ApiProvider.tsx'
import type { MutationSettings, QuerySettings } from '../query/settings.ts'

/** The session of a workspace by its key, or without one the user's alone. */
export function useCurrentSession(query?: { workspace_key?: string }, settings?: QuerySettings<'getCurrentSession'>) {
  const client = useApiClient()
  return useQuery({ ...queries.getCurrentSession({ client, query }), ...settings })
}

/** Shows a changed user in the sessions of all workspaces. */
export function setUserInSessions(cache: QueryClient, client: ApiClient, user: User): void {
  updateCachedQueries<CurrentSession>(cache, buildQueryKey('getCurrentSession', { client }), (session) =>
    session?.user.id === user.id ? { ...session, user } : session,
  )
}

export function useUpdateCurrentUser() {
  const client = useApiClient()
  const cache = useQueryClient()
  return useMutation({
    ...mutations.updateCurrentUser({ client }),
    onSuccess: (user) => setUserInSessions(cache, client, user),
  })
}

export function useDeleteCurrentUser(settings?: MutationSettings<'deleteCurrentUser'>) {
  return useMutation({ ...mutations.deleteCurrentUser({ client: useApiClient() }), ...settings })
}

/** What deleting the user would do to each of their workspaces. */
export function useCurrentUserDeletionWorkspaces() {
  return useQuery(queries.listCurrentUserDeletionWorkspaces({ client: useApiClient() }))
}
