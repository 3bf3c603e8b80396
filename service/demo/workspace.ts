/*
 * Builds a workspace row from its reference, with defaults for the settings; given fields are
 * spread last and replace a default whole.
 */
import type { WorkspaceReference } from '~/api/records.ts'
import type { WorkspaceRow } from '../data.ts'

export function createWorkspaceRow(fields: WorkspaceReference & Partial<WorkspaceRow>): WorkspaceRow {
  const everyone = { type: 'workspace', workspace_id: fields.id } as const
  // Times count minutes from midnight: the reminder at 15 * 60 = 900 is 15:00, and workdays run
  // from 540 to 1080, 9:00 to 18:00.
  return {
    language: 'en',
    default_recording_permissions: [{ grantee: everyone, role: 'viewer' }],
    default_directory_permissions: [{ grantee: everyone, role: 'editor' }],
    default_file_permissions: [{ grantee: everyone, role: 'editor' }],
    default_recap_recipients: 'team_participants',
    auto_apply_suggestions: false,
    project_update_reminder_interval_weeks: 1,
    project_update_reminder_weekday: 5,
    project_update_reminder_minute_of_day: 15 * 60,
    task_key_prefix_mode: 'team',
    workday_schedule: [1, 2, 3, 4, 5].map((day) => ({ day, start_min: 9 * 60, end_min: 18 * 60 })),
    ...fields,
  }
}
