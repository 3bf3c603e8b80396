import type { Id, Task, TaskStatus } from '~/api/index.ts'
import type { DndListDropEvent } from '~/ui/dnd-list/DndList.tsx'
import { statusLaneId } from '../statusLanes.ts'

interface TaskMove {
  status_id: Id
  previous_task_id: Id | null
  next_task_id: Id | null
}

type TaskDropEvent = Pick<
  DndListDropEvent<Task>,
  'item' | 'previousItemId' | 'nextItemId' | 'targetGroupId' | 'targetItems' | 'isMoving'
>

interface Rules {
  /** Every team's statuses. */
  statuses: readonly TaskStatus[]
  sortActive: boolean
}

/** What a drop asks of the service; nothing when it changes nothing, or why it can't be. */
export function readTaskDrop(
  drop: TaskDropEvent,
  { statuses, sortActive }: Rules,
): TaskMove | 'no-status' | 'sorted' | null {
  const { item: task, previousItemId, nextItemId, targetGroupId, isMoving } = drop
  const isPutBack = previousItemId === task.id || nextItemId === task.id
  // Where it still is by what the page shows, but not by what it was last told to do.
  if (isPutBack && !isMoving) return null

  const moves = statusLaneId(task.status) !== targetGroupId
  const status_id = moves
    ? statuses.find((status) => status.team_id === task.team.id && statusLaneId(status) === targetGroupId)?.id
    : task.status_id
  if (status_id === undefined) return 'no-status'
  if (sortActive) return moves || isMoving ? { status_id, previous_task_id: null, next_task_id: null } : 'sorted'
  if (!moves && !isMoving && !changesPlace(drop)) return null
  return {
    status_id,
    previous_task_id: previousItemId === task.id ? neighbourOf(drop, -1) : previousItemId,
    next_task_id: nextItemId === task.id ? neighbourOf(drop, 1) : nextItemId,
  }
}

function neighbourOf({ item, targetItems = [] }: TaskDropEvent, step: 1 | -1): Id | null {
  const index = targetItems.findIndex(({ id }) => id === item.id)
  return index < 0 ? null : (targetItems[index + step]?.id ?? null)
}

function changesPlace(drop: TaskDropEvent): boolean {
  const { item, previousItemId, nextItemId, targetItems } = drop
  if (!targetItems?.some(({ id }) => id === item.id)) return true
  return neighbourOf(drop, -1) !== previousItemId || neighbourOf(drop, 1) !== nextItemId
}
