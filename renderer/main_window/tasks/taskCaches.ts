/*
 * Writes changes into cached tasks, task lists, search hits and statuses, and marks reads that may
 * have become wrong as stale. The patch functions run a change function on the matching cached
 * record and pass the other items of a list through untouched. Moving a task works on the loaded
 * pages of its status only, by finding one of its new neighbours. The invalidating functions build
 * on one another: a single task or a whole workspace also takes in the lists and searches.
 */
import type { BodyOf, Id, operations, Task, TaskStatus } from '~/api/index.ts'
import type { CacheUpdates, OperationCaches } from '~/api/caches.ts'

/** Keeps every screen that shows tasks in step with a change. Nothing uncached is created. */

type Change<Item> = (cached: Item) => Item

export function patchTaskInCaches(caches: CacheUpdates, workspace_id: Id, task_id: Id, change: Change<Task>): void {
  const path = { workspace_id }
  caches.update('fetchTask', { path: { workspace_id, task_id } }, change)
  caches.updateItems('listTasks', { path }, (task) => (task.id === task_id ? change(task) : task))
  // A search hit wraps its task in `item`, so the change goes inside and the hit's other fields
  // stay.
  caches.updateItems('searchTasks', { path }, (hit) =>
    hit.item.id === task_id ? { ...hit, item: change(hit.item) } : hit,
  )
}

/**
 * The default merges the task over the cached one, so fields that only the cached record has
 * survive.
 */
export const setTaskInCaches = (
  caches: OperationCaches,
  task: Task,
  change: Change<Task> = (cached) => ({ ...cached, ...task }),
): void => patchTaskInCaches(caches, task.workspace_id, task.id, change)

/** Puts a task between its new neighbours in the lists of its status. Without any, only reading them again tells its place. */
export function moveTaskInCaches(
  caches: OperationCaches,
  task: Task,
  { previous_task_id, next_task_id }: BodyOf<typeof operations.reorderTask>,
): void {
  const { workspace_id, status } = task
  const query = { status_name: status.name, status_category: status.category }
  caches.update('listTasks', { path: { workspace_id }, query }, (cached) => {
    // One loaded neighbour is enough, whichever of the two comes first in the pages.
    const neighbour = cached.pages
      .flatMap(({ items }) => items)
      .find(({ id }) => id === previous_task_id || id === next_task_id)
    if (!neighbour) return undefined
    const pages = cached.pages.map((page) => {
      // The task leaves every page before it is inserted, or a move from one page to another would
      // show it twice.
      const others = page.items.filter(({ id }) => id !== task.id)
      // Filtering keeps the same objects, so `indexOf` finds the neighbour on its own page and
      // gives -1 on the others.
      const place = others.indexOf(neighbour)
      if (place < 0) return { ...page, items: others }
      // With others A, B, C and B as the previous task, the place is 1 and the task goes in at 2:
      // A, B, task, C. With B as the next task it goes in at 1: A, task, B, C.
      return { ...page, items: others.toSpliced(neighbour.id === previous_task_id ? place + 1 : place, 0, task) }
    })
    return { ...cached, pages }
  })
}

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

/**
 * Unlike `setTaskInCaches`, the default replaces the cached status whole and merges nothing.
 */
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
