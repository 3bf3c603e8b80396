/*
 * Offers the hooks that create, update, delete, reorder and relate tasks, and brings the caches in
 * step once the service has answered. Where the answer is a task, it is written into the cached
 * records first and the workspace's tasks are invalidated after, so screens have the new values
 * while lists are read again. Only updating also shows its change before the answer. Creating goes
 * through `useSendOnce`, which is given a way to read the newest records.
 */
import { api, type Id, type Task } from '~/api/index.ts'
import type { OperationCaches } from '~/api/caches.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { NEWEST_FIRST, useSendOnce } from '../core/query/useSendOnce.ts'
import { withGivenFields } from '../core/query/withGivenFields.ts'
import { keptAttachments, keptContext } from './context/workContext.ts'
import { invalidateWorkspaceTasks, moveTaskInCaches, patchTaskInCaches, setTaskInCaches } from './taskCaches.ts'

export function useCreateTaskMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createTask', {
    // Reads only the new task's team, with the newest first.
    async readNewest({ path, body: { team_id } }, options) {
      return (await api.listTasks({ ...options, path, query: { ...NEWEST_FIRST, team_id } })).data.items
    },
    onSuccess: (task) => {
      setTaskInCaches(caches, task)
      invalidateWorkspaceTasks(caches, task.workspace_id)
    },
  })
}

/** Shows all but a new status, whose record comes with the answer. */
export function useUpdateTaskMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateTask', {
    // Writes go through `early` and not `caches`: a refusal takes them back.
    showEarly(early, { path, body }) {
      patchTaskInCaches(early, path.workspace_id, path.task_id, (task) => withGivenFields(task, body, 'status_id'))
      // Only removals show early; what is newly linked appears when the list is read again after
      // the answer.
      if (body.unlinking_attachment_ids)
        early.update('listTaskAttachments', { path }, (all) => keptAttachments(all, body))
      if (body.unlinking_context) early.update('listTaskContext', { path }, (all) => keptContext(all, body))
    },
    onSuccess: async (task, { path, body }) => {
      // The answer brings the records that the early change could not fill in, such as the status
      // and the assignee.
      setTaskInCaches(caches, task)
      invalidateWorkspaceTasks(caches, task.workspace_id)
      caches.invalidate(['listTaskActivities'], { path })
      // A list is read again only if the body linked or unlinked something of its kind. Otherwise
      // the entry is a falsy value, which `Promise.all` takes as done.
      await Promise.all([
        (body.linking_attachments || body.unlinking_attachment_ids) &&
          caches.readAgain('listTaskAttachments', { path }),
        (body.linking_context || body.unlinking_context) && caches.readAgain('listTaskContext', { path }),
      ])
    },
  })
}

export function useDeleteTaskMutation(task: Pick<Task, 'workspace_id' | 'id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteTask', {
    onSuccess: () => {
      // The record goes first, because the next call invalidates every `fetchTask` of the
      // workspace and the deleted task should not be among them.
      caches.remove('fetchTask', { path: { workspace_id: task.workspace_id, task_id: task.id } })
      invalidateWorkspaceTasks(caches, task.workspace_id)
    },
  })
}

export function useReorderTaskMutation() {
  const caches = useOperationCaches()
  return useApiMutation('reorderTask', {
    onSuccess: (task, { body }) => {
      setTaskInCaches(caches, task)
      // The neighbours come from the request's body, the task from the answer. The task is moved
      // within the lists of the status it has in that answer.
      moveTaskInCaches(caches, task, body)
      invalidateWorkspaceTasks(caches, task.workspace_id)
    },
  })
}

function invalidateTaskRelations(caches: OperationCaches, workspace_id: Id, taskIds: Id[]): void {
  invalidateWorkspaceTasks(caches, workspace_id)
  // A relation shows on both of its tasks, so each has its list invalidated. The set drops a
  // repeated id.
  for (const task_id of new Set(taskIds)) caches.invalidate(['listTaskRelations'], { path: { workspace_id, task_id } })
}

/** For a screen that relates many tasks. */
export function useCreateTaskRelationInWorkspaceMutation(workspaceId: Id) {
  const caches = useOperationCaches()
  return useSendOnce('createTaskRelation', {
    readNewest: async ({ path }, options) => (await api.listTaskRelations({ ...options, path })).data,
    onSuccess: ({ task_id, related_task_id }) =>
      invalidateTaskRelations(caches, workspaceId, [task_id, related_task_id]),
  })
}

export const useCreateTaskRelationMutation = ({ workspace_id }: Pick<Task, 'workspace_id'>) =>
  useCreateTaskRelationInWorkspaceMutation(workspace_id)

/** The relation may be stored with the other of its two tasks: `otherId` is one that shows it, too. */
export function useDeleteTaskRelationInWorkspaceMutation(workspaceId: Id, otherId?: Id) {
  // With path task `t1` and `otherId` `t2`, both lists are invalidated. Without `otherId` the ids
  // are `t1` twice, which comes to one.
  const caches = useOperationCaches()
  return useApiMutation('deleteTaskRelation', {
    onSuccess: (_, { path }) => invalidateTaskRelations(caches, workspaceId, [path.task_id, otherId ?? path.task_id]),
  })
}

/**
 * The task on screen is passed as `otherId`, so its list is refreshed even if the path names the
 * other task.
 */
export const useDeleteTaskRelationMutation = ({ workspace_id, id }: Pick<Task, 'workspace_id' | 'id'>) =>
  useDeleteTaskRelationInWorkspaceMutation(workspace_id, id)

export function useUpdateTaskSubscribersMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateTaskSubscribers', {
    // The answer is the whole new list and replaces the cached one, with no further read.
    onSuccess: (subscribers, { path }) => caches.set('listTaskSubscribers', { path }, subscribers),
  })
}
