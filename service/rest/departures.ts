/*
 * Takes users out of workspaces, whether they leave, are removed, delete their account or the
 * whole workspace goes. preview works out the outcome and counts the items, check turns that into
 * refusals, and depart runs check before it changes anything, so what is shown beforehand and what
 * is done follow the same rules. Shared items are changed in place, while lists in data are
 * replaced by filtered ones. Nothing is rolled back, so refusals have to come first.
 */
import type { Id, WorkspaceDeparturePreview } from '~/api/records.ts'
import type { EntityRow, ServiceData, WorkspaceRow } from '../data.ts'
import { parentOf } from '../views/access.ts'
import { referToWorkspace, type Viewer } from '../views/viewer.ts'
import { isAdmin } from '../views/workspaces.ts'
import type { Handlers } from './handler.ts'
import { unlinkAll } from './links.ts'
import { inWorkspace } from './lists.ts'
import { business, checkRecentPassword, forbidden } from './refusal.ts'

/**
 * The lists whose rows have an owner. A list missing here would be left out of the counts, and its
 * rows would be neither handed over nor removed.
 */
const ENTITY_LISTS = ['recordings', 'files', 'contacts', 'companies'] as const

/** Others can reach it, or something that it is nested in. */
function isShared(data: ServiceData, row: EntityRow): boolean {
  // An item without permissions takes its answer from its parent: shared if the parent has another
  // owner or is itself shared. The walk goes up until an item has no parent, so nesting must not
  // run in a circle.
  const parent = parentOf(data, row)
  return (
    row.permissions.length > 0 ||
    row.location.type === 'workspace' ||
    (parent !== undefined && (parent.owner_id !== row.owner_id || isShared(data, parent)))
  )
}

function itemsOf(data: ServiceData, workspace: WorkspaceRow, userIds: Id[]): EntityRow[] {
  return ENTITY_LISTS.flatMap((list): EntityRow[] => inWorkspace<EntityRow>(data[list], workspace)).filter(
    ({ owner_id }) => userIds.includes(owner_id),
  )
}

/** Counted from what is there, as the departure itself will find it. */
function preview(viewer: Viewer, workspace: WorkspaceRow, userIds: Id[]): WorkspaceDeparturePreview {
  const { data } = viewer
  // All of userIds are taken as gone at once, so removing the last two admins together is judged
  // as one departure and not as two harmless ones.
  const staying = inWorkspace(data.members, workspace).filter(({ user_id }) => !userIds.includes(user_id))
  const items = itemsOf(data, workspace, userIds)
  const shared = items.filter((item) => isShared(data, item)).length
  // The outcome depends on who stays. Of three members with one admin, the admin leaving gives
  // admin_transfer_required, another member leaving gives leave_workspace, and all three leaving
  // gives delete_workspace.
  return {
    workspace: referToWorkspace(viewer, workspace.id),
    outcome: !staying.length
      ? 'delete_workspace'
      : staying.some(({ is_admin }) => is_admin)
        ? 'leave_workspace'
        : 'admin_transfer_required',
    resources: { shared_resource_count: shared, private_resource_count: items.length - shared },
  }
}

function removeWorkspace(data: ServiceData, workspaceId: Id): void {
  data.workspaces = data.workspaces.filter(({ id }) => id !== workspaceId)
  data.members = data.members.filter(({ workspace_id }) => workspace_id !== workspaceId)
  data.invites = data.invites.filter(({ workspace_id }) => workspace_id !== workspaceId)
  data.joinRequests = data.joinRequests.filter(({ workspace_id }) => workspace_id !== workspaceId)
}

/** Refuses a departure that leaves a workspace without an admin, or shared items without an owner. */
function check(viewer: Viewer, workspace: WorkspaceRow, userIds: Id[], successorId: Id | undefined) {
  const { outcome, resources } = preview(viewer, workspace, userIds)
  if (outcome === 'admin_transfer_required') throw business('last_workspace_admin_required')
  // When the workspace goes with its last member, nobody is left who could take over, so no
  // successor is asked for.
  if (outcome === 'leave_workspace' && resources.shared_resource_count > 0) {
    if (successorId === undefined) throw business('workspace_successor_required')
    const stays = inWorkspace(viewer.data.members, workspace).some(({ user_id }) => user_id === successorId)
    // Those leaving are still members at this point, so being a member isn't enough: the successor
    // must not be among them.
    if (!stays || userIds.includes(successorId)) throw business('workspace_successor_invalid')
  }
  return outcome
}

/** Shared items get the successor as their owner; private ones go with their owner. */
function depart(viewer: Viewer, workspace: WorkspaceRow, userIds: Id[], successorId: Id | undefined): void {
  const { data } = viewer
  // Throws before the first change, so a refused departure leaves all data as it was.
  const outcome = check(viewer, workspace, userIds, successorId)
  if (outcome === 'delete_workspace') return removeWorkspace(data, workspace.id)
  const items = itemsOf(data, workspace, userIds)
  // Settled once, before any owner changes. An item can be shared only because its parent belongs
  // to someone else; handed to that same person, it would look private if asked again and be
  // removed with the rest.
  const shared = new Set(items.filter((item) => isShared(data, item)))
  // The successor is certain here: check has thrown if there are shared items and none was named,
  // and without shared items the loop doesn't run.
  for (const item of shared) item.owner_id = successorId!
  const lost = items.filter((item) => !shared.has(item))
  for (const item of lost) unlinkAll(viewer, item)
  const gone = new Set(lost.map(({ id }) => id))
  const remains = ({ id }: EntityRow) => !gone.has(id)
  Object.assign(
    data,
    Object.fromEntries(ENTITY_LISTS.map((list) => [list, (data[list] as EntityRow[]).filter(remains)])),
  )
  // Both conditions are needed, as the same users can be members of other workspaces, where they
  // stay.
  data.members = data.members.filter(
    ({ workspace_id, user_id }) => workspace_id !== workspace.id || !userIds.includes(user_id),
  )
  for (const team of inWorkspace(data.teams, workspace)) {
    team.member_ids = team.member_ids.filter((id) => !userIds.includes(id))
  }
}

export const departureHandlers = {
  previewWorkspaceDeparture: (call) => preview(call, call.workspace, [call.user.id]),

  leaveWorkspace(call) {
    checkRecentPassword(call)
    depart(call, call.workspace, [call.user.id], call.body.successor_user_id)
  },

  postWorkspaceMembersDeparture(call) {
    if (!isAdmin(call, call.workspace.id)) throw forbidden('delete', 'workspace_member')
    return preview(call, call.workspace, call.body.user_ids)
  },

  removeWorkspaceMembers(call) {
    const { workspace, user, body } = call
    if (!isAdmin(call, workspace.id)) throw forbidden('delete', 'workspace_member')
    // Admins have to leave through leaveWorkspace, which asks for a recent password; this handler
    // doesn't.
    if (body.user_ids.includes(user.id)) throw business('cannot_remove_self_from_workspace')
    depart(call, workspace, body.user_ids, body.successor_user_id)
  },

  deleteWorkspace(call) {
    if (!isAdmin(call, call.workspace.id)) throw forbidden('delete', 'workspace')
    checkRecentPassword(call)
    removeWorkspace(call.data, call.workspace.id)
  },

  listCurrentUserDeletionWorkspaces: (call) =>
    workspacesOf(call).map((workspace) => preview(call, workspace, [call.user.id])),

  deleteCurrentUser(call) {
    const { data, user, body } = call
    checkRecentPassword(call)
    // Taken once up front, because workspacesOf goes by the member rows and depart removes them.
    const workspaces = workspacesOf(call)
    // All or nothing: nobody is left half deleted.
    for (const step of [check, depart]) {
      // The first round only checks, the second departs. If the second of two workspaces lacks a
      // successor, the throw comes while the first is still untouched.
      for (const workspace of workspaces) step(call, workspace, [user.id], body.successors[workspace.id])
    }
    // What they wrote in documents and comments still names them.
    Object.assign(user, { email: '', avatar_url: null, job_title: null, bio: null })
    // Covers requests to join any workspace, including those that the user never became a member
    // of.
    data.joinRequests = data.joinRequests.filter(({ user_id }) => user_id !== user.id)
    data.sign_in_page = data.sign_in_page.filter((id) => id !== user.id)
    call.endSignInsOf(user.id)
  },
} satisfies Handlers

/**
 * The workspaces that the user is a member of. Being defined below the handlers does no harm, as
 * they call it only once the module has loaded.
 */
const workspacesOf = ({ data, user }: Viewer) =>
  data.workspaces.filter(({ id }) =>
    data.members.some(({ workspace_id, user_id }) => workspace_id === id && user_id === user.id),
  )
