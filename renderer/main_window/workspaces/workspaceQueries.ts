import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { api } from '~/api/index.ts'
import { PAGED_QUERY_DEFAULTS, pagedQueries, queries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'

/** The user's workspaces, in the service's order. */
export function useWorkspaces() {
  return useQuery(queries.listWorkspaces({ client: useApiClient() }))
}

export function useDiscoverableWorkspaces(settings?: QuerySettings<'listDiscoverableWorkspaces'>) {
  const client = useApiClient()
  return useQuery({ ...queries.listDiscoverableWorkspaces({ client }), staleTime: Infinity, ...settings })
}

export function useWorkspaceMembers(
  workspaceId: string,
  query?: { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceMembers'>,
) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId }, query }
  return useInfiniteQuery({ ...pagedQueries.listWorkspaceMembers(options), ...PAGED_QUERY_DEFAULTS, ...settings })
}

export function useWorkspaceInvites(
  workspaceId: string,
  query?: { page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceInvites'>,
) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId }, query }
  return useInfiniteQuery({ ...pagedQueries.listWorkspaceInvites(options), ...PAGED_QUERY_DEFAULTS, ...settings })
}

export function useWorkspaceJoinRequests(
  workspaceId: string,
  query?: { page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceJoinRequests'>,
) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId }, query }
  return useInfiniteQuery({ ...pagedQueries.listWorkspaceJoinRequests(options), ...PAGED_QUERY_DEFAULTS, ...settings })
}

export function useWorkspaceJoinSettings(workspaceId: string, settings?: QuerySettings<'getWorkspaceJoinSettings'>) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId } }
  return useQuery({ ...queries.getWorkspaceJoinSettings(options), ...settings })
}

export function useWorkspaceInviteSuggestions(
  workspaceId: string,
  query?: { page_size?: number },
  settings?: QuerySettings<'listWorkspaceInviteSuggestions'>,
) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId }, query }
  return useQuery({ ...queries.listWorkspaceInviteSuggestions(options), ...settings })
}

/** What it would do if the user left. */
export function useWorkspaceDeparturePreview(workspaceId: string, enabled = true) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId } }
  return useQuery({ ...queries.previewWorkspaceDeparture(options), enabled, staleTime: 0 })
}

/** What it would do if these members were removed. A read, though the service takes it as a POST. */
export function useMemberRemovalPreview(workspaceId: string, userIds: string[], enabled = true) {
  const client = useApiClient()
  return useQuery({
    queryKey: ['workspace-member-removal', client.getConfig().baseUrl, workspaceId, userIds],
    queryFn: async ({ signal }) => {
      const { data } = await api.postWorkspaceMembersDeparture({
        client,
        path: { workspace_id: workspaceId },
        body: { user_ids: userIds },
        signal,
        throwOnError: true,
      })
      return data
    },
    enabled: enabled && userIds.length > 0,
    staleTime: 0,
  })
}

export function useReceivedWorkspaceInvites() {
  return useQuery(queries.listReceivedWorkspaceInvites({ client: useApiClient() }))
}

export function useInviteByKey(secretKey: string, settings?: QuerySettings<'fetchWorkspaceInvite'>) {
  const options = { client: useApiClient(), path: { secret_key: secretKey } }
  return useQuery({ ...queries.fetchWorkspaceInvite(options), ...settings })
}
