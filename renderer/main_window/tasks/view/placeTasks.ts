import type { Task } from '~/api/index.ts'
import { statusLaneId } from '../statusLanes.ts'

/** The tasks of a lane as the page has last read them. */
export interface LaneCopy {
  laneId: string
  tasks: readonly Task[]
  readAt: number
}

/**
 * What a lane shows, where each is read by itself: a task stands in the lane of its newest copy, or where it was until that
 * is read.
 */
export function placeTasks(lane: LaneCopy, others: readonly LaneCopy[], shown: readonly Task[]): readonly Task[] {
  const has = ({ tasks }: LaneCopy, { id }: Task) => tasks.some((task) => task.id === id)
  const isOlder = (task: Task, { readAt }: LaneCopy) =>
    readAt > lane.readAt || statusLaneId(task.status) !== lane.laneId
  const placed = lane.tasks.filter((task) => !others.some((other) => has(other, task) && isOlder(task, other)))
  for (const [index, task] of shown.entries()) {
    const next = others.find(({ laneId }) => laneId === statusLaneId(task.status))
    if (next && next.readAt < lane.readAt && !has(next, task) && !has(lane, task)) placed.splice(index, 0, task)
  }
  return placed
}
