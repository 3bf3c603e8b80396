/*
 * Chooses how a task suggestion appears in the outcomes and which dialog accepts it. An accepted
 * one with its task at hand becomes the task's own row; otherwise the suggestion's row is shown,
 * with a dialog beside it that either reviews changes to an existing task or creates a new one
 * from the proposed values.
 */
import { useLingui } from '@lingui/react/macro'
import type { TaskSuggestion } from '~/api/index.ts'
import { RequestDialog } from '../../core/page/RequestDialog.tsx'
import { CreateTaskDialog } from '../../tasks/CreateTaskDialog.tsx'
import { TaskStopRow } from '../../tasks/TaskRowList.tsx'
import { suggestedDate } from './suggestedDate.ts'
import { TaskSuggestionRow } from './TaskSuggestionRow.tsx'
import { UpdateTaskForm } from './UpdateDialogs.tsx'
import { useAcceptance, useMarkAccepted } from './useAcceptance.tsx'

/** Once accepted, the task itself. */
export function TaskSuggestionEntry({ suggestion }: { suggestion: TaskSuggestion }) {
  const { state, task } = suggestion
  // Both conditions are needed: an accepted suggestion that came without its task stays a
  // suggestion row.
  return state === 'accepted' && task ? (
    <TaskStopRow compact role="group" task={task} />
  ) : (
    <TaskSuggestionItem suggestion={suggestion} />
  )
}

function TaskSuggestionItem({ suggestion }: { suggestion: TaskSuggestion }) {
  const { t } = useLingui()
  // The action picks the button's label and the dialog together, so both have to follow this one
  // flag.
  const isUpdate = suggestion.action === 'update'
  const { actions, dialog } = useAcceptance(suggestion, isUpdate ? t`Update task` : t`Create task`)
  // Handed to the creation dialog as onCreated; the update path doesn't use it, since UpdateReview
  // marks the suggestion itself.
  const markAccepted = useMarkAccepted(suggestion)
  return (
    <>
      <TaskSuggestionRow suggestion={suggestion} actions={actions} />
      {isUpdate ? (
        <RequestDialog {...dialog}>
          <UpdateTaskForm suggestion={suggestion} />
        </RequestDialog>
      ) : (
        <CreateTaskDialog
          {...dialog}
          source="suggestion"
          refSuggestionId={suggestion.id}
          defaultTitle={suggestion.title ?? undefined}
          defaultDescription={suggestion.description ?? ''}
          defaultPriority={suggestion.priority ?? undefined}
          defaultDueDate={suggestedDate(suggestion.due_at, 'end')}
          defaultAssigneeId={suggestion.assignee_id}
          defaultTeamId={suggestion.team_id ?? undefined}
          onCreated={markAccepted}
        />
      )}
    </>
  )
}
