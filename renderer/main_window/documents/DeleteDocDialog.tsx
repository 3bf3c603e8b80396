/*
 * Asks before a document is deleted, and gives ConfirmDialog the request together with what
 * follows it.
 */
import { useLingui } from '@lingui/react/macro'
import { ConfirmDialog } from '../core/page/ConfirmDialog.tsx'
import { fileTitleOrUntitled } from '../core/vocabulary/labels.ts'
import { useDeleteFile } from './docMutations.ts'
import type { DocDialogProps } from './RenameDocDialog.tsx'

export interface DeleteDocDialogProps extends DocDialogProps {
  /**
   * Goes to the dialog as leadOn, while discardChanges goes in as onSuccess; both may be left out.
   */
  onDeleted?: () => void
  /** Nothing more of it is to be saved. */
  discardChanges?: () => void
}

export function DeleteDocDialog({ file, onDeleted, discardChanges, ...dialog }: DeleteDocDialogProps) {
  const { t } = useLingui()
  // The promise of mutateAsync rejects when the deletion fails, so the dialog that gets it from
  // send can tell failure from success.
  const { mutateAsync } = useDeleteFile()
  const { id: file_id, workspace } = file
  const title = fileTitleOrUntitled(file, t)
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete doc?`}
      description={t`This permanently deletes "${title}" and its version history. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ path: { workspace_id: workspace.id, file_id } })}
      failureTitle={t`Couldn't delete doc`}
      onSuccess={discardChanges}
      leadOn={onDeleted}
    />
  )
}
