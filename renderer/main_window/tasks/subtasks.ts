import type { Task } from '~/api/index.ts'

/** A task that is a subtask of another may: linking moves it. */
export const canLinkAsSubtask = (
  parent: Pick<Task, 'id' | 'parent_task'>,
  candidate: Pick<Task, 'id' | 'parent_task' | 'capabilities'>,
): boolean =>
  candidate.capabilities.can_update &&
  candidate.id !== parent.id &&
  candidate.id !== parent.parent_task?.id &&
  candidate.parent_task?.id !== parent.id
