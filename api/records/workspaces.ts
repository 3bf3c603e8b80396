import type { PermissionRequest } from './access.ts'
import type { Accessory, Id, Language, Timestamp, WorkspaceReference } from './base.ts'
import type { User, UserSummary } from './people.ts'

export type RecapRecipients = 'owner' | 'team_participants' | 'all_participants'

/** One working day: 1 is Monday; minutes count from midnight. */
export interface Workday {
  day: number
  start_min: number
  end_min: number
}

export interface Workspace extends WorkspaceReference {
  language: Language
  member_count: number
  capabilities: { can_update: boolean; can_delete: boolean; can_create_team: boolean }
  default_recording_permissions: PermissionRequest[]
  default_directory_permissions: PermissionRequest[]
  default_file_permissions: PermissionRequest[]
  default_recap_recipients: RecapRecipients
  auto_apply_suggestions: boolean
  /** 0 expects no updates. */
  project_update_reminder_interval_weeks: number
  /** 1 is Monday. */
  project_update_reminder_weekday: number
  project_update_reminder_minute_of_day: number
  /** With `none`, task keys carry no team prefix. */
  task_key_prefix_mode: string
  workday_schedule: Workday[]
}

/** The fields that a change may carry, each only when it changed. */
export type WorkspaceUpdate = Partial<Omit<Workspace, 'id' | 'url_key' | 'member_count' | 'capabilities'>>

/** A workspace that accepts people of the user's e-mail domain. */
export interface DiscoverableWorkspace {
  workspace: WorkspaceReference
  member_count: number
  availability: { action: 'join' | 'requested' | 'request' }
}

export interface JoinWorkspaceResult {
  outcome: 'joined' | 'requested'
  workspace: WorkspaceReference
}

export interface WorkspaceInvite {
  id: Id
  workspace_id: Id
  email: string
  invited_by: { name: string; email: string }
  expires_at: Timestamp
}

export interface ReceivedWorkspaceInvite {
  id: Id
  /** Addresses the invite. */
  secret_key: string
  workspace: WorkspaceReference
  expires_at: Timestamp
}

export interface JoinRequestView {
  request: { id: Id; workspace_id: Id; email: string; created_at: Timestamp }
  requested_by: Omit<UserSummary, 'id'>
}

export type WorkspaceJoinPolicy = 'invite_only' | 'request_to_join' | 'open'

export interface JoinSettings {
  policy: WorkspaceJoinPolicy
  /** Approved e-mail domains. */
  domains: string[]
}

export interface WorkspaceMember {
  id: Id
  user_id: Id
  workspace_id: Id
  is_admin: boolean
  user: UserSummary
}

export interface Team {
  id: Id
  workspace_id: Id
  name: string
  /** One to four capital letters. */
  key: string
  accessory: Accessory | null
  private: boolean
  created_at: Timestamp
  capabilities: { can_update: boolean; can_delete: boolean }
}

export interface CurrentSession {
  user: User
  workspace: Workspace | null
  teams: Team[]
  capabilities: Record<string, boolean>
}

export type InviteSuggestion = UserSummary

export type TeamInput = Pick<Team, 'name' | 'key' | 'accessory' | 'private'>

export type DepartureOutcome = 'leave_workspace' | 'delete_workspace' | 'admin_transfer_required'

/** What it would do if some members left. */
export interface WorkspaceDeparturePreview {
  workspace: WorkspaceReference
  outcome: DepartureOutcome
  resources: { shared_resource_count: number; private_resource_count: number }
}
