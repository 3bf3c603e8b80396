import { useLingui } from '@lingui/react/macro'
import type { Project } from '~/api/index.ts'
import { ErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { errorMessage } from '../../core/errors/errorMessage.ts'
import { contextEntryToItem, contextItemKind, toEntityReference } from '../../entities/contextItems.ts'
import { WorkContextField } from '../../tasks/WorkContextField.tsx'
import { useProjectAttachmentsQuery, useProjectContextQuery } from '../projectQueries.ts'
import { useUpdateProject } from '../useUpdateProject.ts'

/** The project's files and related people, companies and docs. Its recordings stand in its history. */
export function ProjectResourcesSection({ project }: { project: Project }) {
  const { t } = useLingui()
  const { update, save, isPending } = useUpdateProject(project)
  const context = useProjectContextQuery(project.workspace_id, project.id)
  const attachments = useProjectAttachmentsQuery(project.workspace_id, project.id)
  const canUpdate = project.capabilities.can_update

  if (context.isLoadingError) {
    return <ErrorState title={t`Couldn't load related items`} description={errorMessage(t, context.error)} />
  }
  if (attachments.isLoadingError) {
    return <ErrorState title={t`Couldn't load files`} description={errorMessage(t, attachments.error)} />
  }
  if (!context.data || !attachments.data) return <LoadingState label={t`Loading files and related items`} />

  const items = context.data.map(contextEntryToItem)
  const isEmpty = attachments.data.length === 0 && items.every((item) => contextItemKind(item) === 'recording')
  if (!canUpdate && isEmpty) return null
  return (
    <WorkContextField
      workspaceId={project.workspace_id}
      parentType="project"
      attachments={attachments.data}
      items={items}
      canUpdate={canUpdate}
      disabled={isPending}
      onAttach={(input, onSuccess, onFailure) => void save({ linking_attachments: [input] }).then(onSuccess, onFailure)}
      onDetach={(id) => update({ unlinking_attachment_ids: [id] })}
      onAdd={(item) => update({ linking_context: [toEntityReference(item)] })}
      onRemove={(item) => update({ unlinking_context: [toEntityReference(item)] })}
    />
  )
}
