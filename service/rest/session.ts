import { teamsOf, viewTeam, viewWorkspace } from '../views.ts'
import type { Handlers } from './handler.ts'

export const sessionHandlers = {
  getCurrentSession({ data, user, query }) {
    const workspace = data.workspaces.find(
      (candidate) =>
        candidate.url_key === query.get('workspace_key') &&
        data.members.some((member) => member.workspace_id === candidate.id && member.user_id === user.id),
    )
    return {
      user,
      workspace: workspace ? viewWorkspace(data, workspace, user) : null,
      teams: workspace ? teamsOf(data, workspace, user).map((team) => viewTeam(data, team, user)) : [],
      capabilities: {},
    }
  },
  updateCurrentUser: ({ user, body }) => Object.assign(user, body),
  updateCurrentUserTimezone: ({ user, body }) => Object.assign(user, { timezone: body.timezone }),
} satisfies Handlers
