/*
 * Reconciles a lane's tasks with the copies other lanes hold in the query cache. useLaneCopies
 * watches the active task lists of the workspace; when one of them is read, usePlacedTasks runs
 * placeTasks again, starting from what the lane showed last.
 */
import { useCallback, useMemo, useState, useSyncExternalStore } from 'react'
import { matchQuery, notifyManager, useQueryClient, type InfiniteData } from '@tanstack/react-query'
import type { Id, PagedResponse, Task, TaskListQuery } from '~/api/index.ts'
import { joinPages } from '~/api/pagedList.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { statusLaneId } from '../statusLanes.ts'
import { placeTasks, type LaneCopy } from './placeTasks.ts'

/** The lanes near the view, and a text that changes whenever one of them has been read. */
function useLaneCopies(workspaceId: Id) {
  const client = useApiClient()
  const cache = useQueryClient().getQueryCache()
  const queryKey = useMemo(
    () => buildQueryKey('listTasks', { client, path: { workspace_id: workspaceId } }),
    [client, workspaceId],
  )
  // Kept stable by useCallback, as a new function would make useSyncExternalStore subscribe again
  // on each render.
  const follow = useCallback(
    (onChange: () => void) => {
      const tell = notifyManager.batchCalls(onChange)
      return cache.subscribe(({ query }) => matchQuery({ queryKey }, query) && tell())
    },
    [cache, queryKey],
  )
  const findLanes = () => cache.findAll({ queryKey, type: 'active' })
  // The read times joined into one string compare by value. A fresh array here would look like a
  // change at every check and render without end.
  const reads = useSyncExternalStore(follow, () =>
    findLanes()
      .map(({ state }) => state.dataUpdatedAt)
      .join(),
  )
  const readCopies = () =>
    findLanes().flatMap(({ queryKey: key, state }): LaneCopy[] => {
      const [{ query }] = key as [{ query?: TaskListQuery }]
      const { status_name: name, status_category: category } = query ?? {}
      const data = state.data as InfiniteData<PagedResponse<Task>> | undefined
      // A list without both status filters is no lane, and one without data has nothing to
      // compare.
      if (!data || !name || !category) return []
      return [{ laneId: statusLaneId({ name, category }), tasks: joinPages(data), readAt: state.dataUpdatedAt }]
    })
  return { reads, readCopies }
}

/** What a lane shows of the tasks that were read for it. */
export function usePlacedTasks(workspaceId: Id, laneId: string, tasks: readonly Task[] | undefined) {
  const { reads, readCopies } = useLaneCopies(workspaceId)
  const [last, setLast] = useState({ tasks, reads, placed: tasks })
  // The same input gives back the same array, so what depends on it isn't computed again.
  if (tasks === last.tasks && reads === last.reads) return last.placed
  const copies = readCopies()
  const lane = copies.find((copy) => copy.laneId === laneId)
  const others = copies.filter((copy) => copy !== lane)
  // Until the lane's own copy is in the cache there is no read time to compare, so its tasks pass
  // through as they are.
  const placed = tasks && lane ? placeTasks(lane, others, last.placed ?? []) : tasks
  // Set while rendering: React renders again at once, and then the check above holds and ends it.
  setLast({ tasks, reads, placed })
  return placed
}
