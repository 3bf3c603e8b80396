/** The service's records, with its own field names. Later fields are added here, never in a page. */

export type Id = string
/** ISO 8601. */
export type Timestamp = string

/**
 * `PAGED_QUERY_DEFAULTS` in api/queries.ts reads `page` and `has_next` from this shape: page 2
 * with `has_next` true leads to a request for page 3, and page 1 has no previous page.
 */
export interface PagedResponse<Item> {
  items: Item[]
  /** Counted from 1. */
  page: number
  /**
   * Alone decides whether a paged read goes on. The length of `items` isn't looked at, so an empty
   * page with true here still leads to the next one.
   */
  has_next: boolean
}

/**
 * Has neither `page` nor `has_next`, so the page-number defaults of api/queries.ts don't fit it:
 * they would find no `has_next` and stop after the first page. For operations of kind `cursor`, a
 * plain page parameter is sent as `cursor` in the query.
 */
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
  /**
   * May be missing altogether, as `bio` may, while `avatar_url` is there even when null. A test
   * with `=== null` would miss the absent case; `== null` covers both.
   */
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

/**
 * Narrow by `type` before reading an id, since each id exists in one variant only. The embedded
 * `user` is optional, so code that shows a name needs a fallback for a bare `user_id`.
 */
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

export type Language = 'en' | 'vi'
/**
 * Checks the workspace's default only. Recordings type their own `recap_recipients` as a plain
 * string, so the compiler won't catch a misspelled value there.
 */
export type RecapRecipients = 'owner' | 'team_participants' | 'all_participants'

/** One working day: 1 is Monday; minutes count from midnight. */
export interface Workday {
  day: number
  /**
   * For example, 9:00 is 9 * 60 = 540, and an `end_min` of 1050 is 17:30.
   */
  start_min: number
  end_min: number
}

/**
 * `WorkspaceUpdate` is derived from this by leaving fields out. A field added here can therefore
 * be sent in a change at once, unless it is also named in that `Omit`.
 */
export interface Workspace extends WorkspaceReference {
  language: Language
  member_count: number
  capabilities: { can_update: boolean; can_delete: boolean; can_create_team: boolean }
  default_recording_permissions: Permission[]
  default_directory_permissions: Permission[]
  default_file_permissions: Permission[]
  default_recap_recipients: RecapRecipients
  auto_apply_suggestions: boolean
  /** 0 expects no updates. */
  project_update_reminder_interval_weeks: number
  /** 1 is Monday. */
  project_update_reminder_weekday: number
  project_update_reminder_minute_of_day: number
  /** With `none`, task keys carry no team prefix. */
  task_key_prefix_mode: string
  /**
   * `Partial` in `WorkspaceUpdate` is shallow: a change may leave the schedule out, but one that
   * carries it needs complete `Workday` entries.
   */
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

/**
 * An answer without an error doesn't yet mean membership: with `requested`, the user has only
 * asked to join. Test `outcome` before opening the workspace.
 */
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
  /**
   * Comes without the user's id. The `id` in `request` belongs to the request and can't stand in
   * for a `user_id`.
   */
  requested_by: Omit<UserSummary, 'id'>
}

export interface JoinSettings {
  policy: 'invite_only' | 'request_to_join' | 'open'
  /** Approved e-mail domains. */
  domains: string[]
}

/**
 * `id` names the membership and `user_id` the person. A permission for a user takes the latter;
 * both are plain strings, so the compiler won't notice a mix-up.
 */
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
  created_at: Timestamp
  capabilities: { can_update: boolean; can_delete: boolean }
}

export interface CurrentSession {
  user: User
  /**
   * Null when the session has no workspace, while `teams` is still a list. Check it before reading
   * `url_key` or the capabilities inside.
   */
  workspace: Workspace | null
  teams: Team[]
  /**
   * Any name compiles here. One that the service didn't send reads as undefined, which a plain
   * truth test treats as not allowed.
   */
  capabilities: Record<string, boolean>
}

/**
 * The same four names tag the variants of `EntityItem`. A new kind has to be added in both places,
 * as neither is derived from the other.
 */
export type EntityKind = 'contact' | 'company' | 'recording' | 'file'

export type ItemLocation = { type: 'workspace' } | { type: 'personal' } | { type: 'parent'; parent_id: Id }

/**
 * The part that contacts, companies, files and recordings have in common, held in their `entity`
 * field. Its `id` is a field apart from the outer record's `id`; fields called `entity_id` are
 * about this one.
 */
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

/**
 * Transcription and summary each have their own value, beside the recording's `status`. A
 * processed transcript can thus stand next to a summary that is still pending, so read the one
 * that matters.
 */
export type ProcessingStatus = 'pending' | 'processing' | 'processed' | 'failed'

/**
 * Both fields together point to an event. Creating a recording sends just this pair as
 * `external_calendar_event`; reading one gives the full event as `calendar_event`, with the pair
 * in its `reference`.
 */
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
  /**
   * The three named flags are required, and the index signature admits others, whose names the
   * compiler doesn't check.
   */
  capabilities: { can_record: boolean; can_update: boolean; can_delete: boolean; [name: string]: boolean }
}

export type ParticipantInput =
  | { type: 'user'; user_id: Id }
  | { type: 'external'; name: string; email: string | null; participant_id: Id | null }

/** The body that creates a recording, for uploads and captures alike. */
export interface RecordingCreateBody {
  input: { type: 'upload'; location: string; storage_object_id: Id } | { type: 'record' }
  source: 'desktop_upload' | 'desktop_record'
  title: string
  project_id: Id | null
  language: string
  expected_speaker_count: number | null
  transcription_terms: string[]
  summary_template_id: Id | null
  permissions: Permission[]
  recap_recipients: string
  participants: ParticipantInput[]
  linked_entity_ids: Id[]
  external_calendar_event: CalendarEventReference | null
  /**
   * The one field that may be left out of the body. The others have to be present, with null or an
   * empty list where there is nothing to say.
   */
  platform?: string | null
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

/**
 * The record sits two levels down: `data.item` is the tagged entity and `data.item.data` the
 * contact, company, recording or file. An inaccessible item brings only its `entity_id`, so there
 * is no title to show.
 */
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
  /**
   * Fields that depend on the suggestion's type arrive as `unknown` and must be narrowed before
   * use. A misspelled name also compiles here.
   */
  [field: string]: unknown
}

export interface EntitySuggestions {
  task_suggestions: Suggestion[]
  project_suggestions: Suggestion[]
  project_update_suggestions: Suggestion[]
  contact_suggestions: Suggestion[]
  company_suggestions: Suggestion[]
}

/**
 * The type doesn't tie `summary` to `summary_status`, so test `summary` itself for null before
 * reading its sections.
 */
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

/**
 * Names of statuses are free text, so logic should compare the category. It is spelled `canceled`
 * here, but `cancelled` in `RecordingStatus`.
 */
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
  /**
   * A share computed from this needs a guard for a `total` of 0, since 0 / 0 is NaN.
   */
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
  /**
   * Only tells that there are children; they aren't part of this record.
   */
  has_children: boolean
}
