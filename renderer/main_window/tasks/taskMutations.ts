import { api, type Id, type Task, type TaskUpdate } from '~/api/index.ts'
import type { OperationCaches } from '~/api/caches.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { usePendingChanges } from '../core/query/usePendingChanges.ts'
import { useReadAgain } from '../core/query/useReadAgain.ts'
import { NEWEST_FIRST, useSendOnce } from '../core/query/useSendOnce.ts'
import {
  invalidateTask,
  invalidateWorkspaceTasks,
  patchTaskInCaches,
  setTaskInCaches,
  stopTaskReads,
} from './taskCaches.ts'

export function useCreateTaskMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createTask', {
    async readAlike({ path, body: { title, team_id } }, options) {
      const { data } = await api.listTasks({ ...options, path, query: { ...NEWEST_FIRST, team_id } })
      return data.items.filter((task) => task.title === title)
    },
    onSuccess: (task) => {
      setTaskInCaches(caches, task)
      invalidateWorkspaceTasks(caches, task.workspace_id)
    },
  })
}

/**
 * The task as it will be, as far as the change alone tells. Who it is assigned to and its project have records that only
 * the answer brings, and an emptied title isn't shown before the service has refused it.
 */
export function withTaskUpdate(task: Task, update: TaskUpdate): Task {
  const { assignee_id, project_id, priority, title } = update
  const next = { ...task }
  if (assignee_id !== undefined) {
    next.assignee_id = assignee_id
    if (assignee_id !== task.assignee_id) next.assignee = null
  }
  if (project_id !== undefined) {
    next.project_id = project_id
    if (project_id !== task.project_id) next.project = null
  }
  if (update.description !== undefined) next.description = update.description
  if (update.due_at !== undefined) next.due_at = update.due_at
  if (update.estimate !== undefined) next.estimate = update.estimate
  if (update.start_date !== undefined) next.start_date = update.start_date
  if (priority) next.priority = priority
  if (title) next.title = title
  return next
}

/** Shows most changes at once; a refused one is undone by reading the task again. */
export function useUpdateTaskMutation() {
  const caches = useOperationCaches()
  const readAgain = useReadAgain()
  const pendingChanges = usePendingChanges('updateTask')
  return useApiMutation('updateTask', {
    onMutate: ({ path, body }) => {
      stopTaskReads(caches, path.workspace_id, path.task_id)
      patchTaskInCaches(caches, path.workspace_id, path.task_id, (task) => withTaskUpdate(task, body))
    },
    onSuccess: async (task, variables) => {
      const { path, body } = variables
      const pending = pendingChanges(variables)
      setTaskInCaches(caches, task, (cached) => pending.reduce(withTaskUpdate, { ...cached, ...task }))
      // Whichever is answered last has everything read again.
      if (pending.length === 0) {
        invalidateWorkspaceTasks(caches, task.workspace_id)
        caches.invalidate(['listTaskActivities'], { path })
      }
      await Promise.all([
        (body.linking_attachments || body.unlinking_attachment_ids) && readAgain('listTaskAttachments', { path }),
        (body.linking_context || body.unlinking_context) && readAgain('listTaskContext', { path }),
      ])
    },
    onError: (_, { path }) => invalidateTask(caches, path.workspace_id, path.task_id),
  })
}

export function useDeleteTaskMutation(task: Pick<Task, 'workspace_id' | 'id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteTask', {
    onSuccess: () => {
      caches.remove('fetchTask', { path: { workspace_id: task.workspace_id, task_id: task.id } })
      invalidateWorkspaceTasks(caches, task.workspace_id)
    },
  })
}

export function useReorderTaskMutation() {
  const caches = useOperationCaches()
  return useApiMutation('reorderTask', {
    onSuccess: (task) => {
      setTaskInCaches(caches, task)
      invalidateWorkspaceTasks(caches, task.workspace_id)
    },
  })
}

function invalidateTaskRelations(caches: OperationCaches, workspace_id: Id, taskIds: Id[]): void {
  invalidateWorkspaceTasks(caches, workspace_id)
  for (const task_id of new Set(taskIds)) caches.invalidate(['listTaskRelations'], { path: { workspace_id, task_id } })
}

export function useCreateTaskRelationMutation({ workspace_id, id }: Pick<Task, 'workspace_id' | 'id'>) {
  const caches = useOperationCaches()
  return useApiMutation('createTaskRelation', {
    onSuccess: ({ task_id, related_task_id }) =>
      invalidateTaskRelations(caches, workspace_id, [id, task_id, related_task_id]),
  })
}

/** For a screen that relates many tasks. */
export function useCreateTaskRelationInWorkspaceMutation(workspaceId: Id) {
  const caches = useOperationCaches()
  return useApiMutation('createTaskRelation', {
    onSuccess: ({ task_id, related_task_id }) =>
      invalidateTaskRelations(caches, workspaceId, [task_id, related_task_id]),
  })
}

export function useDeleteTaskRelationMutation({ workspace_id, id }: Pick<Task, 'workspace_id' | 'id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteTaskRelation', {
    onSuccess: (_, { path }) => invalidateTaskRelations(caches, workspace_id, [id, path.task_id]),
  })
}

export function useDeleteTaskRelationInWorkspaceMutation(workspaceId: Id) {
  const caches = useOperationCaches()
  return useApiMutation('deleteTaskRelation', {
    onSuccess: (_, { path }) => invalidateTaskRelations(caches, workspaceId, [path.task_id]),
  })
}

export function useUpdateTaskSubscribersMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateTaskSubscribers', {
    onSuccess: (subscribers, { path }) => caches.set('listTaskSubscribers', { path }, subscribers),
  })
}
