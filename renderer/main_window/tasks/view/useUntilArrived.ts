/*
 * Holds back a lane's new list while a task that left it is still on its way to another lane. The
 * last list shown is kept in state, and each change in the query cache checks again whether the
 * wait is over.
 */
import { useMemo, useState, useSyncExternalStore } from 'react'
import { notifyManager, useQueryClient, type InfiniteData } from '@tanstack/react-query'
import type { PagedResponse, Task } from '~/api/index.ts'
import { pagedQueries } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { statusLaneId } from '../statusLanes.ts'
import type { LaneProps } from './LaneTasks.tsx'

/**
 * The tasks of a lane. One that has left it stays until its new lane, which is still being read, has it too: meanwhile it
 * would be nowhere, and with it the keyboard.
 */
export function useUntilArrived(tasks: Task[] | undefined, { workspaceId, lane, query }: LaneProps) {
  const client = useApiClient()
  const cache = useQueryClient()
  const [shown, setShown] = useState(tasks)

  // The new lane's key is this lane's query with the task's new status, so the other filters must
  // stay for it to be found. If that lane isn't mounted or isn't fetching, the answer is false, so
  // a read that failed can't hold the old list forever.
  const isOnItsWay = ({ id, status }: Task): boolean => {
    const newLane = { ...query, status_name: status.name, status_category: status.category }
    const { queryKey } = pagedQueries.listTasks({ client, path: { workspace_id: workspaceId }, query: newLane })
    const read = cache.getQueryCache().find<InfiniteData<PagedResponse<Task>>>({ queryKey })
    if (!read?.isActive() || read.state.fetchStatus !== 'fetching') return false
    return !read.state.data?.pages.some(({ items }) => items.some((task) => task.id === id))
  }
  const isWaiting = () =>
    shown !== tasks &&
    tasks !== undefined &&
    shown !== undefined &&
    shown.some(
      (task) => statusLaneId(task.status) !== lane.id && !tasks.some(({ id }) => id === task.id) && isOnItsWay(task),
    )
  const follow = useMemo(
    () => (onChange: () => void) => cache.getQueryCache().subscribe(notifyManager.batchCalls(onChange)),
    [cache],
  )
  // While it waits, shown is left alone and so remains the list to compare with. Afterwards it is
  // set during render, which settles once both are equal.
  if (useSyncExternalStore(follow, isWaiting)) return shown
  if (shown !== tasks) setShown(tasks)
  return tasks
}
