import type { Id, Task, TaskRelation } from '~/api/index.ts'
import type { RelationCandidate, TimelineRelation } from '../timeline/relationGeometry.ts'
import type { TaskTimelineItem } from './taskTimelineItem.ts'

/** Drawn from the end of the task that comes first to the start of the one that waits for it. */
export interface TaskDependency extends TimelineRelation {
  kind: 'blocked_by'
  sourceItem: TaskTimelineItem
  targetItem: TaskTimelineItem
  taskRelation: TaskRelation
}

export interface TaskDependencies {
  relations: TaskDependency[]
  /** The tasks that start before what blocks them is due. */
  invalidItemIds: ReadonlySet<Id>
}

/** The relations of a task, as they read from its side. */
export interface TaskRelations {
  taskId: Id
  relations: readonly TaskRelation[] | undefined
}

/** When the blocking task is through, as far as its dates tell. */
function referenceDate(blocker: Task | undefined, linked: Task | null): number | null {
  const date = blocker?.due_at ?? linked?.due_at ?? blocker?.start_date ?? linked?.start_date
  return date ? Date.parse(date) : null
}

export function buildTaskDependencies(
  items: readonly TaskTimelineItem[],
  relationsOfTasks: readonly TaskRelations[],
): TaskDependencies {
  const itemsById = new Map(items.map((item) => [item.id, item]))
  const dependencies: TaskDependency[] = []
  const invalidItemIds = new Set<Id>()
  for (const { taskId, relations = [] } of relationsOfTasks) {
    const blocked = itemsById.get(taskId)
    if (!blocked) continue
    for (const relation of relations) {
      if (relation.relation_type !== 'blocked_by') continue
      // Either of the two may own the relation.
      const blocker = itemsById.get(relation.task_id === taskId ? relation.related_task_id : relation.task_id)
      const reference = referenceDate(blocker?.task, relation.linked_task)
      const start = blocked.startDate?.getTime()
      const invalid = start !== undefined && reference !== null && start < reference
      if (invalid) invalidItemIds.add(taskId)
      if (!blocker) continue
      dependencies.push({
        id: relation.id,
        kind: 'blocked_by',
        sourceItemId: blocker.id,
        sourceSide: 'end',
        targetItemId: taskId,
        targetSide: 'start',
        invalid,
        sourceItem: blocker,
        targetItem: blocked,
        taskRelation: relation,
      })
    }
  }
  return { relations: dependencies, invalidItemIds }
}

/** Which task would block which, wherever the user began to draw. */
export function dependencyEndpoints<Item extends TaskTimelineItem>({
  sourceItem,
  sourceSide,
  targetItem,
  targetSide,
}: RelationCandidate<Item>): { blocker: Item; blocked: Item } | null {
  if (sourceSide === targetSide) return null
  return sourceSide === 'end'
    ? { blocker: sourceItem, blocked: targetItem }
    : { blocker: targetItem, blocked: sourceItem }
}
