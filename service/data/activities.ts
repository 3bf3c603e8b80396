import type { EntityActivity, Id, ProjectActivity, TaskActivity, Timestamp } from '~/api/records.ts'

export interface ActivitiesData {
  activities: ActivityRow[]
}

type AnyActivity = EntityActivity | ProjectActivity | TaskActivity
type DetailOf<Activity> = Activity extends unknown ? Omit<Activity, 'id' | 'user' | 'is_ai' | 'created_at'> : never
type Referring = 'link_added' | 'link_removed' | 'comment_added' | 'update_added' | 'recording'

/** What happened. Other records are referred to by id, for each reader sees them as they are by then. */
export type ActivityDetail =
  | DetailOf<Exclude<AnyActivity, { type: Referring }>>
  | { type: 'link_added' | 'link_removed'; target_id: Id }
  | { type: 'comment_added'; comment_id: Id }
  | { type: 'update_added'; update_id: Id }
  | { type: 'recording'; recording_id: Id }

export interface ActivityRow {
  id: Id
  workspace_id: Id
  /** The entity, project or task whose history this is. */
  subject_id: Id
  user_id: Id | null
  is_ai: boolean
  created_at: Timestamp
  detail: ActivityDetail
}
