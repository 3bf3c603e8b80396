/*
 * Builds users, workspaces and sessions with defaults, over which a test lays the fields it cares
 * about. A user's zone defaults to the one the test runs in, so the timezone hook finds nothing to
 * update.
 */
import type { CurrentSession, User, Workspace } from '~/api/index.ts'

/** Small records of the service, complete enough for the pages' core. */
export const user = (id: string, fields: Partial<User> = {}): User => ({
  id,
  name: `User ${id}`,
  email: `${id}@example.com`,
  avatar_url: null,
  timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
  created_at: '2026-01-05T08:00:00Z',
  ...fields,
})

/**
 * Id, name and key differ, as in `id-senna`, `Workspace senna` and `senna`, so mixing them up
 * shows in a test.
 */
export const workspace = (key: string, fields: Partial<Workspace> = {}): Workspace => ({
  id: `id-${key}`,
  name: `Workspace ${key}`,
  url_key: key,
  language: 'en',
  member_count: 2,
  capabilities: { can_update: true, can_delete: true, can_create_team: true },
  default_recording_permissions: [],
  default_directory_permissions: [],
  default_file_permissions: [],
  default_recap_recipients: 'owner',
  auto_apply_suggestions: false,
  project_update_reminder_interval_weeks: 1,
  project_update_reminder_weekday: 1,
  project_update_reminder_minute_of_day: 540,
  task_key_prefix_mode: 'team',
  workday_schedule: [],
  ...fields,
})

/**
 * Pass null for a user who has no workspace open.
 */
export const session = (of: User, workspaceOf: Workspace | null): CurrentSession => ({
  user: of,
  workspace: workspaceOf,
  teams: [],
  capabilities: {},
})
