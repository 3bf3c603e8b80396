import type { TaskStatus } from '~/api/index.ts'
import { useApiMutation } from '../core/query/useOperation.ts'
import { useTaskCaches } from './taskCaches.ts'

export function useCreateTaskStatusMutation() {
  const caches = useTaskCaches()
  return useApiMutation('createTeamTaskStatus', {
    onSuccess: (status) => {
      caches.patchTaskStatusInCaches(status)
      caches.invalidateTaskStatusLists(status.workspace_id)
    },
  })
}

export function useUpdateTaskStatusMutation() {
  const caches = useTaskCaches()
  return useApiMutation('updateTaskStatus', {
    onSuccess: (status) => {
      caches.patchTaskStatusInCaches(status)
      caches.invalidateWorkspaceTasks(status.workspace_id)
    },
  })
}

/** The status that was it before changes too. */
export function useMarkTaskStatusAsDuplicateMutation() {
  const caches = useTaskCaches()
  return useApiMutation('markTaskStatusAsDuplicate', {
    onSuccess: (statuses, { path }) => {
      for (const status of statuses) caches.patchTaskStatusInCaches(status)
      caches.invalidateWorkspaceTasks(path.workspace_id)
    },
  })
}

export function useDeleteTaskStatusMutation(status: TaskStatus) {
  const caches = useTaskCaches()
  return useApiMutation('deleteTaskStatus', { onSuccess: () => caches.removeTaskStatus(status) })
}
