import { useEffect } from 'react'
import { useQueryClient, type UseInfiniteQueryResult } from '@tanstack/react-query'
import type { Id, Status, Task, TaskListQuery } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { takeOut, type TaskPages } from '../placeMovedTask.ts'

const fits = ({ name, category }: Status, { status_name = name, status_category = category }: TaskListQuery = {}) =>
  status_name === name && status_category === category

/**
 * A task that has moved stands in its new lane alone, though the old one, whose pages are read one after the other, may
 * not have been read again yet: it is taken out of each older list that is kept to another status.
 */
export function useNewestLane(
  workspaceId: Id,
  { data, dataUpdatedAt }: Pick<UseInfiniteQueryResult<TaskPages>, 'data' | 'dataUpdatedAt'>,
): void {
  const client = useApiClient()
  const cache = useQueryClient()
  useEffect(() => {
    if (!data) return
    const statuses = new Map(data.pages.flatMap(({ items }) => items.map(({ id, status }) => [id, status])))
    const queryKey = buildQueryKey('listTasks', { client, path: { workspace_id: workspaceId } })
    for (const query of cache.getQueryCache().findAll({ queryKey })) {
      const { data: older, dataUpdatedAt: updatedAt } = query.state as { data?: TaskPages; dataUpdatedAt: number }
      if (!older || updatedAt >= dataUpdatedAt) continue
      const [{ query: filter }] = query.queryKey as [{ query?: TaskListQuery }]
      const hasMoved = ({ id }: Task) => statuses.has(id) && !fits(statuses.get(id)!, filter)
      const left = takeOut(older, hasMoved)
      if (left !== older) cache.setQueryData(query.queryKey, left, { updatedAt })
    }
    // Only what a read has brought counts, and not that it was the same once more.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [data])
}
