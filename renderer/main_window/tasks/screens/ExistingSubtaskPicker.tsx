/*
 * Links an existing task by setting the parent of the picked task; the given task itself is not
 * written to. AddSubtaskMenu shows it inside a RequestDialog, and canLinkAsSubtask decides which
 * tasks are offered.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id, Task } from '~/api/index.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { canLinkAsSubtask } from '../subtasks.ts'
import { SUBTASK_LABELS } from '../taskLabels.ts'
import { useUpdateTaskMutation } from '../taskMutations.ts'
import { TaskPicker } from './TaskPicker.tsx'

/** Puts another task below this one, and closes its dialog. */
export function ExistingSubtaskPicker({ task }: { task: Task }) {
  const { i18n } = useLingui()
  const { mutateAsync } = useUpdateTaskMutation()
  // The id is that of the picked task. While its request runs, isPending disables the picker, so a
  // second pick cannot start another.
  const { submit, isPending } = useDialogRequest({
    send: (task_id: Id) =>
      mutateAsync({ path: { workspace_id: task.workspace_id, task_id }, body: { parent_task_id: task.id } }),
    failureTitle: i18n._(SUBTASK_LABELS.existingError),
  })
  return (
    <TaskPicker
      workspaceId={task.workspace_id}
      filterTask={(candidate) => canLinkAsSubtask(task, candidate)}
      disabled={isPending}
      onSelect={(id) => void submit(id)}
    />
  )
}
