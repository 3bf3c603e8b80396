/*
 * Reads workspaces and what belongs to them through the query cache. Most hooks only pair an
 * operation's name with its path and query, and hand them to useApiQuery, or to useApiPages for
 * lists that come in pages. The mutations invalidate and write by the same names and paths, so
 * both sides have to agree. Settings of the caller are spread last and win over the defaults given
 * here.
 */
import { useQuery } from '@tanstack/react-query'
import { api, type Id } from '~/api/index.ts'
import { FOLLOWED } from '../core/query/lostAccess.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useApiPages, useApiQuery } from '../core/query/useOperation.ts'

const pathOf = (workspaceId: Id) => ({ path: { workspace_id: workspaceId } })

/** The user's workspaces, in the service's order. */
export const useWorkspaces = (settings?: QuerySettings<'listWorkspaces'>) => useApiQuery('listWorkspaces', {}, settings)

/**
 * Age alone never makes this list stale. It is read again when a mutation such as joining, leaving
 * or accepting an invite asks for it.
 */
export const useDiscoverableWorkspaces = (settings?: QuerySettings<'listDiscoverableWorkspaces'>) =>
  useApiQuery('listDiscoverableWorkspaces', {}, { staleTime: Infinity, ...settings })

/**
 * The query is part of what is cached, so each search text has its own pages, and a changed member
 * must be replaced in all of them.
 */
export const useWorkspaceMembers = (
  workspaceId: Id,
  query?: { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceMembers'>,
) => useApiPages('listWorkspaceMembers', { ...pathOf(workspaceId), query }, settings)

export const useWorkspaceInvites = (
  workspaceId: Id,
  query?: { page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceInvites'>,
) => useApiPages('listWorkspaceInvites', { ...pathOf(workspaceId), query }, { ...FOLLOWED, ...settings })

export const useWorkspaceJoinRequests = (
  workspaceId: Id,
  query?: { page_size?: number },
  settings?: PagedQuerySettings<'listWorkspaceJoinRequests'>,
) => useApiPages('listWorkspaceJoinRequests', { ...pathOf(workspaceId), query }, { ...FOLLOWED, ...settings })

export const useWorkspaceJoinSettings = (workspaceId: Id, settings?: QuerySettings<'getWorkspaceJoinSettings'>) =>
  useApiQuery('getWorkspaceJoinSettings', pathOf(workspaceId), settings)

export const useWorkspaceInviteSuggestions = (
  workspaceId: Id,
  query?: { page_size?: number },
  settings?: QuerySettings<'listWorkspaceInviteSuggestions'>,
) => useApiQuery('listWorkspaceInviteSuggestions', { ...pathOf(workspaceId), query }, settings)

/** What it would do if the user left. */
export const useWorkspaceDeparturePreview = (workspaceId: Id, enabled = true) =>
  useApiQuery('previewWorkspaceDeparture', pathOf(workspaceId), { enabled, staleTime: 0 })

/** What it would do if these members were removed. A read, though the service takes it as a POST. */
export function useMemberRemovalPreview(workspaceId: Id, userIds: Id[], enabled = true) {
  const client = useApiClient()
  // Built by hand, with the service's address in the key so that two services never share an
  // answer. The order of the ids counts: ['a', 'b'] and ['b', 'a'] are separate entries. An empty
  // selection sends nothing.
  return useQuery({
    queryKey: ['workspace-member-removal', client.getConfig().baseUrl, workspaceId, userIds],
    // A refusal has to throw here, or the query would count as successful without data. The signal
    // lets an abandoned preview be cancelled.
    queryFn: async ({ signal }) => {
      const { data } = await api.postWorkspaceMembersDeparture({
        client,
        ...pathOf(workspaceId),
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

export const useReceivedWorkspaceInvites = () => useApiQuery('listReceivedWorkspaceInvites', {})

export const useInviteByKey = (secretKey: string, settings?: QuerySettings<'fetchWorkspaceInvite'>) =>
  useApiQuery('fetchWorkspaceInvite', { path: { secret_key: secretKey } }, settings)
