import type { Accessory, Id, Sorted, Timestamp, WorkspaceReference } from './base.ts'
import type { EntityReference } from './entity.ts'
import type { UserSummary } from './people.ts'
import type { ProjectStatus } from './projects.ts'
import type { ContextChange, Priority, Status, StatusCategory } from './work.ts'
import type { Team } from './workspaces.ts'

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

/** A relation as it reads from the task that was asked for. */
export interface TaskRelation {
  id: Id
  /** The owner, which may be the other task. */
  task_id: Id
  related_task_id: Id
  relation_type: TaskRelationType
  /** The other task; null when the user may not see it. */
  linked_task: Task | null
}

export interface TaskSubscriber {
  user: UserSummary
}
