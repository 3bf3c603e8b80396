/*
 * Asks for confirmation before a comment is deleted, leaving the open state to the caller.
 */
import { useLingui } from '@lingui/react/macro'
import type { Comment } from '~/api/index.ts'
import { ConfirmDialog } from '../../core/page/ConfirmDialog.tsx'
import { useDeleteCommentMutation } from './commentMutations.ts'

export interface DeleteCommentDialogProps {
  comment: Comment
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function DeleteCommentDialog({ comment, open, onOpenChange }: DeleteCommentDialogProps) {
  const { t } = useLingui()
  // mutateAsync returns a promise that rejects when the deletion fails, which gives the dialog an
  // outcome to wait for; mutate would return nothing.
  const { mutateAsync } = useDeleteCommentMutation()
  return (
    <ConfirmDialog
      {...{ open, onOpenChange }}
      title={t`Delete comment?`}
      description={t`This permanently deletes the comment. This can't be undone.`}
      confirmLabel={t`Delete`}
      send={() => mutateAsync({ comment })}
      failureTitle={t`Couldn't delete comment`}
    />
  )
}
