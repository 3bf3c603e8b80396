import { useLingui } from '@lingui/react/macro'
import type { UseQueryResult } from '@tanstack/react-query'
import type { Attachment, ContextChange, Id, WorkItemContextEntry } from '~/api/index.ts'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import type { WorkItemKind } from '../../core/vocabulary/labels.ts'
import { contextEntryToItem, contextItemKind, toEntityReference } from '../../entities/contextItems.ts'
import { WorkContextField } from './WorkContextField.tsx'

export interface WorkContextSectionProps {
  workspaceId: Id
  parentType: WorkItemKind
  parentId: Id
  /** The reads of the task's or project's related items and files. */
  context: UseQueryResult<WorkItemContextEntry[]>
  attachments: UseQueryResult<Attachment[]>
  /** Reads the files past the page's copy. */
  readAttachments: () => Promise<Attachment[]>
  canUpdate: boolean
  /** Changes the task or project, and reports a failure. */
  editor: { update: (body: ContextChange) => void; save: (body: ContextChange) => Promise<unknown> }
}

/** The files of a task or project and what it is related to, once they are there. */
export function WorkContextSection(props: WorkContextSectionProps) {
  const { workspaceId, parentType, parentId, context, attachments, readAttachments, canUpdate, editor } = props
  const { update, save } = editor
  const { t } = useLingui()
  if (context.isLoadingError) {
    return <LoadErrorState title={t`Couldn't load related items`} error={context.error} />
  }
  if (attachments.isLoadingError) {
    return <LoadErrorState title={t`Couldn't load files`} error={attachments.error} />
  }
  if (!context.data || !attachments.data) return <LoadingState label={t`Loading files and related items`} />

  const items = context.data.map(contextEntryToItem)
  // The recordings of a project stand in its history.
  const isShown = parentType === 'task' || items.some((item) => contextItemKind(item) !== 'recording')
  if (!canUpdate && attachments.data.length === 0 && (items.length === 0 || !isShown)) return null
  return (
    <WorkContextField
      {...{ workspaceId, parentType, parentId, items, canUpdate }}
      attachments={attachments.data}
      readAttachments={async () => {
        const stored = await readAttachments()
        void attachments.refetch()
        return stored
      }}
      onAttach={(input, onSuccess, onFailure) => void save({ linking_attachments: [input] }).then(onSuccess, onFailure)}
      onDetach={(id) => update({ unlinking_attachment_ids: [id] })}
      onAdd={(item) => save({ linking_context: [toEntityReference(item)] })}
      onRemove={(item) => update({ unlinking_context: [toEntityReference(item)] })}
    />
  )
}
