/*
 * Wires the selects for status, priority, assignee and estimate to an existing task. Each editor
 * reads its value from the task prop, sends just its own field through `useUpdateTask`, and is
 * disabled without the `can_update` capability. None keeps a copy of the value.
 */
import { useLingui } from '@lingui/react/macro'
import type { Task } from '~/api/index.ts'
import { MemberSelect } from '../workspaces/MemberSelect.tsx'
import { EstimateSelect } from './EstimateSelect.tsx'
import { PrioritySelect } from './PrioritySelect.tsx'
import { TaskStatusSelect, type TaskSelectLook } from './TaskStatusSelect.tsx'
import { useUpdateTask } from './useUpdateTask.ts'

/** Each shows one field of a task and changes it in place, for whoever may. */
export interface TaskEditorProps extends TaskSelectLook {
  task: Task
}

/**
 * The look is spread first, here as in the other editors, so it can't override the value, the
 * handler or the disabled state. The task's team goes along because statuses belong to a team.
 */
export function TaskStatusEditor({ task, ...look }: TaskEditorProps) {
  const { update } = useUpdateTask(task)
  return (
    <TaskStatusSelect
      {...look}
      workspaceId={task.workspace_id}
      teamId={task.team.id}
      value={task.status_id}
      selectedStatus={task.status}
      onValueChange={(status_id) => update({ status_id })}
      disabled={!task.capabilities.can_update}
    />
  )
}

export function TaskPriorityEditor({ task, ...look }: TaskEditorProps) {
  const { update } = useUpdateTask(task)
  return (
    <PrioritySelect
      {...look}
      value={task.priority}
      onValueChange={(priority) => update({ priority })}
      disabled={!task.capabilities.can_update}
    />
  )
}

/**
 * Hands over the assigned user as an object beside the id, or undefined when nobody is assigned.
 */
export function TaskAssigneeEditor({ task, ...look }: TaskEditorProps) {
  const { t } = useLingui()
  const { update } = useUpdateTask(task)
  return (
    <MemberSelect
      {...look}
      workspaceId={task.workspace_id}
      value={task.assignee_id}
      extraUsers={task.assignee ? [task.assignee] : undefined}
      onValueChange={(assignee_id) => update({ assignee_id })}
      placeholder={t`Assign`}
      unselectedLabel={t`No assignee`}
      disabled={!task.capabilities.can_update}
    />
  )
}

export function TaskEstimateEditor({ task, ...look }: TaskEditorProps) {
  const { update } = useUpdateTask(task)
  return (
    <EstimateSelect
      {...look}
      value={task.estimate}
      onValueChange={(estimate) => update({ estimate })}
      disabled={!task.capabilities.can_update}
    />
  )
}
