import type { InviteRow } from '../data.ts'
import { createWorkspaceRow } from '../rows.ts'
import { byId, pick, referToWorkspace, summarizeUser, type Viewer } from '../views/viewer.ts'
import { isAdmin, isMember, viewWorkspace } from '../views/workspaces.ts'
import type { Handlers } from './handler.ts'
import { business, checkText, find, forbidden } from './refusal.ts'

const domainOf = (email: string) => email.slice(email.indexOf('@') + 1)

const viewReceivedInvite = (viewer: Viewer, invite: InviteRow) => ({
  ...pick(invite, 'id', 'secret_key', 'expires_at'),
  workspace: referToWorkspace(viewer, invite.workspace_id),
})

function join({ data, user }: Viewer, workspaceId: string) {
  data.members.push({ id: crypto.randomUUID(), workspace_id: workspaceId, user_id: user.id, is_admin: false })
}

export const workspaceHandlers = {
  listWorkspaces: (call) =>
    call.data.workspaces.filter(({ id }) => isMember(call, id)).map((workspace) => viewWorkspace(call, workspace)),

  fetchWorkspace: (call) => viewWorkspace(call, call.workspace),

  createWorkspace(call) {
    const { data, user, body } = call
    checkText('name', body.name, 1, 50)
    checkText('url_key', body.url_key, 4, 20)
    if (data.workspaces.some(({ url_key }) => url_key === body.url_key)) throw business('workspace_url_key_taken')
    const workspace = createWorkspaceRow({ id: crypto.randomUUID(), ...body })
    data.workspaces.push(workspace)
    data.members.push({ id: crypto.randomUUID(), workspace_id: workspace.id, user_id: user.id, is_admin: true })
    return viewWorkspace(call, workspace)
  },

  updateWorkspace(call) {
    if (!isAdmin(call, call.workspace.id)) throw forbidden('update', 'workspace')
    checkText('name', call.body.name, 1, 50)
    return viewWorkspace(call, Object.assign(call.workspace, call.body))
  },

  listDiscoverableWorkspaces(call) {
    const { data, user } = call
    return data.workspaces
      .filter(
        ({ id, join_settings: { policy, domains } }) =>
          policy !== 'invite_only' && domains.includes(domainOf(user.email)) && !isMember(call, id),
      )
      .map((workspace) => {
        const requested = data.joinRequests.some(
          ({ workspace_id, user_id }) => workspace_id === workspace.id && user_id === user.id,
        )
        return {
          workspace: referToWorkspace(call, workspace.id),
          member_count: viewWorkspace(call, workspace).member_count,
          availability: {
            action: requested ? 'requested' : workspace.join_settings.policy === 'open' ? 'join' : 'request',
          },
        }
      })
  },

  joinWorkspace(call) {
    const { data, user, workspace } = call
    const { policy, domains } = workspace.join_settings
    if (policy === 'invite_only' || !domains.includes(domainOf(user.email))) {
      throw business('workspace_join_unavailable')
    }
    const reference = referToWorkspace(call, workspace.id)
    if (policy === 'open') {
      if (!isMember(call, workspace.id)) join(call, workspace.id)
      return { outcome: 'joined', workspace: reference }
    }
    data.joinRequests.push({
      id: crypto.randomUUID(),
      workspace_id: workspace.id,
      user_id: user.id,
      created_at: new Date().toISOString(),
    })
    return { outcome: 'requested', workspace: reference }
  },

  cancelWorkspaceJoinRequest({ data, user, workspace }) {
    data.joinRequests = data.joinRequests.filter(
      ({ workspace_id, user_id }) => workspace_id !== workspace.id || user_id !== user.id,
    )
  },

  listReceivedWorkspaceInvites: (call) => ({
    items: call.data.invites
      .filter(({ email }) => email === call.user.email)
      .map((invite) => viewReceivedInvite(call, invite)),
  }),

  fetchWorkspaceInvite: (call) =>
    viewReceivedInvite(call, find(call.data.invites, 'secret_key', call.path.secret_key, 'workspace_invite')),

  respondToWorkspaceInvite(call) {
    const { data, user, path, body } = call
    const invite = find(data.invites, 'secret_key', path.secret_key, 'workspace_invite')
    if (invite.email !== user.email) throw business('invite_email_mismatch')
    data.invites = data.invites.filter((other) => other !== invite)
    if (body.action === 'accept' && !isMember(call, invite.workspace_id)) join(call, invite.workspace_id)
    return viewReceivedInvite(call, invite)
  },

  listWorkspaceInvites: ({ data, workspace }) =>
    data.invites
      .filter(({ workspace_id }) => workspace_id === workspace.id)
      .map((invite) => ({
        ...pick(invite, 'id', 'workspace_id', 'email', 'expires_at'),
        invited_by: pick(byId(data.users, invite.invited_by_id)!, 'name', 'email'),
      })),

  listWorkspaceInviteSuggestions: () => ({ items: [], total: 0 }),

  listWorkspaceJoinRequests: (call) =>
    call.data.joinRequests
      .filter(({ workspace_id }) => workspace_id === call.workspace.id)
      .map(({ user_id, ...request }) => {
        const requested_by = summarizeUser(call, user_id)!
        return { request: { ...request, email: requested_by.email }, requested_by }
      }),

  getWorkspaceJoinSettings: ({ workspace }) => workspace.join_settings,
} satisfies Handlers
