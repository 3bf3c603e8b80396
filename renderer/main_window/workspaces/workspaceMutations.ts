import { useMutation, useQueryClient } from '@tanstack/react-query'
import type { Workspace, WorkspaceUpdate } from '~/api/index.ts'
import { buildQueryKey, mutations, setCachedQuery } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { useWorkspaceCaches } from './workspaceCaches.ts'

/** Every one of these takes its path with the variables. */
const workspaceOf = ({ path }: { path?: { workspace_id: string } }): string => path!.workspace_id

export function useCreateWorkspaceMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.createWorkspace({ client: useApiClient() }),
    onSuccess: (workspace) => {
      caches.setWorkspaceInCaches(workspace)
      caches.invalidateWorkspaces()
    },
  })
}

/** An emptied text field isn't shown before the service has accepted it; 0, false and an empty list are values. */
const givenFields = (body: WorkspaceUpdate = {}): WorkspaceUpdate =>
  Object.fromEntries(Object.entries(body).filter(([, value]) => value !== undefined && value !== null && value !== ''))

/** Shows the change at once; a refused one is undone by reading the workspace again. */
export function useUpdateWorkspaceMutation(workspace: Workspace) {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.updateWorkspace({ client: useApiClient(), path: { workspace_id: workspace.id } }),
    onMutate: ({ body }) => caches.setWorkspaceInCaches(workspace, (cached) => ({ ...cached, ...givenFields(body) })),
    onSuccess: (updated) => caches.setWorkspaceInCaches(workspace, () => updated),
    onError: () => caches.invalidateWorkspace(workspace.id),
  })
}

export function useDeleteWorkspaceMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.deleteWorkspace({ client: useApiClient() }),
    onSuccess: (_, variables) => caches.removeWorkspaceFromCaches(workspaceOf(variables)),
  })
}

export function useLeaveWorkspaceMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.leaveWorkspace({ client: useApiClient() }),
    onSuccess: (_, variables) => {
      caches.removeWorkspaceFromCaches(workspaceOf(variables))
      caches.invalidateSession()
      caches.invalidateDiscoverableWorkspaces()
    },
  })
}

export function useJoinWorkspaceMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.joinWorkspace({ client: useApiClient() }),
    onSuccess: ({ outcome }) => {
      caches.invalidateDiscoverableWorkspaces()
      if (outcome !== 'joined') return
      caches.invalidateWorkspaces()
      caches.invalidateSession()
    },
  })
}

export function useCancelJoinRequestMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.cancelWorkspaceJoinRequest({ client: useApiClient() }),
    onSuccess: caches.invalidateDiscoverableWorkspaces,
  })
}

export function useAddWorkspaceMembersMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.addWorkspaceMembersHandler({ client: useApiClient() }),
    onSuccess: (_, variables) => {
      caches.invalidateWorkspaceMembers(workspaceOf(variables))
      caches.invalidateWorkspaceInvites(workspaceOf(variables))
      caches.invalidateSession()
    },
  })
}

export function useRemoveWorkspaceMembersMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.removeWorkspaceMembers({ client: useApiClient() }),
    onSuccess: (_, variables) => {
      caches.invalidateWorkspaceMembers(workspaceOf(variables))
      caches.invalidateSession()
    },
  })
}

export function useSetMemberAdminMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.setWorkspaceMemberAdmin({ client: useApiClient() }),
    onSuccess: (member) => caches.setMemberInPages(member),
  })
}

export function useRevokeWorkspaceInviteMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.revokeWorkspaceInvite({ client: useApiClient() }),
    onSuccess: (_, variables) => caches.invalidateWorkspaceInvites(workspaceOf(variables)),
  })
}

export function useResolveJoinRequestMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.resolveWorkspaceJoinRequest({ client: useApiClient() }),
    onSuccess: ({ workspace_id, status }) => {
      caches.invalidateJoinRequests(workspace_id)
      if (status === 'approved') caches.invalidateWorkspaceMembers(workspace_id)
    },
  })
}

export function useUpdateJoinSettingsMutation() {
  const client = useApiClient()
  const cache = useQueryClient()
  return useMutation({
    ...mutations.updateWorkspaceJoinSettings({ client }),
    onSuccess: (settings, { path }) =>
      setCachedQuery(cache, buildQueryKey('getWorkspaceJoinSettings', { client, path }), settings),
  })
}

export function useRespondToInviteMutation() {
  const caches = useWorkspaceCaches()
  return useMutation({
    ...mutations.respondToWorkspaceInvite({ client: useApiClient() }),
    onSuccess: (invite, { path, body }) => {
      caches.setInviteInCaches(path!.secret_key, invite)
      caches.invalidateReceivedInvites()
      if (body?.action !== 'accept') return
      caches.invalidateWorkspaces()
      caches.invalidateDiscoverableWorkspaces()
    },
  })
}
