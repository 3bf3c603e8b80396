import type { Accessory, Id, Sorted, Timestamp } from './base.ts'
import type { AttachmentInput, Comment } from './comments.ts'
import type { EntityReference } from './entities.ts'
import type { UserSummary } from './people.ts'
import type { Team, WorkspaceReference } from './workspaces.ts'

export type StatusCategory = 'backlog' | 'unstarted' | 'started' | 'completed' | 'canceled'
export type Priority = 'urgent' | 'high' | 'medium' | 'low' | 'none'
export type ProjectHealth = 'on_track' | 'at_risk' | 'off_track'

/** A status as the items that have it carry it. */
export interface Status {
  id: Id
  name: string
  category: StatusCategory
}

export interface ProjectStatus extends Status {
  workspace_id: Id
  description: string | null
  position: number
  capabilities: { can_update: boolean; can_delete: boolean }
}

export interface TaskStatus extends ProjectStatus {
  team_id: Id
  /** Duplicates are closed with it. */
  is_duplicate: boolean
}

export interface ParentTask {
  id: Id
  key: string
  title: string
  status: Pick<Status, 'category'>
  workspace: WorkspaceReference
  workspace_id: Id
  subtask_progress: { completed: number; total: number }
}

export type TaskRelationType = 'blocked_by' | 'blocking' | 'relates_to' | 'duplicate' | 'duplicated_by'

export interface Task {
  id: Id
  workspace_id: Id
  workspace: WorkspaceReference
  key: string
  title: string
  /** Markdown. */
  description: string | null
  team: Team
  status_id: Id
  status: Status
  priority: Priority
  assignee_id: Id | null
  assignee: UserSummary | null
  project_id: Id | null
  project: { id: Id; name: string; accessory: Accessory | null } | null
  estimate: number | null
  start_date: Timestamp | null
  due_at: Timestamp | null
  parent_task: ParentTask | null
  subtask_progress: { completed: number; total: number }
  relation_counts: Record<TaskRelationType, number>
  capabilities: { can_update: boolean; can_delete: boolean }
  created_at: Timestamp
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
  comment: Comment | null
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

interface ContextChange {
  linking_attachments?: AttachmentInput[]
  unlinking_attachment_ids?: Id[]
  linking_context?: EntityReference[]
  unlinking_context?: EntityReference[]
}

export interface TaskFilter {
  team_id?: Id
  /** An empty text asks for unassigned tasks. */
  assignee_id?: Id | ''
}
export interface TaskListQuery extends TaskFilter, Sorted<'created_at' | 'due_at' | 'priority' | 'estimate'> {
  /** An empty text asks for tasks without a project. */
  project_id?: Id | ''
  status_name?: string
  status_category?: StatusCategory
  priority?: Priority
  due_at_after?: Timestamp
  due_at_before?: Timestamp
  is_completed?: boolean
  parent_task_id?: Id
  linked_entity_id?: Id
}

type TaskFields = Pick<
  Task,
  | 'title'
  | 'description'
  | 'status_id'
  | 'priority'
  | 'assignee_id'
  | 'project_id'
  | 'estimate'
  | 'start_date'
  | 'due_at'
> & { parent_task_id: Id | null; ref_task_suggestion_id: Id }

export type TaskUpdate = Partial<TaskFields> & ContextChange
export type TaskCreateBody = Pick<TaskFields, 'title' | 'status_id'> &
  Partial<TaskFields> & { team_id: Id; context?: EntityReference[] }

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

type ProjectFields = Pick<
  Project,
  'name' | 'description' | 'accessory' | 'status_id' | 'priority' | 'lead_id' | 'start_date' | 'end_date'
> & { team_ids: Id[]; member_user_ids: Id[]; ref_project_suggestion_id: Id }

export type ProjectUpdateBody = Partial<ProjectFields> & ContextChange
export type ProjectCreateBody = Pick<ProjectFields, 'name' | 'status_id' | 'team_ids'> &
  Partial<ProjectFields> & { context?: EntityReference[] }
