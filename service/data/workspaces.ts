/*
 * Types the stored workspaces and who belongs to them: members, join requests, invites and teams,
 * linked by ids.
 */
import type { Id, JoinSettings, Team, Timestamp, Workspace } from '~/api/records.ts'

export interface WorkspacesData {
  workspaces: WorkspaceRow[]
  members: MemberRow[]
  joinRequests: JoinRequestRow[]
  invites: InviteRow[]
  teams: TeamRow[]
}

/**
 * `member_count` is left out, so no stored number has to be kept in step with `members`.
 */
export type WorkspaceRow = Omit<Workspace, 'capabilities' | 'member_count'> & { join_settings: JoinSettings }

export interface MemberRow {
  id: Id
  workspace_id: Id
  user_id: Id
  is_admin: boolean
}

export interface JoinRequestRow {
  id: Id
  workspace_id: Id
  user_id: Id
  created_at: Timestamp
}

export interface InviteRow {
  id: Id
  workspace_id: Id
  secret_key: string
  email: string
  invited_by_id: Id
  expires_at: Timestamp
}

export type TeamRow = Omit<Team, 'capabilities'> & { member_ids: Id[] }
