/*
 * Asks for confirmation and then deletes a chat through the thread's mutation. The shared confirm
 * dialog runs the request and shows its failure; `onDeleted` is handed to it as the success
 * callback.
 */
import { useLingui } from '@lingui/react/macro'
import { ConfirmDialog } from '../../core/page/ConfirmDialog.tsx'
import { useDeleteThread } from '../thread/threadMutations.ts'
import type { ThreadDialogProps } from './RenameThreadDialog.tsx'

export interface DeleteThreadDialogProps extends ThreadDialogProps {
  onDeleted?: () => void
}

export function DeleteThreadDialog({ thread, onDeleted, ...dialog }: DeleteThreadDialogProps) {
  const { t } = useLingui()
  const { mutateAsync } = useDeleteThread(thread)
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete chat?`}
      description={t`This permanently deletes the chat and its messages. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync()}
      failureTitle={t`Couldn't delete chat`}
      onSuccess={onDeleted}
    />
  )
}
