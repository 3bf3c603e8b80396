/*
 * Lets the user change which task another task is nested under. Choosing a task in the picker and
 * pressing the remove button both end in the same submit call, which sends the chosen id or null
 * through the task update mutation. While that request is pending, both controls are disabled, so
 * a second choice can't race the first.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id, Task } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { DialogBody, DialogDescription, DialogFooter, DialogHeader, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { useUpdateTaskMutation } from '../taskMutations.ts'
import { TaskPicker } from './TaskPicker.tsx'

export interface SetParentTaskDialogProps {
  task: Task
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const SetParentTaskDialog = ({ task, ...dialog }: SetParentTaskDialogProps) => (
  <RequestDialog {...dialog} size="md">
    <ParentTaskChoice task={task} />
  </RequestDialog>
)

function ParentTaskChoice({ task }: { task: Task }) {
  const { t } = useLingui()
  const { mutateAsync } = useUpdateTaskMutation()
  const { submit, isPending } = useDialogRequest({
    // null takes the parent away, an id sets or replaces it. The body holds nothing else, so no
    // other field of the task is written back along with it.
    send: (parent_task_id: Id | null) =>
      mutateAsync({ path: { workspace_id: task.workspace_id, task_id: task.id }, body: { parent_task_id } }),
    failureTitle: t`Couldn't change parent task`,
  })
  // Title and footer both hang on task.parent_task: without a parent there is nothing to change or
  // remove. The picker leaves out the present parent for the same reason, since choosing it would
  // change nothing.
  return (
    <>
      <DialogHeader>
        <DialogTitle>{task.parent_task ? t`Change parent` : t`Set parent task`}</DialogTitle>
        <DialogDescription>{t`Select a parent task to nest this task under.`}</DialogDescription>
      </DialogHeader>
      <DialogBody>
        <TaskPicker
          workspaceId={task.workspace_id}
          filterTask={({ id }) => id !== task.id && id !== task.parent_task?.id}
          disabled={isPending}
          onSelect={(id) => void submit(id)}
        />
      </DialogBody>
      {task.parent_task && (
        <DialogFooter>
          <Button variant="ghost" size="sm" disabled={isPending} onClick={() => void submit(null)}>
            {t`Remove parent`}
          </Button>
        </DialogFooter>
      )}
    </>
  )
}
