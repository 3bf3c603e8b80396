/*
 * Shapes for projects, their statuses and the reports on their progress, with the list query and
 * the bodies that write them. A project embeds its status, lead, members and teams when read, but
 * is written by their ids; the create and update bodies both draw on one private set of fields. A
 * report joins a health value and a comment with pairs of earlier and later values, and the
 * project carries its latest one.
 */
import type { Accessory, Id, Sorted, Timestamp, WorkspaceReference } from './base.ts'
import type { AttachmentInput } from './attachments.ts'
import type { Comment, CommentUpdate } from './comments.ts'
import type { EntityReference } from './entity.ts'
import type { UserSummary } from './people.ts'
import type { ContextChange, Priority, ProjectHealth, Status } from './work.ts'
import type { Team } from './workspaces.ts'

export interface ProjectStatus extends Status {
  workspace_id: Id
  description: string | null
  position: number
  capabilities: { can_update: boolean; can_delete: boolean }
}

export interface Project {
  id: Id
  workspace_id: Id
  workspace: WorkspaceReference
  name: string
  /** Markdown. */
  description: string | null
  accessory: Accessory | null
  status_id: Id
  status: Status
  priority: Priority
  lead_id: Id | null
  lead: UserSummary | null
  members: UserSummary[]
  teams: Team[]
  start_date: Timestamp | null
  end_date: Timestamp | null
  is_favorite: boolean
  latest_update: ProjectUpdate | null
  capabilities: { can_update: boolean; can_delete: boolean }
  created_at: Timestamp
  updated_at: Timestamp
}

/** A status report on a project, with what changed since the previous one. */
export interface ProjectUpdate {
  id: Id
  project_id: Id
  health: ProjectHealth
  user: UserSummary | null
  is_ai: boolean
  created_at: Timestamp
  /**
   * Holds the report's text and attachments, which the create body sends as `content`.
   */
  comment: Comment | null
  /**
   * Each pair gives the value before and after: 4 and 7 here mean a rise of three. The counts are
   * plain numbers, but status, priority and dates can be null on either side, so check before
   * comparing.
   */
  from_completed: number
  to_completed: number
  from_scope: number
  to_scope: number
  from_status: Status | null
  to_status: Status | null
  from_priority: Priority | null
  to_priority: Priority | null
  from_start_date: Timestamp | null
  to_start_date: Timestamp | null
  from_end_date: Timestamp | null
  to_end_date: Timestamp | null
}

export interface ProjectFilter {
  /** A member's. */
  user_id?: Id
  team_id?: Id
}
export interface ProjectListQuery
  extends ProjectFilter, Sorted<'name' | 'created_at' | 'updated_at' | 'start_date' | 'end_date' | 'priority'> {
  is_completed?: boolean
  is_favorite?: boolean
  end_date_after?: Timestamp
  end_date_before?: Timestamp
  linked_entity_id?: Id
}

/**
 * The embedded teams and members are replaced by lists of ids, since a writer names existing
 * records instead of sending them.
 */
type ProjectFields = Pick<
  Project,
  'name' | 'description' | 'accessory' | 'status_id' | 'priority' | 'lead_id' | 'start_date' | 'end_date'
> & { team_ids: Id[]; member_user_ids: Id[]; ref_project_suggestion_id: Id }

export type ProjectUpdateBody = Partial<ProjectFields> & ContextChange
/**
 * In an intersection a property is optional only if it is optional on both sides, so `name`,
 * `status_id` and `team_ids` stay required although the Partial repeats them. An empty `team_ids`
 * satisfies the type; leaving it out doesn't.
 */
export type ProjectCreateBody = Pick<ProjectFields, 'name' | 'status_id' | 'team_ids'> &
  Partial<ProjectFields> & { context?: EntityReference[] }

export interface ProjectUpdateCreateBody {
  content: { body: string; attachments: AttachmentInput[] }
  health: ProjectHealth
  ref_project_update_suggestion_id?: Id
}
/** Only what changed. */
export interface ProjectUpdateChange {
  content?: CommentUpdate
  health?: ProjectHealth
}
