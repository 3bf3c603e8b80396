import { randomUUID } from 'node:crypto'
import { createWorkspaceRow } from '../demo/workspace.ts'
import { memberOf, viewWorkspace } from '../views.ts'
import type { Handlers } from './handler.ts'
import { business, forbidden } from './refusal.ts'

export const workspaceHandlers = {
  listWorkspaces: ({ data, user }) =>
    data.workspaces
      .filter((workspace) => memberOf(data, workspace.id, user.id))
      .map((workspace) => viewWorkspace(data, workspace, user)),

  fetchWorkspace: ({ data, user, workspace }) => viewWorkspace(data, workspace, user),

  createWorkspace({ data, user, body }) {
    if (data.workspaces.some(({ url_key }) => url_key === body.url_key)) throw business('workspace_url_key_taken')
    const workspace = createWorkspaceRow({ id: randomUUID(), ...body })
    data.workspaces.push(workspace)
    data.members.push({ id: randomUUID(), workspace_id: workspace.id, user_id: user.id, is_admin: true })
    return viewWorkspace(data, workspace, user)
  },

  updateWorkspace({ data, user, workspace, body }) {
    if (!memberOf(data, workspace.id, user.id)?.is_admin) throw forbidden('update', 'workspace')
    return viewWorkspace(data, Object.assign(workspace, body), user)
  },
} satisfies Handlers
