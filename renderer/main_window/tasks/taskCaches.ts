import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import type { ApiClient, Id, Task, TaskStatus, TaskSubscriber } from '~/api/index.ts'
import { operationCaches } from '~/api/caches.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'

type Change<Item> = (cached: Item) => Item
interface TaskPath {
  workspace_id: Id
  task_id: Id
}

/** Keeps every screen that shows tasks in step with a change. Nothing uncached is created. */
export function taskCaches(client: ApiClient, cache: QueryClient) {
  const caches = operationCaches(client, cache)

  function patchTaskInCaches(workspaceId: Id, taskId: Id, change: Change<Task>): void {
    const path = { workspace_id: workspaceId }
    caches.update('fetchTask', { path: { ...path, task_id: taskId } }, change)
    caches.updateItems('listTasks', { path }, (task) => (task.id === taskId ? change(task) : task))
    caches.updateItems('searchTasks', { path }, (hit) =>
      hit.item.id === taskId ? { ...hit, item: change(hit.item) } : hit,
    )
  }

  const invalidateTaskLists = (workspace_id: Id) =>
    caches.invalidate(['listTasks', 'searchTasks', 'searchWorkspace'], { path: { workspace_id } })

  function invalidateWorkspaceTasks(workspace_id: Id): void {
    caches.invalidate(['fetchTask'], { path: { workspace_id } })
    invalidateTaskLists(workspace_id)
  }

  return {
    patchTaskInCaches,
    invalidateTaskLists,
    invalidateWorkspaceTasks,

    setTaskInCaches(task: Task, change: Change<Task> = (cached) => ({ ...cached, ...task })): void {
      patchTaskInCaches(task.workspace_id, task.id, change)
    },

    /** Before a change is shown that the service hasn't accepted yet. */
    stopTaskReads(path: TaskPath): void {
      const { workspace_id } = path
      void caches.stopReads('fetchTask', { path })
      void caches.stopReads('listTasks', { path: { workspace_id } })
      void caches.stopReads('searchTasks', { path: { workspace_id } })
    },

    invalidateTask(workspace_id: Id, task_id: Id): void {
      caches.invalidate(['fetchTask', 'listTaskActivities'], { path: { workspace_id, task_id } })
      invalidateTaskLists(workspace_id)
    },

    invalidateTaskActivities: (path: TaskPath) => caches.invalidate(['listTaskActivities'], { path }),

    removeTask({ workspace_id, id }: Pick<Task, 'workspace_id' | 'id'>): void {
      caches.remove('fetchTask', { path: { workspace_id, task_id: id } })
      invalidateWorkspaceTasks(workspace_id)
    },

    /** Lasts until the task's files or related items have been read again. */
    refetch: (id: 'listTaskAttachments' | 'listTaskContext', path: TaskPath): Promise<void> =>
      cache.invalidateQueries({ queryKey: buildQueryKey(id, { client, path }) }),

    invalidateTaskRelations(workspace_id: Id, taskIds: Id[]): void {
      invalidateWorkspaceTasks(workspace_id)
      for (const task_id of new Set(taskIds)) {
        caches.invalidate(['listTaskRelations'], { path: { workspace_id, task_id } })
      }
    },

    setTaskSubscribersInCache: (path: TaskPath, subscribers: TaskSubscriber[]) =>
      caches.set('listTaskSubscribers', { path }, subscribers),

    patchTaskStatusInCaches(status: TaskStatus, change: Change<TaskStatus> = () => status): void {
      const path = { workspace_id: status.workspace_id }
      caches.update('fetchTaskStatus', { path: { ...path, task_status_id: status.id } }, change)
      caches.updateItems('listTaskStatuses', { path }, (cached) => (cached.id === status.id ? change(cached) : cached))
    },

    invalidateTaskStatusLists: (workspace_id: Id) =>
      caches.invalidate(['listTaskStatuses'], { path: { workspace_id } }),

    removeTaskStatus({ workspace_id, id }: TaskStatus): void {
      caches.remove('fetchTaskStatus', { path: { workspace_id, task_status_id: id } })
      caches.invalidate(['listTaskStatuses'], { path: { workspace_id } })
      invalidateWorkspaceTasks(workspace_id)
    },
  }
}

export const useTaskCaches = () => taskCaches(useApiClient(), useQueryClient())
