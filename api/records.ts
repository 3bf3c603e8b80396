/** The service's records, with its own field names. Later fields are added here, never in a page. */

export type Id = string
/** ISO 8601. */
export type Timestamp = string

export interface PagedResponse<Item> {
  items: Item[]
  /** Counted from 1. */
  page: number
  has_next: boolean
}

export interface CursorPage<Item> {
  items: Item[]
  next_cursor: string | null
}

export interface User {
  id: Id
  name: string
  email: string
  avatar_url: string | null
  timezone: string | null
  created_at: Timestamp
  job_title?: string | null
  bio?: string | null
}

export type UserSummary = Pick<User, 'id' | 'name' | 'email' | 'avatar_url'>

export interface WorkspaceReference {
  id: Id
  name: string
  url_key: string
}

export type GeneralAccess = 'restricted' | 'workspace' | 'anyone'
export type EntityRole = 'editor' | 'viewer'

export type PermissionGrantee =
  | { type: 'user'; user_id: Id; user?: UserSummary }
  | { type: 'team'; team_id: Id }
  | { type: 'email'; email: string }
  | { type: 'workspace' }
  | { type: 'anyone' }

export interface Permission {
  grantee: PermissionGrantee
  role: EntityRole
}

export interface Workspace extends WorkspaceReference {
  language: string
  capabilities: Record<string, boolean>
  default_recording_permissions: Permission[]
  default_directory_permissions: Permission[]
  default_file_permissions: Permission[]
  default_recap_recipients: string
  auto_apply_suggestions: boolean
  project_update_reminder_interval_weeks: number | null
}

export interface WorkspaceMember {
  id: Id
  user_id: Id
  workspace_id: Id
  is_admin: boolean
  user: UserSummary
}

export type Accessory = { type: 'emoji'; emoji: string }

export interface Team {
  id: Id
  workspace_id: Id
  name: string
  /** One to four capital letters. */
  key: string
  accessory: Accessory | null
  private: boolean
  capabilities: Record<string, boolean>
}

export interface CurrentSession {
  user: User
  workspace: Workspace | null
  teams: Team[]
  capabilities: Record<string, boolean>
}

export type EntityKind = 'contact' | 'company' | 'recording' | 'file'

export type ItemLocation = { type: 'workspace' } | { type: 'personal' } | { type: 'parent'; parent_id: Id }

export interface Entity {
  id: Id
  workspace_id: Id
  title: string
  primary_type: EntityKind
  accessory: Accessory | null
  user: UserSummary | null
  capabilities: { can_update: boolean; can_delete: boolean; can_manage_access: boolean }
  location: ItemLocation
  tree_path: Id[]
  updated_at: Timestamp
  summary_template_id: Id | null
}

export interface CompanyReference {
  id: Id
  name: string
  image_url: string | null
}

export interface Contact {
  id: Id
  workspace: WorkspaceReference
  name: string
  job_title: string | null
  email: string | null
  phone: string | null
  description: string | null
  image_url: string | null
  company: CompanyReference | null
  entity: Entity
  capabilities: Record<string, boolean>
}

export interface Company {
  id: Id
  workspace: WorkspaceReference
  name: string
  domain: string | null
  description: string | null
  industry: string | null
  employee_range: string | null
  image_url: string | null
  entity: Entity
  capabilities: Record<string, boolean>
}

export interface FileRecord {
  id: Id
  workspace: WorkspaceReference
  title: string
  mime_type: string | null
  size: number | null
  entity: Entity
  created_at: Timestamp
  updated_at: Timestamp
}

export type RecordingStatus =
  | 'scheduled'
  | 'joining'
  | 'waiting'
  | 'joining_failed'
  | 'ongoing'
  | 'ended'
  | 'processing'
  | 'processed'
  | 'failed'
  | 'cancelled'

export type ProcessingStatus = 'pending' | 'processing' | 'processed' | 'failed'

export interface CalendarEventReference {
  calendar_id: Id
  external_event_id: string
}

export interface RecordingParticipant {
  id: Id
  name: string
  email: string | null
  user_id: Id | null
}

export interface Recording {
  id: Id
  workspace_id: Id
  workspace: WorkspaceReference
  title: string
  status: RecordingStatus
  transcription_status: ProcessingStatus
  summary_status: ProcessingStatus
  /** The recording still accepts audio. */
  is_live: boolean
  has_video: boolean
  /** Seconds. */
  duration: number | null
  start_time: Timestamp
  thumbnail_url: string | null
  language: string | null
  expected_speaker_count: number | null
  transcription_terms: string[]
  recap_recipients: string
  participants: RecordingParticipant[]
  all_participants: RecordingParticipant[]
  created_by: UserSummary | null
  calendar_event: ExternalCalendarEvent | null
  entity: Entity
  capabilities: { can_record: boolean; can_update: boolean; can_delete: boolean; [name: string]: boolean }
}

export type EntityItem =
  | { type: 'contact'; data: Contact }
  | { type: 'company'; data: Company }
  | { type: 'recording'; data: Recording }
  | { type: 'file'; data: FileRecord }

export interface EntityReference {
  type: 'entity'
  entity_id: Id
}

export type ContextItem =
  | { type: 'entity'; data: { item: EntityItem } }
  | { type: 'inaccessible'; data: EntityReference }

export type SuggestionState = 'open' | 'accepted' | 'dismissed'

export interface Suggestion {
  id: Id
  entity_id: Id
  suggestion_type: 'task' | 'project' | 'project_update' | 'contact' | 'company'
  state: SuggestionState
  action: 'create' | 'update'
  position: number
  [field: string]: unknown
}

export interface EntitySuggestions {
  task_suggestions: Suggestion[]
  project_suggestions: Suggestion[]
  project_update_suggestions: Suggestion[]
  contact_suggestions: Suggestion[]
  company_suggestions: Suggestion[]
}

export interface EntitySummary {
  summary_status: ProcessingStatus
  summary: {
    id: Id
    generation_id: Id
    summary_sections: { title: string; content: string }[]
    feedback: unknown
  } | null
  summary_template: { id: Id; title: string } | null
}

export interface Transcript {
  recording_id: Id
  version: number
  captions: { id: Id; start: number; end: number; text: string; speaker_id: Id | null; speaker_name: string | null }[]
  speakers: { id: Id; name: string }[]
}

export type StatusCategory = 'backlog' | 'unstarted' | 'started' | 'completed' | 'canceled'
export type Priority = 'urgent' | 'high' | 'medium' | 'low' | 'none'
export type ProjectHealth = 'on_track' | 'at_risk' | 'off_track'

export interface Status {
  id: Id
  name: string
  category: StatusCategory
  description?: string | null
  position?: number
}

export interface Task {
  id: Id
  workspace: WorkspaceReference
  key: string
  title: string
  description: string | null
  team: Team
  status: Status
  priority: Priority
  assignee: UserSummary | null
  project: { id: Id; name: string; accessory: Accessory | null } | null
  estimate: number | null
  start_date: string | null
  due_at: Timestamp | null
  parent_task: { id: Id; key: string; title: string } | null
  subtask_progress: { completed: number; total: number }
  relation_counts: Record<string, number>
  capabilities: Record<string, boolean>
}

export interface Project {
  id: Id
  workspace: WorkspaceReference
  name: string
  description: string | null
  accessory: Accessory | null
  status: Status
  priority: Priority
  lead: UserSummary | null
  members: UserSummary[]
  teams: Team[]
  start_date: string | null
  end_date: string | null
  is_favorite: boolean
  latest_update: ProjectUpdate | null
  capabilities: Record<string, boolean>
}

export interface ProjectUpdate {
  id: Id
  health: ProjectHealth
  content: string
  created_at: Timestamp
  user: UserSummary | null
}

export interface ExternalCalendarEvent {
  title: string
  start_at: Timestamp
  end_at: Timestamp
  all_day: boolean
  status: string
  attendees: { name: string | null; email: string; response_status?: string }[]
  conference: { join_url: string } | null
  location: string | null
  meeting_url: string | null
  meeting_prep: { id: Id } | null
  reference: CalendarEventReference
}

export interface InAppNotification {
  id: Id
  name: string
  created_at: Timestamp
  has_seen: boolean
  has_read: boolean
  /** `type` is the notification's kind. */
  data: { type: string; [field: string]: unknown }
}

/** A node of the library: a document or a recording, with what is nested in it. */
export interface TreeItem {
  id: Id
  entity_id: Id
  kind: 'doc' | 'recording'
  title: string
  accessory: Accessory | null
  workspace: WorkspaceReference
  location: ItemLocation
  has_children: boolean
}
