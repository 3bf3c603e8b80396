import type { Id, Task, TaskStatus } from '~/api/index.ts'
import type { CacheUpdates, OperationCaches } from '~/api/caches.ts'

/** Keeps every screen that shows tasks in step with a change. Nothing uncached is created. */

type Change<Item> = (cached: Item) => Item

export function patchTaskInCaches(caches: CacheUpdates, workspace_id: Id, task_id: Id, change: Change<Task>): void {
  const path = { workspace_id }
  caches.update('fetchTask', { path: { workspace_id, task_id } }, change)
  caches.updateItems('listTasks', { path }, (task) => (task.id === task_id ? change(task) : task))
  caches.updateItems('searchTasks', { path }, (hit) =>
    hit.item.id === task_id ? { ...hit, item: change(hit.item) } : hit,
  )
}

export const setTaskInCaches = (
  caches: OperationCaches,
  task: Task,
  change: Change<Task> = (cached) => ({ ...cached, ...task }),
): void => patchTaskInCaches(caches, task.workspace_id, task.id, change)

export const invalidateTaskLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listTasks', 'searchTasks', 'searchWorkspace', 'fetchEntitySuggestions'], {
    path: { workspace_id },
  })

export function invalidateWorkspaceTasks(caches: OperationCaches, workspace_id: Id): void {
  caches.invalidate(['fetchTask'], { path: { workspace_id } })
  invalidateTaskLists(caches, workspace_id)
}

export function invalidateTask(caches: OperationCaches, workspace_id: Id, task_id: Id): void {
  caches.invalidate(['fetchTask', 'listTaskActivities'], { path: { workspace_id, task_id } })
  invalidateTaskLists(caches, workspace_id)
}

export function patchTaskStatusInCaches(
  caches: OperationCaches,
  status: TaskStatus,
  change: Change<TaskStatus> = () => status,
): void {
  const { workspace_id, id } = status
  caches.update('fetchTaskStatus', { path: { workspace_id, task_status_id: id } }, change)
  caches.updateItems('listTaskStatuses', { path: { workspace_id } }, (cached) =>
    cached.id === id ? change(cached) : cached,
  )
}
