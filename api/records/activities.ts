/*
 * Describes the entries in the histories of entities, projects and tasks, as unions told apart by
 * `type`. Every entry joins the same fields for actor and time with those of its own kind, so a
 * reader narrows by `type` before touching the rest. Projects and tasks share their status,
 * priority and start date changes through one union. The exported unions of type names are derived
 * from the entries, so a new kind appears in them by itself.
 */
import type { Id, Timestamp, WorkspaceReference } from './base.ts'
import type { Comment } from './comments.ts'
import type { EntityItem } from './entities.ts'
import type { UserSummary } from './people.ts'
import type { ProjectUpdate } from './projects.ts'
import type { Priority, Status } from './work.ts'

/** What the histories of entities, projects and tasks share. */
interface ActivityFields {
  id: Id
  /** Who acted. */
  user: Pick<UserSummary, 'name' | 'avatar_url'> | null
  /** The assistant acted for them. */
  is_ai: boolean
  created_at: Timestamp
}

export type ActivityField =
  | 'summary_template'
  | 'recording_title'
  | 'recording_language'
  | 'recording_transcription_terms'
  | 'recording_expected_speaker_count'
  | 'recording_retranscribe_after_live'
  | 'recording_calendar_event'
  | 'contact_name'
  | 'contact_email'
  | 'contact_phone'
  | 'contact_job_title'
  | 'contact_image'
  | 'contact_description'
  | 'company_name'
  | 'company_domain'
  | 'company_image'
  | 'company_description'
  | 'company_industry'
  | 'company_employee_range'

/**
 * Not tied to the field that changed: knowing `field` doesn't narrow `from` or `to`, so their type
 * has to be tested too.
 */
export type ActivityValue = string | number | boolean | string[] | null

export interface ActivityChange {
  field: ActivityField
  from: ActivityValue
  to: ActivityValue
}

/** The other entity of a link. */
export type ActivityTarget = EntityItem | { type: 'inaccessible' }

/**
 * Edits of a field come under one type with a nested `change`, unlike projects and tasks, which
 * have a type for each field.
 */
export type EntityActivity = ActivityFields &
  (
    | { type: 'created' | 'note_changed' | 'permissions_changed' }
    | { type: 'field_changed'; change: ActivityChange }
    | { type: 'link_added' | 'link_removed'; target: ActivityTarget }
  )
export type EntityActivityType = EntityActivity['type']

type Named = { name: string }
type ActivityStatus = Pick<Status, 'name' | 'category'>

/**
 * Builds the field names from `Name`: `Change<'priority_changed', 'priority', Priority>` has
 * `from_priority` and `to_priority`. Both are required, and either may be null.
 */
type Change<Type extends string, Name extends string, Value> = { type: Type } & Record<
  `from_${Name}` | `to_${Name}`,
  Value | null
>

/** What may change in a project and in a task alike. */
export type WorkItemChange =
  | Change<'status_changed', 'status', ActivityStatus>
  | Change<'priority_changed', 'priority', Priority>
  | Change<'start_date_changed', 'start_date', Timestamp>

export type ProjectActivity = ActivityFields &
  (
    | { type: 'created' }
    | WorkItemChange
    | Change<'lead_changed', 'lead', Named>
    | Change<'end_date_changed', 'end_date', Timestamp>
    | { type: 'update_added'; update: ProjectUpdate | null }
    /** A meeting in which the project came up; the duration is in seconds. */
    | { type: 'recording'; recording_id: Id; title: string; thumbnail_url: string | null; duration: number }
  )
export type ProjectActivityType = ProjectActivity['type']

export interface ActivityProject {
  id: Id
  name: string
  workspace: Pick<WorkspaceReference, 'url_key'>
}

export type TaskActivity = ActivityFields &
  (
    | { type: 'created' }
    | WorkItemChange
    | Change<'assignee_changed', 'assignee', Named>
    | Change<'estimate_changed', 'estimate', number>
    | Change<'project_changed', 'project', ActivityProject>
    | Change<'due_at_changed', 'due_at', Timestamp>
    | { type: 'comment_added'; comment: Comment | null }
  )
export type TaskActivityType = TaskActivity['type']
