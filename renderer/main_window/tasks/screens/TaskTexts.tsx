/*
 * The editable title and description of a task. Each field hands its one changed property to the
 * shared update hook, and also gets a reader for the stored text. Both are read-only for those who
 * may not update the task.
 */
import { useLingui } from '@lingui/react/macro'
import type { Task } from '~/api/index.ts'
import { SavedTextInput } from '~/ui/field/SavedTextInput.tsx'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { KeptMarkdown } from '../../core/drafts/KeptMarkdown.tsx'
import { useUpdateTask } from '../useUpdateTask.ts'

// Both save by themselves, and only what the user has changed.

export function TaskTitleInput({ task }: { task: Task }) {
  const { t } = useLingui()
  const { save, readText } = useUpdateTask(task)
  return (
    <SavedTextInput
      required
      label={t`Task title`}
      value={task.title}
      onSave={(title) => save({ title })}
      readStored={readText('title')}
      maxLength={FIELD_LIMITS.taskTitle.field.maxLength}
      readOnly={!task.capabilities.can_update}
    />
  )
}

/**
 * A description of null is edited as empty text. The task's id is part of `textId`, so that what
 * is kept for one task is not taken for another's.
 */
export function TaskDescriptionEditor({ task }: { task: Task }) {
  const { t } = useLingui()
  const { save, readText } = useUpdateTask(task)
  return (
    <KeptMarkdown
      workspaceId={task.workspace_id}
      textId={`task/${task.id}`}
      value={task.description ?? ''}
      onSave={(description) => save({ description })}
      readStored={readText('description')}
      placeholder={t`Add a description…`}
      minHeight={64}
      readOnly={!task.capabilities.can_update}
      inputProps={{ 'aria-label': t`Description` }}
    />
  )
}
