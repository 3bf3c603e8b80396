/*
 * Changes the cached copies of workspaces, members and invites after something has happened to
 * them. Known results are written straight into the entries, and invalidation is there for lists
 * whose contents can't be told from one item.
 */
import type { Id, ReceivedWorkspaceInvite, Workspace, WorkspaceMember } from '~/api/index.ts'
import type { CacheUpdates, OperationCaches } from '~/api/caches.ts'

/** Keeps every screen that shows a workspace, its members or its invites in step. Nothing uncached is created. */

type Change<Item> = (cached: Item) => Item

/**
 * The change may run on several copies, which needn't be equal, so it should return a new object
 * and not alter the one it gets. By default each copy is replaced by the given workspace.
 */
export function setWorkspaceInCaches(
  caches: CacheUpdates,
  workspace: Workspace,
  change: Change<Workspace> = () => workspace,
): void {
  const changed = (cached: Workspace) => (cached.id === workspace.id ? change(cached) : cached)
  // This entry is addressed by the id and needs no check; the list and the session have to compare
  // ids first.
  caches.update('fetchWorkspace', { path: { workspace_id: workspace.id } }, change)
  caches.update('listWorkspaces', {}, (list) => list.map(changed))
  caches.update('getCurrentSession', {}, (session) =>
    session.workspace?.id === workspace.id ? { ...session, workspace: change(session.workspace) } : undefined,
  )
}

/** After the workspace is gone, or the user from it. */
export function removeWorkspaceFromCaches(caches: OperationCaches, workspace_id: Id): void {
  caches.remove('fetchWorkspace', { path: { workspace_id } })
  caches.update('listWorkspaces', {}, (list) => list.filter(({ id }) => id !== workspace_id))
}

/**
 * Replaces a member in place and can't add or drop one; that takes invalidateWorkspaceMembers.
 */
export const setMemberInPages = (caches: OperationCaches, member: WorkspaceMember): void =>
  caches.updateItems('listWorkspaceMembers', { path: { workspace_id: member.workspace_id } }, (cached) =>
    cached.id === member.id ? member : cached,
  )

/**
 * The entry is found by the key used to fetch the invite, not by an id.
 */
export const setInviteInCaches = (caches: OperationCaches, secret_key: string, invite: ReceivedWorkspaceInvite): void =>
  caches.update('fetchWorkspaceInvite', { path: { secret_key } }, () => invite)

export const invalidateWorkspaceMembers = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listWorkspaceMembers'], { path: { workspace_id } })
