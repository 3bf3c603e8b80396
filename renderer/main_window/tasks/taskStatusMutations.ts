/*
 * Hooks that create, change, mark as duplicate and delete task statuses, and bring the caches in
 * line once the server has agreed. The success handlers first write or remove the status itself,
 * then invalidate the lists that could still show what was there before.
 */
import { api, type TaskStatus } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { useSendOnce } from '../core/query/useSendOnce.ts'
import { invalidateWorkspaceTasks, patchTaskStatusInCaches } from './taskCaches.ts'

/**
 * Unlike the other hooks here, this one leaves the cached tasks alone and invalidates only the
 * status lists: no task can have a status that was just made.
 */
export function useCreateTaskStatusMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createTeamTaskStatus', {
    readNewest: async ({ path: { workspace_id, team_id } }, options) =>
      (await api.listTaskStatuses({ ...options, path: { workspace_id }, query: { team_id } })).data.items,
    onSuccess: (status) => {
      patchTaskStatusInCaches(caches, status)
      caches.invalidate(['listTaskStatuses'], { path: { workspace_id: status.workspace_id } })
    },
  })
}

export function useUpdateTaskStatusMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateTaskStatus', {
    onSuccess: (status) => {
      patchTaskStatusInCaches(caches, status)
      invalidateWorkspaceTasks(caches, status.workspace_id)
    },
  })
}

/** The status that was it before changes too. */
export function useMarkTaskStatusAsDuplicateMutation() {
  const caches = useOperationCaches()
  return useApiMutation('markTaskStatusAsDuplicate', {
    onSuccess: (statuses, { path }) => {
      // The answer is a list, because more than one status can change, and each goes into the
      // caches by itself.
      for (const status of statuses) patchTaskStatusInCaches(caches, status)
      invalidateWorkspaceTasks(caches, path.workspace_id)
    },
  })
}

export function useDeleteTaskStatusMutation({ workspace_id, id }: Pick<TaskStatus, 'workspace_id' | 'id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteTaskStatus', {
    onSuccess: () => {
      // Removed, not invalidated: reading it again would ask for a status that is gone.
      caches.remove('fetchTaskStatus', { path: { workspace_id, task_status_id: id } })
      caches.invalidate(['listTaskStatuses'], { path: { workspace_id } })
      invalidateWorkspaceTasks(caches, workspace_id)
    },
  })
}
