import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Comment, CommentUpdate } from '~/api/index.ts'
import { AttachmentList } from '../../attachments/AttachmentList.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CommentActionsMenu } from './CommentActionsMenu.tsx'
import { CommentComposer, type CommentSubmission } from './CommentComposer.tsx'
import { useUpdateCommentMutation } from './commentMutations.ts'
import { CommentReactions } from './CommentReactions.tsx'
import { CommentView } from './CommentView.tsx'

/** One comment with all that its readers and its author can do with it. */
export function CommentItem({ comment }: { comment: Comment }) {
  const [isEditing, setEditing] = useState(false)
  return (
    <CommentView
      comment={comment}
      editor={isEditing && <CommentEditor comment={comment} onClose={() => setEditing(false)} />}
      actions={<CommentActionsMenu comment={comment} onEdit={() => setEditing(true)} />}
      reactions={<CommentReactions comment={comment} />}
      renderAttachments={(attachments) => <AttachmentList attachments={attachments} />}
    />
  )
}

/** What was changed in the editor of a comment. */
export const commentChanges = (before: Comment, submission: CommentSubmission): CommentUpdate => ({
  ...(submission.body !== before.body.trim() && { body: submission.body }),
  ...(submission.addedAttachments.length > 0 && { linking_attachments: submission.addedAttachments }),
  ...(submission.removedAttachmentIds.length > 0 && { unlinking_attachment_ids: submission.removedAttachmentIds }),
})

function CommentEditor({ comment, onClose }: { comment: Comment; onClose: () => void }) {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  // The cached comment shows a new text before it is accepted: after a refusal it would seem unchanged.
  const [before] = useState(comment)
  const { mutateAsync } = useUpdateCommentMutation()

  async function save(submission: CommentSubmission) {
    const body = commentChanges(before, submission)
    if (Object.keys(body).length > 0) await mutateAsync({ comment, body })
  }

  return (
    <CommentComposer
      workspaceId={workspaceId}
      initialBody={before.body}
      initialAttachments={comment.attachments}
      draftKey={`edit:${comment.id}`}
      submitLabel={t`Save`}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- who presses "Edit" comes to write
      autoFocus
      onSubmit={save}
      onClose={onClose}
    />
  )
}
