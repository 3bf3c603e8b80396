import { useQueryClient, type InfiniteData, type QueryClient } from '@tanstack/react-query'
import type {
  ApiClient,
  CurrentSession,
  OperationId,
  PagedResponse,
  ReceivedWorkspaceInvite,
  Workspace,
  WorkspaceMember,
} from '~/api/index.ts'
import {
  buildQueryKey,
  invalidateCachedQueries,
  mapPageItems,
  removeCachedQuery,
  setCachedQuery,
  updateCachedPages,
  updateCachedQueries,
} from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'

type Update<Item> = (item: Item) => Item

/** Keeps every screen that shows a workspace, its members or its invites in step. Nothing uncached is created. */
export function workspaceCaches(client: ApiClient, cache: QueryClient) {
  const key = (id: OperationId, path?: Record<string, string>) => buildQueryKey(id, { client, path })
  const invalidate = (id: OperationId, path?: Record<string, string>) => invalidateCachedQueries(cache, key(id, path))
  const replace = <Item extends { id: string }>(items: Item[], id: string, update: Update<Item>) =>
    items.map((item) => (item.id === id ? update(item) : item))

  return {
    setWorkspaceInCaches(workspace: Workspace, updater?: Update<Workspace>): void {
      const update = updater ?? (() => workspace)
      updateCachedQueries<Workspace>(
        cache,
        key('fetchWorkspace', { workspace_id: workspace.id }),
        updater ? (cached) => cached && updater(cached) : workspace,
      )
      updateCachedQueries<Workspace[]>(
        cache,
        key('listWorkspaces'),
        (list) => list && replace(list, workspace.id, update),
      )
      updateCachedQueries<CurrentSession>(cache, key('getCurrentSession'), (session) =>
        session?.workspace?.id === workspace.id ? { ...session, workspace: update(session.workspace) } : session,
      )
    },

    /** After the workspace is gone, or the user from it. */
    removeWorkspaceFromCaches(workspaceId: string): void {
      removeCachedQuery(cache, key('fetchWorkspace', { workspace_id: workspaceId }))
      setCachedQuery<Workspace[]>(cache, key('listWorkspaces'), (list) =>
        list?.filter((workspace) => workspace.id !== workspaceId),
      )
    },

    setMemberInPages(member: WorkspaceMember, update: Update<WorkspaceMember> = () => member): void {
      updateCachedPages<InfiniteData<PagedResponse<WorkspaceMember>>>(
        cache,
        key('listWorkspaceMembers', { workspace_id: member.workspace_id }),
        (data) => mapPageItems(data, (item) => (item.id === member.id ? update(item) : item)),
      )
    },

    setInviteInCaches(
      secretKey: string,
      invite: ReceivedWorkspaceInvite,
      updater?: Update<ReceivedWorkspaceInvite>,
    ): void {
      updateCachedQueries<ReceivedWorkspaceInvite>(
        cache,
        key('fetchWorkspaceInvite', { secret_key: secretKey }),
        updater ? (cached) => cached && updater(cached) : invite,
      )
    },

    invalidateWorkspace(workspaceId: string): void {
      invalidate('fetchWorkspace', { workspace_id: workspaceId })
      invalidate('listWorkspaces')
      invalidate('getCurrentSession')
    },
    invalidateWorkspaces: () => invalidate('listWorkspaces'),
    invalidateSession: () => invalidate('getCurrentSession'),
    invalidateDiscoverableWorkspaces: () => invalidate('listDiscoverableWorkspaces'),
    invalidateReceivedInvites: () => invalidate('listReceivedWorkspaceInvites'),
    invalidateWorkspaceMembers: (workspaceId: string) =>
      invalidate('listWorkspaceMembers', { workspace_id: workspaceId }),
    invalidateWorkspaceInvites: (workspaceId: string) =>
      invalidate('listWorkspaceInvites', { workspace_id: workspaceId }),
    invalidateJoinRequests: (workspaceId: string) =>
      invalidate('listWorkspaceJoinRequests', { workspace_id: workspaceId }),
  }
}

export const useWorkspaceCaches = () => workspaceCaches(useApiClient(), useQueryClient())
