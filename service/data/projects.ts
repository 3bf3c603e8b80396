/*
 * Types how projects, their statuses and their updates are stored, derived from the API records.
 */
import type { Id, Project, ProjectStatus, ProjectUpdate } from '~/api/records.ts'

export interface ProjectsData {
  projectStatuses: ProjectStatusRow[]
  projects: ProjectRow[]
  projectUpdates: ProjectUpdateRow[]
}

export type ProjectStatusRow = Omit<ProjectStatus, 'capabilities'>

/**
 * `Pick` names each stored field, so a field added to the API's `Project` stays out of the row
 * until listed here.
 */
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
> & { member_user_ids: Id[]; team_ids: Id[]; favorite_of: Id[]; context_ids: Id[]; attachment_ids: Id[] }

export type ProjectUpdateRow = Omit<ProjectUpdate, 'user' | 'comment'> & {
  user_id: Id
  /** Holds its text. */
  comment_id: Id
}
