/*
 * Asks before a task is deleted and sends the deletion once confirmed. The caller owns the open
 * state; the shared confirm dialog gets the request, the failure title and what follows.
 */
import { useLingui } from '@lingui/react/macro'
import type { Task } from '~/api/index.ts'
import { ConfirmDialog } from '../core/page/ConfirmDialog.tsx'
import { useDeleteTaskMutation } from './taskMutations.ts'

export interface DeleteTaskDialogProps {
  /**
   * The two ids are enough, so callers needn't have the whole task loaded.
   */
  task: Pick<Task, 'id' | 'workspace_id'>
  open: boolean
  onOpenChange: (open: boolean) => void
  onDeleted?: () => void
}

export function DeleteTaskDialog({ task, open, onOpenChange, onDeleted }: DeleteTaskDialogProps) {
  const { t } = useLingui()
  const { mutateAsync } = useDeleteTaskMutation(task)
  return (
    <ConfirmDialog
      {...{ open, onOpenChange }}
      title={t`Delete task?`}
      description={t`This permanently deletes the task and its comments. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ path: { workspace_id: task.workspace_id, task_id: task.id } })}
      failureTitle={t`Couldn't delete task`}
      leadOn={onDeleted}
    />
  )
}
