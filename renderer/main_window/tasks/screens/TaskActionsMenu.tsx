/*
 * Offers the actions for a task as a menu, together with the two dialogs they can open. ActionMenu
 * is given a function that renders TaskPageActions, which in turn passes the items from
 * useTaskActions to the menu renderer it receives.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Task } from '~/api/index.ts'
import { ActionMenu, type RenderMenu } from '~/ui/menu/ActionMenu.tsx'
import { DeleteTaskDialog } from '../DeleteTaskDialog.tsx'
import { useTaskActions } from '../useTaskActions.ts'
import { SetParentTaskDialog } from './SetParentTaskDialog.tsx'

export interface TaskActionsMenuProps {
  task: Task
  /** Names the button after the task whose page this is. */
  pageName?: string
  onDeleted?: () => void
}

export function TaskActionsMenu({ pageName, ...props }: TaskActionsMenuProps) {
  const { t } = useLingui()
  // Only undefined leads to the general label; an empty string would still be passed on as a name.
  const label = pageName === undefined ? { label: t`Task actions` } : { name: pageName }
  return <ActionMenu {...label} actions={(menu) => <TaskPageActions {...props} menu={menu} />} />
}

type TaskPageActionsProps = Omit<TaskActionsMenuProps, 'pageName'> & { menu: RenderMenu }

function TaskPageActions({ task, onDeleted, menu }: TaskPageActionsProps) {
  const [parentDialogOpen, setParentDialogOpen] = useState(false)
  // The state of the delete dialog comes from the hook, that of the parent dialog stays here and
  // is opened through the callback.
  const { items, deleteDialogOpen, setDeleteDialogOpen } = useTaskActions(task, () => setParentDialogOpen(true))
  return (
    <>
      {menu(items)}
      {task.capabilities.can_update && (
        <SetParentTaskDialog task={task} open={parentDialogOpen} onOpenChange={setParentDialogOpen} />
      )}
      <DeleteTaskDialog task={task} open={deleteDialogOpen} onOpenChange={setDeleteDialogOpen} onDeleted={onDeleted} />
    </>
  )
}
