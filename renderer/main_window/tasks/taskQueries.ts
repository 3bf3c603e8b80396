/*
 * Gives components their reads of tasks and of what belongs to a task: statuses, relations,
 * activities, attachments, subscribers and context. Most hooks only shape the path and query for
 * `useApiQuery`, or for `useApiPages` where the answer comes in pages. Two go further: one fills
 * the cache before a picker is opened, the other reads the relations of many tasks at once. The
 * mutations reach these same reads by operation name and path, so both sides must use the same
 * names.
 */
import { useEffect } from 'react'
import { useQueries, useQueryClient, type UseQueryResult } from '@tanstack/react-query'
import type { Id, Task, TaskFilter, TaskListQuery, TaskRelation } from '~/api/index.ts'
import { queries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { SHARED_READ } from '../core/query/queryClient.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useApiPages, useApiQuery } from '../core/query/useOperation.ts'
import { prepareMembers } from '../workspaces/usePickerMembers.tsx'

/**
 * Turns the two ids into the path names that the cache functions also use for a single task.
 */
const pathOf = (workspaceId: Id, taskId: Id) => ({ path: { workspace_id: workspaceId, task_id: taskId } })

export const useTaskQuery = (workspaceId: Id, taskId: Id, settings?: QuerySettings<'fetchTask'>) =>
  useApiQuery('fetchTask', pathOf(workspaceId, taskId), settings)

/**
 * Lists with different queries are separate reads, yet a change to a task is patched into all that
 * are cached for the workspace.
 */
export const useTasksQuery = (
  workspaceId: Id,
  query?: TaskListQuery & { page_size?: number },
  settings?: PagedQuerySettings<'listTasks'>,
) => useApiPages('listTasks', { path: { workspace_id: workspaceId }, query }, settings)

/**
 * The items are hits with the task in `item`, not bare tasks as in `useTasksQuery`.
 */
export const useTaskSearchQuery = (
  workspaceId: Id,
  query?: TaskFilter & { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'searchTasks'>,
) => useApiPages('searchTasks', { path: { workspace_id: workspaceId }, query }, settings)

/** The statuses of one team, or of all. */
export const useTaskStatusesQuery = (
  workspaceId: Id,
  query?: { team_id?: Id },
  settings?: QuerySettings<'listTaskStatuses'>,
) => useApiQuery('listTaskStatuses', { path: { workspace_id: workspaceId }, query }, { ...SHARED_READ, ...settings })

/** The same read with the statuses alone as its data. */
export function useTaskStatusItemsQuery(...read: Parameters<typeof useTaskStatusesQuery>) {
  // `data` is undefined until the first answer. Callers get just these three fields; whoever needs
  // more of the result uses `useTaskStatusesQuery`.
  const { data, error, isPending } = useTaskStatusesQuery(...read)
  return { data: data?.items, error, isPending }
}

/** Has what a row's pickers offer ready before one of them is opened. All rows share these reads. */
export function usePreparedPickers({ workspace_id, team }: Pick<Task, 'workspace_id' | 'team'>): void {
  const client = useApiClient()
  const cache = useQueryClient()
  // Depends on the team's id and not on the `team` object, so a row whose task was replaced by a
  // patched copy does not start over.
  useEffect(() => {
    // Must ask with the same path and query as a picker does through `useTaskStatusesQuery`, or
    // the picker would not find this read in the cache.
    const statuses = queries.listTaskStatuses({ client, path: { workspace_id }, query: { team_id: team.id } })
    // Nothing waits for it: `prefetchQuery` puts its result in the cache and does not throw when
    // the read fails, so a picker simply reads for itself later.
    void cache.prefetchQuery({ ...statuses, ...SHARED_READ })
    prepareMembers(client, cache, workspace_id)
  }, [client, cache, workspace_id, team.id])
}

export const useTaskRelationsQuery = (workspaceId: Id, taskId: Id, settings?: QuerySettings<'listTaskRelations'>) =>
  useApiQuery('listTaskRelations', pathOf(workspaceId, taskId), settings)

/** One result for each task, in their order; `combine` makes something of them that stays the same until they change. */
export function useTaskRelationsForTasks<Combined = UseQueryResult<TaskRelation[]>[]>(
  tasks: { workspaceId: Id; taskId: Id }[],
  combine?: (results: UseQueryResult<TaskRelation[]>[]) => Combined,
): Combined {
  const client = useApiClient()
  // The number of tasks may change between renders, which rules out calling
  // `useTaskRelationsQuery` in a loop. Each read has the same path as that hook's, so invalidating
  // one task's relations reaches it here too. Without `combine` the result is the plain array of
  // query results, which is the default of `Combined`.
  return useQueries({
    queries: tasks.map(({ workspaceId, taskId }) =>
      queries.listTaskRelations({ client, ...pathOf(workspaceId, taskId) }),
    ),
    combine: combine as (results: UseQueryResult<TaskRelation[]>[]) => Combined,
  })
}

/**
 * Paged, unlike the other reads of a single task here. Updating the task invalidates it, as each
 * change may add an entry.
 */
export const useTaskActivitiesQuery = (
  workspaceId: Id,
  taskId: Id,
  query?: { page_size?: number },
  settings?: PagedQuerySettings<'listTaskActivities'>,
) => useApiPages('listTaskActivities', { ...pathOf(workspaceId, taskId), query }, settings)

/**
 * Updating a task reads this again when the body links or unlinks attachments, and hides unlinked
 * ones before the answer.
 */
export const useTaskAttachmentsQuery = (workspaceId: Id, taskId: Id, settings?: QuerySettings<'listTaskAttachments'>) =>
  useApiQuery('listTaskAttachments', pathOf(workspaceId, taskId), settings)

/**
 * `useUpdateTaskSubscribersMutation` writes its answer straight into this read, so both must hold
 * the same kind of list.
 */
export const useTaskSubscribersQuery = (workspaceId: Id, taskId: Id, settings?: QuerySettings<'listTaskSubscribers'>) =>
  useApiQuery('listTaskSubscribers', pathOf(workspaceId, taskId), settings)

/** The task's related items. */
export const useTaskContextQuery = (workspaceId: Id, taskId: Id, settings?: QuerySettings<'listTaskContext'>) =>
  useApiQuery('listTaskContext', pathOf(workspaceId, taskId), settings)
