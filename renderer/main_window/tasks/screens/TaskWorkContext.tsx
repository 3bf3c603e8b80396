import { useLingui } from '@lingui/react/macro'
import type { Task } from '~/api/index.ts'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { contextEntryToItem, toEntityReference } from '../../entities/contextItems.ts'
import { useTaskAttachmentsQuery, useTaskContextQuery } from '../taskQueries.ts'
import { useUpdateTask } from '../useUpdateTask.ts'
import { WorkContextField } from '../WorkContextField.tsx'

export function TaskWorkContext({ task }: { task: Task }) {
  const { t } = useLingui()
  const { update, save, isPending } = useUpdateTask(task)
  const context = useTaskContextQuery(task.workspace_id, task.id)
  const attachments = useTaskAttachmentsQuery(task.workspace_id, task.id)
  const canUpdate = task.capabilities.can_update

  if (context.isLoadingError) {
    return <ErrorState title={t`Couldn't load related items`} description={errorMessage(t, context.error)} />
  }
  if (attachments.isLoadingError) {
    return <ErrorState title={t`Couldn't load files`} description={errorMessage(t, attachments.error)} />
  }
  if (!context.data || !attachments.data) return <LoadingState label={t`Loading files and related items`} />
  if (!canUpdate && context.data.length === 0 && attachments.data.length === 0) return null
  return (
    <WorkContextField
      workspaceId={task.workspace_id}
      parentType="task"
      attachments={attachments.data}
      items={context.data.map(contextEntryToItem)}
      canUpdate={canUpdate}
      disabled={isPending}
      onAttach={(input, onSuccess, onFailure) => void save({ linking_attachments: [input] }).then(onSuccess, onFailure)}
      onDetach={(id) => update({ unlinking_attachment_ids: [id] })}
      onAdd={(item) => update({ linking_context: [toEntityReference(item)] })}
      onRemove={(item) => update({ unlinking_context: [toEntityReference(item)] })}
    />
  )
}
