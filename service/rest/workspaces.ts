/*
 * Handles workspaces and the ways into them: creating one, accepting an invite, joining by email
 * domain, or having a request approved. The last three end in join, which adds the member and
 * clears the invites and requests that this makes pointless. Invites and requests live as rows in
 * the shared data and are removed once answered. Managing them, apart from sending invites and
 * reading suggestions, begins with a check that the caller is an admin.
 */
import type { InviteRow } from '../data.ts'
import { newProjectStatuses, newTaskStatuses } from '../newStatuses.ts'
import { createWorkspaceRow } from '../rows.ts'
import { byId, pick, referToWorkspace, summarizeUser, type Viewer } from '../views/viewer.ts'
import { isAdmin, isMember, viewWorkspace } from '../views/workspaces.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace } from './lists.ts'
import { business, checkText, find, forbidden } from './refusal.ts'

/**
 * Seven days in milliseconds, 604,800,000.
 */
const INVITE_LIFETIME = 7 * 24 * 3600_000
/**
 * Anyone can have an address here, so sharing such a domain says nothing about belonging to a
 * company. They are refused as join domains.
 */
const PUBLIC_DOMAINS = ['gmail.com', 'outlook.com', 'yahoo.com']

/**
 * Expired invites aren't deleted when their time is up, so whoever reads the rows has to filter
 * with this. At the exact moment of expiry an invite no longer counts.
 */
const isPending = ({ expires_at }: InviteRow) => Date.parse(expires_at) > Date.now()

function checkManages(call: Viewer & { workspace: { id: string } }): void {
  if (!isAdmin(call, call.workspace.id)) throw forbidden('update', 'workspace')
}

const domainOf = (email: string) => email.slice(email.indexOf('@') + 1)

const viewReceivedInvite = (viewer: Viewer, invite: InviteRow) => ({
  ...pick(invite, 'id', 'secret_key', 'expires_at'),
  workspace: referToWorkspace(viewer, invite.workspace_id),
})

/** Whatever else would have brought the user into the workspace has served its purpose. */
function join(viewer: Viewer, workspaceId: string): void {
  const { data, user } = viewer
  // True for rows of other workspaces, which both filters below must leave alone.
  const isLeft = ({ workspace_id }: { workspace_id: string }) => workspace_id !== workspaceId
  data.joinRequests = data.joinRequests.filter((request) => isLeft(request) || request.user_id !== user.id)
  data.invites = data.invites.filter((invite) => isLeft(invite) || invite.email !== user.email)
  // Comes after the clean-up, so a member who accepts a leftover invite gets rid of it without
  // being added twice.
  if (isMember(viewer, workspaceId)) return
  // The new member also goes into the first team that isn't private, if there is one.
  data.members.push({ id: crypto.randomUUID(), workspace_id: workspaceId, user_id: user.id, is_admin: false })
  // Without a team they could change no task, not even their own.
  data.teams.find((team) => team.workspace_id === workspaceId && !team.private)?.member_ids.push(user.id)
}

export const workspaceHandlers = {
  listWorkspaces: (call) =>
    call.data.workspaces.filter(({ id }) => isMember(call, id)).map((workspace) => viewWorkspace(call, workspace)),

  fetchWorkspace: (call) => viewWorkspace(call, call.workspace),

  createWorkspace(call) {
    const { data, user, body } = call
    checkText('name', body.name, 1, 50)
    checkText('url_key', body.url_key, 4, 20)
    // Checked before the first write, so a refusal leaves no half-made workspace behind.
    if (data.workspaces.some(({ url_key }) => url_key === body.url_key)) throw business('workspace_url_key_taken')
    const workspace = createWorkspaceRow({ id: crypto.randomUUID(), ...body })
    data.workspaces.push(workspace)
    // The creator has to be an admin, or nobody could invite or approve others.
    data.members.push({ id: crypto.randomUUID(), workspace_id: workspace.id, user_id: user.id, is_admin: true })
    const team = {
      id: crypto.randomUUID(),
      workspace_id: workspace.id,
      name: 'General',
      key: 'GEN',
      accessory: null,
      private: false,
      created_at: new Date().toISOString(),
      member_ids: [user.id],
    }
    data.teams.push(team)
    // Task statuses belong to a team and project statuses to the workspace, so the team's id must
    // be known by now.
    data.taskStatuses.push(...newTaskStatuses(workspace.id, team.id))
    data.projectStatuses.push(...newProjectStatuses(workspace.id))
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
        // An open request takes precedence over the policy: the user sees 'requested' even if the
        // workspace has since become open and would otherwise offer 'join'.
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
    // The same conditions as in listDiscoverableWorkspaces, checked again because this call can be
    // made without the list.
    if (policy === 'invite_only' || !domains.includes(domainOf(user.email))) {
      throw business('workspace_join_unavailable')
    }
    const reference = referToWorkspace(call, workspace.id)
    if (policy === 'open') {
      join(call, workspace.id)
      return { outcome: 'joined', workspace: reference }
    }
    // Asking again gives the same answer without a second row, so a repeated call does no harm.
    if (data.joinRequests.some((request) => request.workspace_id === workspace.id && request.user_id === user.id)) {
      return { outcome: 'requested', workspace: reference }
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
    // Removes only the user's own request to this workspace. If there is none, nothing happens and
    // nothing is thrown.
    data.joinRequests = data.joinRequests.filter(
      ({ workspace_id, user_id }) => workspace_id !== workspace.id || user_id !== user.id,
    )
  },

  listReceivedWorkspaceInvites: (call) => ({
    items: call.data.invites
      .filter((invite) => invite.email === call.user.email && isPending(invite))
      .map((invite) => viewReceivedInvite(call, invite)),
  }),

  fetchWorkspaceInvite: (call) =>
    viewReceivedInvite(
      call,
      find(call.data.invites.filter(isPending), 'secret_key', call.path.secret_key, 'workspace_invite'),
    ),

  respondToWorkspaceInvite(call) {
    const { data, user, path, body } = call
    // An expired invite is treated like an unknown key.
    const invite = find(data.invites.filter(isPending), 'secret_key', path.secret_key, 'workspace_invite')
    // Checked before the removal, so an attempt with another account leaves the invite open for
    // the person it was sent to.
    if (invite.email !== user.email) throw business('invite_email_mismatch')
    // Both answers use the invite up. The row held in the variable can still be shown at the end.
    data.invites = data.invites.filter((other) => other !== invite)
    if (body.action === 'accept') join(call, invite.workspace_id)
    return viewReceivedInvite(call, invite)
  },

  addWorkspaceMembersHandler(call) {
    const { data, user, workspace, body } = call
    // Members are stored by user id but invited by address, so the ids are turned into addresses
    // to compare.
    const members = new Set(inWorkspace(data.members, workspace).map(({ user_id }) => byId(data.users, user_id)?.email))
    const emails = body.inviting_user_emails.map((email) => email.toLowerCase())
    // One address that is already a member refuses the whole list, before any invite has been
    // made.
    if (emails.some((email) => members.has(email))) throw business('email_already_workspace_member')
    for (const email of emails) {
      // A new invite replaces the earlier one to the same address, with a fresh key and another
      // seven days. An address that appears twice in the list therefore ends up with one invite as
      // well.
      data.invites = data.invites.filter((invite) => invite.workspace_id !== workspace.id || invite.email !== email)
      // Put in front, so the newest invites are listed first.
      data.invites.unshift({
        id: crypto.randomUUID(),
        workspace_id: workspace.id,
        secret_key: crypto.randomUUID(),
        email,
        invited_by_id: user.id,
        expires_at: new Date(Date.now() + INVITE_LIFETIME).toISOString(),
      })
    }
  },

  listWorkspaceInvites(call) {
    checkManages(call)
    return inWorkspace(call.data.invites, call.workspace)
      .filter(isPending)
      .map((invite) => ({
        ...pick(invite, 'id', 'workspace_id', 'email', 'expires_at'),
        invited_by: pick(byId(call.data.users, invite.invited_by_id)!, 'name', 'email'),
      }))
  },

  revokeWorkspaceInvite(call) {
    checkManages(call)
    const { data, workspace, path } = call
    // Searched only among this workspace's invites, so an admin can't revoke those of another one.
    // Expired ones can be revoked too.
    const invite = find(inWorkspace(data.invites, workspace), 'id', path.invite_id, 'workspace_invite')
    data.invites = data.invites.filter((other) => other !== invite)
  },

  /** Colleagues by their address whom nobody has invited yet. */
  listWorkspaceInviteSuggestions(call) {
    const { data, workspace } = call
    const known = new Set(inWorkspace(data.members, workspace).map(({ user_id }) => user_id))
    const invited = new Set(inWorkspace(data.invites, workspace).map(({ email }) => email))
    const items = data.users
      .filter(({ id, email }) => domainOf(email) === domainOf(call.user.email) && !known.has(id) && !invited.has(email))
      .map(({ id }) => summarizeUser(call, id)!)
    // The total is counted before the cut: of 35 suggestions a call without page_size gets 20
    // items and the total 35.
    return { items: items.slice(0, Number(call.query.get('page_size') ?? 20)), total: items.length }
  },

  listWorkspaceJoinRequests(call) {
    checkManages(call)
    // The bare user id gives way to a summary of the person, whose address is repeated in the
    // request.
    return inWorkspace(call.data.joinRequests, call.workspace).map(({ user_id, ...request }) => {
      const requested_by = summarizeUser(call, user_id)!
      return { request: { ...request, email: requested_by.email }, requested_by }
    })
  },

  resolveWorkspaceJoinRequest(call) {
    checkManages(call)
    const { data, workspace, path, body } = call
    const request = byId(inWorkspace(data.joinRequests, workspace), path.request_id)
    // The request may have been cancelled, or resolved by another admin, since the list was
    // loaded. This gets its own refusal.
    if (!request) throw business('workspace_join_request_no_longer_pending')
    data.joinRequests = data.joinRequests.filter((other) => other !== request)
    if (body.action === 'decline') return { workspace_id: workspace.id, status: 'declined' }
    // join adds the viewer's user, who is the admin here, so the requester has to take that place.
    join({ ...call, user: byId(data.users, request.user_id)! }, workspace.id)
    return { workspace_id: workspace.id, status: 'approved' }
  },

  getWorkspaceJoinSettings(call) {
    checkManages(call)
    return call.workspace.join_settings
  },

  updateWorkspaceJoinSettings(call) {
    checkManages(call)
    const { workspace, body } = call
    // Left-out domains keep the present ones, while an empty list clears them. Lower case makes
    // 'Example.com' match 'example.com'.
    const domains = body.domains?.map((domain) => domain.toLowerCase()) ?? workspace.join_settings.domains
    if (domains.some((domain) => PUBLIC_DOMAINS.includes(domain))) throw business('company_email_required')
    return (workspace.join_settings = { policy: body.policy, domains })
  },
} satisfies Handlers
