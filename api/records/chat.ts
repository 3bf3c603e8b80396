import type { Id, Timestamp } from './base.ts'
import type { EntityItem } from './entities.ts'
import type { Project } from './projects.ts'
import type { Task } from './tasks.ts'

export type ThreadScopeItem =
  | { type: 'task'; data: Task }
  | { type: 'project'; data: Project }
  | { type: 'entity'; data: EntityItem }

export interface ChatThread {
  id: Id
  workspace_id: Id
  /** Empty until someone names it. */
  title: string
  current_message_id: Id | null
  /** What the thread was opened on; at most one of the ids below is set. */
  scope_item: ThreadScopeItem | null
  task_id: Id | null
  project_id: Id | null
  entity_id: Id | null
  updated_at: Timestamp
  capabilities: { can_create_message: boolean; can_update: boolean; can_delete: boolean }
}
