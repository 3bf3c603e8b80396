import type { Id, Task, TaskRelationType, TaskStatus } from '~/api/records.ts'

export interface TasksData {
  taskStatuses: TaskStatusRow[]
  tasks: TaskRow[]
  taskRelations: TaskRelationRow[]
}

export type TaskStatusRow = Omit<TaskStatus, 'capabilities'>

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
  attachment_ids: Id[]
  subscriber_ids: Id[]
}

export interface TaskRelationRow {
  id: Id
  task_id: Id
  related_task_id: Id
  relation_type: TaskRelationType
}
