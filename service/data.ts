import type {
  Accessory,
  BookingPage,
  CalendarAccount,
  CalendarSettings,
  ChatThread,
  Company,
  Contact,
  ExternalCalendarEvent,
  CalendarEventReference,
  Id,
  InAppNotification,
  ItemLocation,
  JoinSettings,
  MeetingPrep,
  PermissionRequest,
  Project,
  ProjectStatus,
  ProjectUpdate,
  Recording,
  Task,
  TaskRelationType,
  TaskStatus,
  Team,
  Timestamp,
  TranscriptCaption,
  User,
  Workspace,
} from '~/api/records.ts'
import type { Release } from './updateFeed.ts'

/**
 * Everything that the service knows, as plain records that refer to each other by id. What differs from user to user
 * (capabilities, favourites, the records that are embedded in others) is worked out for each answer, in `views/`.
 */
export interface ServiceData {
  /** The demo accounts' password. */
  password: string
  users: User[]
  workspaces: WorkspaceRow[]
  members: MemberRow[]
  joinRequests: JoinRequestRow[]
  invites: InviteRow[]
  teams: TeamRow[]
  notifications: NotificationRow[]
  taskStatuses: TaskStatusRow[]
  tasks: TaskRow[]
  taskRelations: TaskRelationRow[]
  projectStatuses: ProjectStatusRow[]
  projects: ProjectRow[]
  projectUpdates: ProjectUpdateRow[]
  recordings: RecordingRow[]
  files: FileRow[]
  contacts: ContactRow[]
  companies: CompanyRow[]
  entityLinks: { workspace_id: Id; ids: [Id, Id] }[]
  calendarAccounts: (CalendarAccount & { workspace_id: Id; user_id: Id })[]
  calendarSettings: (CalendarSettings & { workspace_id: Id; user_id: Id })[]
  calendarEvents: CalendarEventRow[]
  meetingPreps: MeetingPrepRow[]
  bookingPages: BookingPageRow[]
  threads: ThreadRow[]
  uploads: UploadRow[]
  /** What the update feeds offer. */
  release: Release
  pushDevices: { user_id: Id; platform: string; token: string }[]
}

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

export type NotificationRow = InAppNotification & { workspace_id: Id; user_id: Id }

export type TaskStatusRow = Omit<TaskStatus, 'capabilities'>
export type ProjectStatusRow = Omit<ProjectStatus, 'capabilities'>

export type TaskRow = Pick<
  Task,
  | 'id'
  | 'workspace_id'
  | 'title'
  | 'description'
  | 'status_id'
  | 'priority'
  | 'assignee_id'
  | 'project_id'
  | 'estimate'
  | 'start_date'
  | 'due_at'
  | 'created_at'
> & {
  team_id: Id
  /** Counted in the team; its key is made of it. */
  number: number
  parent_task_id: Id | null
  /** The manual order within a status. */
  position: number
  /** Related items. */
  context_ids: Id[]
}

export interface TaskRelationRow {
  id: Id
  task_id: Id
  related_task_id: Id
  relation_type: TaskRelationType
}

export type ProjectRow = Pick<
  Project,
  | 'id'
  | 'workspace_id'
  | 'name'
  | 'description'
  | 'accessory'
  | 'status_id'
  | 'priority'
  | 'lead_id'
  | 'start_date'
  | 'end_date'
  | 'created_at'
  | 'updated_at'
> & { member_user_ids: Id[]; team_ids: Id[]; favorite_of: Id[]; context_ids: Id[] }

export type ProjectUpdateRow = Omit<ProjectUpdate, 'user' | 'comment'> & { user_id: Id; body: string }

/** What every entity has, whatever it wraps. */
export interface EntityRow {
  id: Id
  workspace_id: Id
  accessory: Accessory | null
  owner_id: Id
  location: ItemLocation
  permissions: PermissionRequest[]
  created_at: Timestamp
  updated_at: Timestamp
  summary_template_id: Id | null
  /** Markdown. */
  note: string
}

export type RecordingRow = EntityRow &
  Pick<
    Recording,
    | 'title'
    | 'status'
    | 'transcription_status'
    | 'summary_status'
    | 'is_live'
    | 'has_video'
    | 'duration'
    | 'start_time'
    | 'language'
    | 'expected_speaker_count'
    | 'transcription_terms'
    | 'recap_recipients'
    | 'participants'
  > & {
    calendar_event: CalendarEventReference | null
    transcript: { version: number; captions: Omit<TranscriptCaption, 'speaker_name'>[] }
    speakers: { id: Id; name: string }[]
    summary: { title: string; content: string }[]
    /** Why the client ended its capture. */
    end_reason: string | null
  }

export type FileRow = EntityRow & { title: string; revision: number }

export type ContactRow = EntityRow &
  Pick<Contact, 'name' | 'job_title' | 'email' | 'phone' | 'description' | 'image_url'> & { company_id: Id | null }

export type CompanyRow = EntityRow &
  Pick<Company, 'name' | 'domain' | 'description' | 'industry' | 'employee_range' | 'image_url'>

/** In the calendar of every attendee who connected one. */
export type CalendarEventRow = Omit<ExternalCalendarEvent, 'meeting_prep' | 'attendees'> & {
  workspace_id: Id
  attendees: Omit<ExternalCalendarEvent['attendees'][number], 'is_self'>[]
}

export type MeetingPrepRow = Omit<MeetingPrep, 'event' | 'last_recording'> & {
  workspace_id: Id
  user_id: Id
  event: CalendarEventReference
  last_recording_id: Id | null
}

export type BookingPageRow = Omit<BookingPage, 'hosts' | 'capabilities'> & { owner_id: Id; host_user_ids: Id[] }

export type ThreadRow = Omit<ChatThread, 'scope_item' | 'capabilities'> & { user_id: Id }

export interface UploadRow {
  /** Names the stored object in later requests. */
  id: Id
  workspace_id: Id
  name: string
  mime_type: string
  size: number
  purpose: string
  /** Of the bytes received; null until they have arrived. */
  sha256: string | null
}
