import type { ReactElement } from 'react'
import type { Task } from '~/api/index.ts'
import { ActionContextMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import { DeleteTaskDialog } from './DeleteTaskDialog.tsx'
import { useTaskActions } from './useTaskActions.ts'

export interface TaskContextMenuProps {
  task: Task
  /** The row or card. It has to pass its event handlers on to its element. */
  children: ReactElement
  onDeleted?: () => void
}

/** Opens the task's actions at the pointer. */
export const TaskContextMenu = ({ task, children, onDeleted }: TaskContextMenuProps) => (
  <ActionContextMenu actions={(menu) => <TaskActions {...{ task, menu, onDeleted }} />}>{children}</ActionContextMenu>
)

interface TaskActionsProps {
  task: Task
  menu: RenderMenu
  onDeleted: (() => void) | undefined
}

function TaskActions({ task, menu, onDeleted }: TaskActionsProps) {
  const { items, deleteDialogOpen, setDeleteDialogOpen } = useTaskActions(task)
  return (
    <>
      {menu(items)}
      <DeleteTaskDialog task={task} open={deleteDialogOpen} onOpenChange={setDeleteDialogOpen} onDeleted={onDeleted} />
    </>
  )
}
