/*
 * Gives the lanes inside it drag and drop, and turns a drop into a request or a message.
 * `readTaskDrop` judges the event by the statuses and the sorting, and gives the body to send, a
 * reason to refuse, or nothing. The functions at the top tell the list a task's id, its lane and
 * whether it may be dragged.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Task, TaskStatus } from '~/api/index.ts'
import { DndList, type DndListDropEvent, type DndListProps } from '~/ui/dnd-list/DndList.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { statusLaneId } from '../statusLanes.ts'
import { useReorderTaskMutation } from '../taskMutations.ts'
import { moveAmongTasks } from './moveAmongTasks.ts'
import { readTaskDrop } from './taskDrop.ts'

export interface TaskDragProviderProps extends Pick<DndListProps<Task>, 'axis' | 'renderOverlay'> {
  /** Every team's statuses. */
  statuses: readonly TaskStatus[]
  /** The lists are sorted by a field: a task has no place of its own then. */
  sortActive: boolean
  children: ReactNode
}

const getItemId = (task: Task) => task.id
/**
 * Has to give the same id as the lane's own `groupId`, or the list couldn't match a task with the
 * lane it stands in.
 */
const getItemGroupId = (task: Task) => statusLaneId(task.status)
const canDrag = (task: Task) => task.capabilities.can_update

/** Moves tasks to other lanes and places. */
export function TaskDragProvider({ statuses, sortActive, axis, renderOverlay, children }: TaskDragProviderProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  const { mutateAsync } = useReorderTaskMutation()

  const handleDrop = async (event: DndListDropEvent<Task>): Promise<void> => {
    const drop = readTaskDrop(event, { statuses, sortActive })
    if (drop === 'no-status') {
      toasts.add({
        title: t`Can't move task`,
        description: t`The task's team has no status in that group.`,
        type: 'danger',
      })
    } else if (drop === 'sorted') {
      toasts.add({ title: t`Can't reorder while sorting`, description: t`Clear sorting to reorder tasks manually.` })
    } else if (drop) {
      // What is left is the body of the request. A drop that gives nothing falls through all
      // branches: no request, no message.
      const { workspace_id, id: task_id } = event.item
      try {
        await mutateAsync({ path: { workspace_id, task_id }, body: drop })
      } catch (error) {
        // Caught here, so that a failed move is shown to the user and doesn't reject the promise
        // that `onDrop` returns.
        showFailure(t`Couldn't move task`, error)
      }
    }
  }

  // Keys are taken in the capture phase, so `moveAmongTasks` sees them before the `moveAmongItems`
  // of the lane that has the focus.
  return (
    <DndList<Task>
      {...{ getItemId, getItemGroupId, canDrag, axis, sortActive, renderOverlay }}
      dragActivation="longPress"
      onDrop={handleDrop}
    >
      <div role="presentation" onKeyDownCapture={moveAmongTasks} {...stylex.props(styles.lanes)}>
        {children}
      </div>
    </DndList>
  )
}

/**
 * The wrapper is there for its key handler only: with `contents` it has no box, and the lanes are
 * laid out as if it weren't there.
 */
const styles = stylex.create({ lanes: { display: 'contents' } })
