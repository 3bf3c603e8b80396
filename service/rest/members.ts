/*
 * Lists a workspace's members and teams and lets those with the right change them. Lists are
 * narrowed to the workspace before anything is searched or compared, so names, keys and admin
 * counts in other workspaces play no part. Changes run their permission and rule checks first and
 * then write straight to the stored rows, which the view functions turn into the answer. Teams own
 * their tasks and task statuses, so creating or deleting a team touches those lists too.
 */
import type { TeamInput } from '~/api/records.ts'
import type { TeamRow } from '../data.ts'
import { canSeeTeam, isAdmin, viewMember, viewTeam } from '../views/workspaces.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace, matches } from './lists.ts'
import { findRecord } from './records.ts'
import { business, checkRecentPassword, checkText, find, forbidden } from './refusal.ts'

/** `others` are the workspace's other teams. */
function checkTeam(others: TeamRow[], { name, key }: Partial<TeamInput>): void {
  checkText('name', name, 1, 50)
  checkText('key', key, 1, 4)
  // One equal field is enough for a clash. In an update that leaves out the name or key, the
  // undefined value equals no team's, so only what was sent can clash.
  if (others.some((team) => team.name === name || team.key === key)) throw business('team_name_or_key_taken')
}

export const memberHandlers = {
  listWorkspaceMembers: (call) =>
    inWorkspace(call.data.members, call.workspace)
      .map((member) => viewMember(call, member))
      .filter(({ user }) => matches(call.query.get('q'), user.name, user.email)),

  setWorkspaceMemberAdmin(call) {
    const { data, workspace, path, body } = call
    if (!isAdmin(call, workspace.id)) throw forbidden('update', 'workspace_member')
    checkRecentPassword(call)
    const members = inWorkspace(data.members, workspace)
    const member = find(members, 'user_id', path.user_id, 'workspace_member')
    // The member is left out of the count, so this asks who would still be admin afterwards. With
    // admins A and B, demoting A leaves B and passes; with A alone the list is empty and the
    // demotion is refused.
    const others = members.filter(({ is_admin, user_id }) => is_admin && user_id !== member.user_id)
    if (!body.is_admin && !others.length) throw business('last_workspace_admin_required')
    return viewMember(call, Object.assign(member, body))
  },

  listWorkspaceTeams: (call) =>
    inWorkspace(call.data.teams, call.workspace)
      .filter((team) => canSeeTeam(call, team) && matches(call.query.get('q'), team.name, team.key))
      .map((team) => viewTeam(call, team)),

  getTeam: (call) => viewTeam(call, findRecord(call, 'team_id', call.data.teams, 'team')),

  createTeam(call) {
    const { data, workspace, user, body } = call
    if (!isAdmin(call, workspace.id)) throw forbidden('create', 'team')
    checkTeam(inWorkspace(data.teams, workspace), body)
    const team = {
      ...body,
      id: crypto.randomUUID(),
      workspace_id: workspace.id,
      created_at: new Date().toISOString(),
      member_ids: [user.id],
    }
    data.teams.push(team)
    // A new team starts with copies of the statuses of one existing team, namely the one that owns
    // the first status found in the workspace. If that team has 3 statuses and another has 4, the
    // new team gets 3, with ids of their own. If the workspace has no statuses, none are added.
    const pattern = inWorkspace(data.taskStatuses, workspace)
    data.taskStatuses.push(
      ...pattern
        .filter(({ team_id }) => team_id === pattern[0]?.team_id)
        .map((status) => ({ ...status, id: crypto.randomUUID(), team_id: team.id })),
    )
    return viewTeam(call, team)
  },

  updateTeam(call) {
    const team = findRecord(call, 'team_id', call.data.teams, 'team')
    if (!viewTeam(call, team).capabilities.can_update) throw forbidden('update', 'team')
    // The team itself is left out, or keeping its own name or key would count as a clash.
    checkTeam(
      inWorkspace(call.data.teams, call.workspace).filter((other) => other !== team),
      call.body,
    )
    return viewTeam(call, Object.assign(team, call.body))
  },

  /** Its tasks and their statuses go with it. */
  deleteTeam(call) {
    const { data, workspace } = call
    const team = findRecord(call, 'team_id', data.teams, 'team')
    if (!viewTeam(call, team).capabilities.can_delete) throw forbidden('delete', 'team')
    // The count includes the team to be deleted, so fewer than two means that it is the last.
    if (inWorkspace(data.teams, workspace).length < 2) throw business('last_workspace_team_required')
    data.teams = data.teams.filter((other) => other !== team)
    data.tasks = data.tasks.filter(({ team_id }) => team_id !== team.id)
    data.taskStatuses = data.taskStatuses.filter(({ team_id }) => team_id !== team.id)
    // Projects outlive the team and only lose its id.
    for (const project of data.projects) project.team_ids = project.team_ids.filter((id) => id !== team.id)
  },
} satisfies Handlers
