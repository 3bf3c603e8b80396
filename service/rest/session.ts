/*
 * Answers who is signed in and which workspace they have open, and changes the user's own profile
 * and push devices. Updates write straight into the user's row, which `viewUser` then shows.
 */
import { viewUser } from '../views/viewer.ts'
import { isMember, viewTeam, viewWorkspace } from '../views/workspaces.ts'
import type { Handlers } from './handler.ts'
import { checkText } from './refusal.ts'

export const sessionHandlers = {
  getCurrentSession(call) {
    const { data, user, query } = call
    // An unknown key and a workspace without membership both leave this undefined. No team then
    // matches, and the answer has a null workspace and no teams.
    const workspace = data.workspaces.find(
      ({ id, url_key }) => url_key === query.get('workspace_key') && isMember(call, id),
    )
    // The user's own, which their sidebar shows; the others are in `listWorkspaceTeams`.
    const teams = data.teams.filter(
      ({ workspace_id, member_ids }) => workspace_id === workspace?.id && member_ids.includes(user.id),
    )
    return {
      user: viewUser(call, user),
      workspace: workspace ? viewWorkspace(call, workspace) : null,
      teams: teams.map((team) => viewTeam(call, team)),
      capabilities: {},
    }
  },

  updateCurrentUser(call) {
    // All three checks run before anything is assigned, so a refusal changes nothing. Fields left
    // out pass.
    checkText('name', call.body.name, 2, 70)
    checkText('job_title', call.body.job_title, 0, 128)
    checkText('bio', call.body.bio, 0, 1024)
    return viewUser(call, Object.assign(call.user, call.body))
  },

  updateCurrentUserTimezone: (call) => viewUser(call, Object.assign(call.user, { timezone: call.body.timezone })),

  registerPushDevice({ data, user, body }) {
    // A token is kept once: registering it again replaces its entry, also when another user had
    // it.
    data.pushDevices = [...data.pushDevices.filter(({ token }) => token !== body.token), { user_id: user.id, ...body }]
  },
  unregisterPushDevice({ data, body }) {
    data.pushDevices = data.pushDevices.filter(({ token }) => token !== body.token)
  },
} satisfies Handlers
