/*
 * Works out what the viewer may see and change in workspaces and teams. Rights come from the
 * viewer's row in `data.members`, which is searched anew at each call, so a changed membership
 * counts at once. Without such a row `isAdmin` is false.
 */
import type { Id, Team, Workspace, WorkspaceMember } from '~/api/records.ts'
import type { MemberRow, TeamRow, WorkspaceRow } from '../data.ts'
import { summarizeUser, type Viewer } from './viewer.ts'

const membershipOf = ({ data, user }: Viewer, workspaceId: Id) =>
  data.members.find((member) => member.workspace_id === workspaceId && member.user_id === user.id)

export const isMember = (viewer: Viewer, workspaceId: Id) => membershipOf(viewer, workspaceId) !== undefined
export const isAdmin = (viewer: Viewer, workspaceId: Id) => membershipOf(viewer, workspaceId)?.is_admin ?? false

/**
 * `join_settings` is taken out before the spread, which keeps it out of the result.
 */
export function viewWorkspace(viewer: Viewer, { join_settings: _, ...workspace }: WorkspaceRow): Workspace {
  const admin = isAdmin(viewer, workspace.id)
  return {
    ...workspace,
    member_count: viewer.data.members.filter((member) => member.workspace_id === workspace.id).length,
    capabilities: { can_update: admin, can_delete: admin, can_create_team: admin },
  }
}

export const viewMember = (viewer: Viewer, member: MemberRow): WorkspaceMember => ({
  ...member,
  user: summarizeUser(viewer, member.user_id)!,
})

/** A private team exists only for its members. */
export const canSeeTeam = ({ user }: Viewer, team: TeamRow) => !team.private || team.member_ids.includes(user.id)

/**
 * Members of the team get the same rights as admins of its workspace; `member_ids` serves that
 * check and is then left out.
 */
export function viewTeam(viewer: Viewer, { member_ids, ...team }: TeamRow): Team {
  const allowed = isAdmin(viewer, team.workspace_id) || member_ids.includes(viewer.user.id)
  return { ...team, capabilities: { can_update: allowed, can_delete: allowed } }
}
