import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Comment, CommentUpdate } from '~/api/index.ts'
import { AttachmentList } from '../../attachments/AttachmentList.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CommentActionsMenu } from './CommentActionsMenu.tsx'
import { CommentComposer, type CommentSubmission, type SubmissionDone } from './CommentComposer.tsx'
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

function changesOf(before: Comment, submission: CommentSubmission): CommentUpdate {
  const { body, addedAttachments, removedAttachmentIds } = submission
  return {
    ...(body !== before.body.trim() && { body }),
    ...(addedAttachments.length > 0 && { linking_attachments: addedAttachments }),
    ...(removedAttachmentIds.length > 0 && { unlinking_attachment_ids: removedAttachmentIds }),
  }
}

function CommentEditor({ comment, onClose }: { comment: Comment; onClose: () => void }) {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  // The cached comment shows a new text before it is accepted: after a refusal it would seem unchanged.
  const [before] = useState(comment)
  const { mutateAsync, isPending } = useUpdateCommentMutation()

  async function save(submission: CommentSubmission, done: SubmissionDone) {
    const changes = changesOf(before, submission)
    try {
      if (Object.keys(changes).length > 0) await mutateAsync({ comment, body: changes })
    } catch (error) {
      done(error)
      return
    }
    done()
    onClose()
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
      isPending={isPending}
      onSubmit={(submission, done) => void save(submission, done)}
      onCancel={onClose}
    />
  )
}
