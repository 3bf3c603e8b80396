/*
 * Joins the fields of a task to the selects that edit them. Each field has an outer editor, which
 * gives TaskField a label, a letter and an icon, and an inner one, which TaskField mounts at once
 * in the full form and on demand in the compact form. The inner editors take their value from the
 * task, send a change of one field through `useUpdateTask`, and are disabled unless `can_update`
 * is set.
 */
import { useLingui } from '@lingui/react/macro'
import { useSentFields } from '../../core/query/useSentFields.ts'
import { MemberMark, MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { EstimateIcon, EstimateSelect } from './EstimateSelect.tsx'
import { PriorityIcon } from './PriorityIcon.tsx'
import { PrioritySelect } from './PrioritySelect.tsx'
import { StatusCategoryIcon } from './StatusCategoryIcon.tsx'
import { TaskField, type TaskEditorProps } from './TaskField.tsx'
import { TaskStatusSelect } from './TaskStatusSelect.tsx'
import { useUpdateTask } from '../useUpdateTask.ts'

// Each shows one field of a task and changes it in place, for whoever may.

export function TaskStatusEditor(props: TaskEditorProps) {
  // The letters here are S, P, A and E, and the due date has D. They must differ within a row,
  // because `openPickerByKey` takes the first match.
  const { t } = useLingui()
  const icon = <StatusCategoryIcon category={props.task.status.category} size={16} />
  return <TaskField {...props} label={t`Set status`} letter="S" icon={icon} Editor={StatusEditor} />
}

function StatusEditor({ task, ...look }: TaskEditorProps) {
  const { update } = useUpdateTask(task)
  // A status that is being sent wins over the one in the task. If the task is in a and b has been
  // sent, the select gets b while `sent.status_id` holds it, and otherwise falls back to the
  // task's `status_id`.
  const sent = useSentFields('updateTask', { workspace_id: task.workspace_id, task_id: task.id })
  return (
    <TaskStatusSelect
      {...look}
      workspaceId={task.workspace_id}
      teamId={task.team.id}
      value={sent.status_id ?? task.status_id}
      selectedStatus={task.status}
      onValueChange={(status_id) => update({ status_id })}
      disabled={!task.capabilities.can_update}
    />
  )
}

export function TaskPriorityEditor(props: TaskEditorProps) {
  const { t } = useLingui()
  const icon = <PriorityIcon priority={props.task.priority} />
  return <TaskField {...props} label={t`Set priority`} letter="P" icon={icon} Editor={PriorityEditor} />
}

/**
 * `look` is what remains of the props without the task, such as `size`, `compact` and
 * `defaultOpen`, and it has to reach the select: without `defaultOpen`, a compact field would need
 * a second press to open.
 */
function PriorityEditor({ task, ...look }: TaskEditorProps) {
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

export function TaskAssigneeEditor(props: TaskEditorProps) {
  const { t } = useLingui()
  const icon = <MemberMark user={props.task.assignee} label={t`No assignee`} />
  return <TaskField {...props} label={t`Assign`} letter="A" icon={icon} Editor={AssigneeEditor} />
}

/**
 * The assignee comes along as an extra user, so that the select has the name at hand without
 * relying on its own list of members. Choosing nobody is a change like any other.
 */
function AssigneeEditor({ task, ...look }: TaskEditorProps) {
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

export function TaskEstimateEditor(props: TaskEditorProps) {
  const { t } = useLingui()
  // TaskField tests for null and undefined, not for falsy values, so an estimate of 0 is still
  // shown beside the icon, while a task without an estimate has the icon alone.
  const { estimate } = props.task
  return (
    <TaskField
      {...props}
      label={t`Set estimate`}
      letter="E"
      icon={<EstimateIcon />}
      text={estimate}
      Editor={EstimateEditor}
    />
  )
}

function EstimateEditor({ task, ...look }: TaskEditorProps) {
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
