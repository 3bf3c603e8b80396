/*
 * Sends changes of workspaces, their members, invites and join requests to the service, then
 * brings the cached reads into line. Where the request or its answer already holds the new value,
 * that is written to the caches directly; reads whose new content isn't known here are invalidated
 * instead. The callbacks take ids from the request they belong to, so a hook can serve several
 * workspaces, except the update, which is bound to one.
 */
import { api, type Workspace } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { useSendOnce } from '../core/query/useSendOnce.ts'
import { withGivenFields } from '../core/query/withGivenFields.ts'
import {
  invalidateWorkspaceMembers,
  removeWorkspaceFromCaches,
  setInviteInCaches,
  setMemberInPages,
  setWorkspaceInCaches,
} from './workspaceCaches.ts'

export function useCreateWorkspaceMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createWorkspace', {
    readNewest: async (_, options) => (await api.listWorkspaces(options)).data,
    onSuccess: (workspace) => {
      setWorkspaceInCaches(caches, workspace)
      // The new workspace is already in the caches by now; reading the list again brings it into
      // the service's order.
      caches.invalidate(['listWorkspaces'], {})
    },
  })
}

export function useUpdateWorkspaceMutation(workspace: Workspace) {
  const caches = useOperationCaches()
  return useApiMutation(
    'updateWorkspace',
    {
      // Merges only the fields of the request into the cached workspace, before any answer. The
      // early write is undone if the service refuses.
      showEarly: (early, { body }) => setWorkspaceInCaches(early, workspace, (cached) => withGivenFields(cached, body)),
      onSuccess: (updated) => setWorkspaceInCaches(caches, workspace, () => updated),
    },
    { path: { workspace_id: workspace.id } },
  )
}

export function useDeleteWorkspaceMutation() {
  const caches = useOperationCaches()
  return useApiMutation('deleteWorkspace', {
    onSuccess: (_, { path }) => removeWorkspaceFromCaches(caches, path.workspace_id),
  })
}

export function useLeaveWorkspaceMutation() {
  const caches = useOperationCaches()
  return useApiMutation('leaveWorkspace', {
    onSuccess: (_, { path }) => {
      removeWorkspaceFromCaches(caches, path.workspace_id)
      // The workspace list isn't among these, since the line above has already taken the workspace
      // out of it.
      caches.invalidate(['getCurrentSession', 'listDiscoverableWorkspaces'], {})
    },
  })
}

export function useJoinWorkspaceMutation() {
  const caches = useOperationCaches()
  return useApiMutation('joinWorkspace', {
    onSuccess: async ({ outcome }) => {
      if (outcome === 'joined') caches.invalidate(['listWorkspaces', 'getCurrentSession'], {})
      // Starts for either outcome, but only a request that is still open waits for it, which keeps
      // the mutation pending until the list is new.
      const isRead = caches.readAgain('listDiscoverableWorkspaces', {})
      // Until its card says so, the request could be sent once more.
      if (outcome !== 'joined') await isRead
    },
  })
}

export function useCancelJoinRequestMutation() {
  const caches = useOperationCaches()
  return useApiMutation('cancelWorkspaceJoinRequest', {
    onSuccess: () => caches.readAgain('listDiscoverableWorkspaces', {}),
  })
}

export function useAddWorkspaceMembersMutation() {
  const caches = useOperationCaches()
  return useApiMutation('addWorkspaceMembersHandler', {
    onSuccess: (_, { path }) => {
      invalidateWorkspaceMembers(caches, path.workspace_id)
      caches.invalidate(['listWorkspaceInvites', 'listWorkspaceInviteSuggestions'], { path })
      caches.invalidate(['getCurrentSession'], {})
    },
  })
}

export function useRemoveWorkspaceMembersMutation() {
  const caches = useOperationCaches()
  return useApiMutation('removeWorkspaceMembers', {
    onSuccess: (_, { path, body }) => {
      // Returning undefined drops the member: with user_ids ['m2'], pages m1 | m2, m3 become m1 |
      // m3 before the service is asked again.
      caches.updateItems('listWorkspaceMembers', { path }, (member) =>
        body.user_ids.includes(member.user_id) ? undefined : member,
      )
      invalidateWorkspaceMembers(caches, path.workspace_id)
      caches.invalidate(['getCurrentSession'], {})
    },
  })
}

export function useSetMemberAdminMutation() {
  const caches = useOperationCaches()
  return useApiMutation('setWorkspaceMemberAdmin', { onSuccess: (member) => setMemberInPages(caches, member) })
}

export function useRevokeWorkspaceInviteMutation() {
  const caches = useOperationCaches()
  return useApiMutation('revokeWorkspaceInvite', {
    // Also after a refusal: somebody else may have revoked it.
    onSettled: (_, _error, { path }) =>
      caches.invalidate(['listWorkspaceInvites'], { path: { workspace_id: path.workspace_id } }),
  })
}

export function useResolveJoinRequestMutation() {
  const caches = useOperationCaches()
  return useApiMutation('resolveWorkspaceJoinRequest', {
    // Also after a refusal: somebody else may have answered it.
    onSettled: (answer, _error, { path: { workspace_id } }) => {
      caches.invalidate(['listWorkspaceJoinRequests'], { path: { workspace_id } })
      // After a refusal there is no answer, so the status is undefined and the members are read
      // again too: the other person may have accepted. Only a known 'declined' leaves them as they
      // were.
      if (answer?.status !== 'declined') invalidateWorkspaceMembers(caches, workspace_id)
    },
  })
}

export function useUpdateJoinSettingsMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateWorkspaceJoinSettings', {
    onSuccess: (settings, { path }) => caches.set('getWorkspaceJoinSettings', { path }, settings),
  })
}

export function useRespondToInviteMutation() {
  const caches = useOperationCaches()
  return useApiMutation('respondToWorkspaceInvite', {
    onSuccess: (invite, { path, body }) => {
      // The key from the path is the one under which useInviteByKey reads the invite.
      setInviteInCaches(caches, path.secret_key, invite)
      caches.invalidate(['listReceivedWorkspaceInvites'], {})
      // Declining changes no membership, so the workspace lists are read again only after an
      // acceptance.
      if (body.action === 'accept') caches.invalidate(['listWorkspaces', 'listDiscoverableWorkspaces'], {})
    },
  })
}
