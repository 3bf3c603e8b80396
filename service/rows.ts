/*
 * Builds complete rows from the few fields that a caller must give. Each function lays the
 * defaults down first and spreads the given fields over them, so a given value wins, and so does
 * an explicit undefined. Recordings, files, contacts and companies share one base,
 * createEntityRow, while the others stand alone. Nothing is stored here: the caller puts the
 * returned row where it belongs.
 */
import type { Id, PermissionRequest, WorkspaceReference } from '~/api/records.ts'
import type {
  CommentRow,
  CompanyRow,
  ContactRow,
  EntityRow,
  FileRow,
  ProjectRow,
  RecordingRow,
  TaskRow,
  WorkspaceRow,
} from './data.ts'

/** New rows, with what a record has when nobody says otherwise. The demo data, the operations and tests share them. */

type Needs<Row, Key extends keyof Row> = Pick<Row, Key> & Partial<Row>
/**
 * What every entity must be given, as no default could stand in for its workspace and owner.
 */
type EntityKeys = 'workspace_id' | 'owner_id'

export const forEveryone = (workspace_id: Id, role: PermissionRequest['role'] = 'editor'): PermissionRequest => ({
  grantee: { type: 'workspace', workspace_id },
  role,
})

/**
 * The default permissions need the workspace's own id, so they are built from the given fields.
 * Recordings are open to everyone as viewers, directories and files as editors. Times are minutes
 * of the day: 15 * 60 is 900, or 15:00, and the workday runs from 540 to 1080.
 */
export const createWorkspaceRow = (fields: WorkspaceReference & Partial<WorkspaceRow>): WorkspaceRow => ({
  language: 'en',
  default_recording_permissions: [forEveryone(fields.id, 'viewer')],
  default_directory_permissions: [forEveryone(fields.id)],
  default_file_permissions: [forEveryone(fields.id)],
  default_recap_recipients: 'team_participants',
  auto_apply_suggestions: false,
  project_update_reminder_interval_weeks: 1,
  project_update_reminder_weekday: 5,
  project_update_reminder_minute_of_day: 15 * 60,
  task_key_prefix_mode: 'team',
  workday_schedule: [1, 2, 3, 4, 5].map((day) => ({ day, start_min: 9 * 60, end_min: 18 * 60 })),
  join_settings: { policy: 'invite_only', domains: [] },
  ...fields,
})

/**
 * Takes nothing but the two keys from the fields. Callers spread the rest over the result
 * themselves.
 */
function createEntityRow({ workspace_id, owner_id }: Pick<EntityRow, EntityKeys>): EntityRow {
  // Read once so that both timestamps of a new row are identical.
  const now = new Date().toISOString()
  return {
    id: crypto.randomUUID(),
    workspace_id,
    owner_id,
    accessory: null,
    location: { type: 'personal' },
    permissions: [],
    created_at: now,
    updated_at: now,
    summary_template_id: null,
    note: '',
  }
}

/**
 * A recording counts as fully processed unless told otherwise. Its start follows a given
 * created_at, so a backdated row needs only one date, though a given start_time still wins.
 */
export const createRecordingRow = (fields: Needs<RecordingRow, EntityKeys | 'title'>): RecordingRow => ({
  ...createEntityRow(fields),
  status: 'processed',
  transcription_status: 'processed',
  summary_status: 'processed',
  is_live: false,
  has_video: false,
  duration: null,
  start_time: fields.created_at ?? new Date().toISOString(),
  language: null,
  expected_speaker_count: null,
  transcription_terms: [],
  recap_recipients: 'team_participants',
  participants: [],
  calendar_event: null,
  transcript: { version: 1, captions: [] },
  speakers: [],
  summary: [],
  summary_version: 1,
  summarized_at: null,
  upload_id: null,
  end_reason: null,
  ...fields,
})

export function createFileRow(fields: Needs<FileRow, EntityKeys>): FileRow {
  // Merged before the rest because the first revision has to carry the final owner and updated_at,
  // not the defaults.
  const entity = { ...createEntityRow(fields), ...fields }
  const { owner_id, updated_at } = entity
  return {
    title: '',
    revision: 1,
    blocks: [],
    revisions: [{ revision: 1, updated_at, authors: [{ user_id: owner_id, is_ai: false }], blocks: [] }],
    saves: [],
    ...entity,
  }
}

export const createContactRow = (fields: Needs<ContactRow, EntityKeys | 'name'>): ContactRow => ({
  ...createEntityRow(fields),
  job_title: null,
  email: null,
  phone: null,
  description: null,
  image_url: null,
  ...fields,
})

export const createCompanyRow = (fields: Needs<CompanyRow, EntityKeys | 'name'>): CompanyRow => ({
  ...createEntityRow(fields),
  domain: null,
  description: null,
  industry: null,
  employee_range: null,
  image_url: null,
  ...fields,
})

/**
 * The position defaults to the number, so task 12 stands behind 11 until it is moved. An assignee
 * given at creation is subscribed as well, unless the caller passes subscriber_ids.
 */
export const createTaskRow = (
  fields: Needs<TaskRow, 'workspace_id' | 'team_id' | 'status_id' | 'title' | 'number'>,
): TaskRow => ({
  id: crypto.randomUUID(),
  description: null,
  priority: 'none',
  assignee_id: null,
  project_id: null,
  estimate: null,
  start_date: null,
  due_at: null,
  created_at: new Date().toISOString(),
  parent_task_id: null,
  position: fields.number,
  context_ids: [],
  attachment_ids: [],
  subscriber_ids: fields.assignee_id ? [fields.assignee_id] : [],
  ...fields,
})

export const createProjectRow = (
  fields: Needs<ProjectRow, 'workspace_id' | 'name' | 'status_id' | 'team_ids'>,
): ProjectRow => {
  const now = new Date().toISOString()
  return {
    id: crypto.randomUUID(),
    description: null,
    accessory: null,
    priority: 'none',
    lead_id: null,
    start_date: null,
    end_date: null,
    created_at: now,
    updated_at: now,
    member_user_ids: [],
    favorite_of: [],
    context_ids: [],
    attachment_ids: [],
    ...fields,
  }
}

/**
 * A comment starts attached to nothing, so the caller names the task or project that it belongs
 * to.
 */
export const createCommentRow = (fields: Needs<CommentRow, 'workspace_id' | 'user_id' | 'body'>): CommentRow => ({
  id: crypto.randomUUID(),
  task_id: null,
  project_id: null,
  parent_comment_id: null,
  source: null,
  edited: false,
  created_at: new Date().toISOString(),
  attachment_ids: [],
  reactions: [],
  ...fields,
})
