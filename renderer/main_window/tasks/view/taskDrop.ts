/*
 * Turns the end of a drag into the status and neighbours to send, or into the reason why nothing
 * is sent. The lane decides first, then sorting, and the place within the lane counts only when
 * neither has settled it.
 */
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
  'item' | 'previousItemId' | 'nextItemId' | 'targetGroupId' | 'targetItems'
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
  const { item: task, previousItemId: previous_task_id, nextItemId: next_task_id, targetGroupId } = drop
  // Dropped on its own edge, a task is named as its own neighbour, which is no move.
  if (previous_task_id === task.id || next_task_id === task.id) return null

  const moves = statusLaneId(task.status) !== targetGroupId
  // Teams can share a lane, so the id must come from the task's own team; a team without that
  // status gives undefined.
  const status_id = moves
    ? statuses.find((status) => status.team_id === task.team.id && statusLaneId(status) === targetGroupId)?.id
    : task.status_id
  if (status_id === undefined) return 'no-status'
  if (!moves && sortActive) return 'sorted'
  if (!moves && !changesPlace(drop)) return null
  return { status_id, previous_task_id, next_task_id }
}

/**
 * In [a, b, c], b between a and c has not moved. Past either end idAt gives null, like a missing
 * neighbour in the drop, and an item that isn't in the list counts as moved.
 */
function changesPlace({ item, previousItemId, nextItemId, targetItems = [] }: TaskDropEvent): boolean {
  const index = targetItems.findIndex(({ id }) => id === item.id)
  const idAt = (place: number) => targetItems[place]?.id ?? null
  return index < 0 || idAt(index - 1) !== previousItemId || idAt(index + 1) !== nextItemId
}
