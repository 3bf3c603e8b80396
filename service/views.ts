/*
 * Shapes workspace and team rows for one user by adding what that user may do. The rights come
 * from the membership list on each call, so a changed membership counts at once.
 */
import type { Team, User, Workspace } from '~/api/records.ts'
import type { ServiceData, TeamRow, WorkspaceRow } from './data.ts'

/** The stored records as one user gets them. */

export const memberOf = (data: ServiceData, workspaceId: string, userId: string) =>
  data.members.find((member) => member.workspace_id === workspaceId && member.user_id === userId)

/**
 * Someone who isn't a member of the workspace counts as no admin.
 */
const isAdmin = (data: ServiceData, workspaceId: string, user: User) =>
  memberOf(data, workspaceId, user.id)?.is_admin ?? false

export function viewWorkspace(data: ServiceData, workspace: WorkspaceRow, user: User): Workspace {
  const admin = isAdmin(data, workspace.id, user)
  return {
    ...workspace,
    member_count: data.members.filter((member) => member.workspace_id === workspace.id).length,
    capabilities: { can_update: admin, can_delete: admin, can_create_team: admin },
  }
}

/** A private team exists only for its members. */
export const teamsOf = (data: ServiceData, workspace: WorkspaceRow, user: User) =>
  data.teams.filter(
    (team) => team.workspace_id === workspace.id && (!team.private || team.member_ids.includes(user.id)),
  )

/**
 * `member_ids` is split off so that it stays out of the result. Admins may change any team passed
 * in here, though `teamsOf` doesn't list a private team for an admin outside it.
 */
export function viewTeam(data: ServiceData, { member_ids, ...team }: TeamRow, user: User): Team {
  const allowed = isAdmin(data, team.workspace_id, user) || member_ids.includes(user.id)
  return { ...team, capabilities: { can_update: allowed, can_delete: allowed } }
}
