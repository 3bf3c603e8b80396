/*
 * Asks for the relations of those tasks that count at least one blocker, and builds the
 * dependencies among the given items from them. Results are matched to tasks by position, so the
 * ids must keep the order of the queries.
 */
import { useMemo } from 'react'
import type { UseQueryResult } from '@tanstack/react-query'
import type { TaskRelation } from '~/api/index.ts'
import { useTaskRelationsForTasks } from '../../../tasks/taskQueries.ts'
import { buildTaskDependencies, type TaskDependencies } from './taskDependencies.ts'
import type { TaskTimelineItem } from './taskTimelineItem.ts'

const dataOf = (results: UseQueryResult<TaskRelation[]>[]) => results.map(({ data }) => data)

/** Reads the relations of the blocked tasks alone. */
export function useProjectTaskDependencies(items: readonly TaskTimelineItem[]): TaskDependencies {
  const blocked = items.filter(({ task }) => task.relation_counts.blocked_by > 0)
  const relations = useTaskRelationsForTasks(
    blocked.map(({ task }) => ({ workspaceId: task.workspace_id, taskId: task.id })),
    dataOf,
  )
  // A string compares by value, whereas the filtered array is a new one at each render and would
  // defeat the memo.
  const blockedIds = blocked.map(({ id }) => id).join(' ')
  return useMemo(() => {
    const taskIds = blockedIds ? blockedIds.split(' ') : []
    return buildTaskDependencies(
      items,
      taskIds.map((taskId, index) => ({ taskId, relations: relations[index] })),
    )
  }, [items, blockedIds, relations])
}
