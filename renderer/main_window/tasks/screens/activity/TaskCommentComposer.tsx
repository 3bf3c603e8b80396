import type { AttachmentInput, Id } from '~/api/index.ts'
import { CommentComposer, type CommentSubmission, type SubmissionDone } from '../../comments/CommentComposer.tsx'
import { useCreateTaskCommentMutation } from '../../comments/useCreateTaskCommentMutation.ts'

export interface TaskCommentComposerProps {
  workspaceId: Id
  taskId: Id
  /** Makes it a reply. */
  parentCommentId?: Id
  placeholder?: string
  submitLabel?: string
  autoFocus?: boolean
}

export function TaskCommentComposer({ workspaceId, taskId, parentCommentId, ...others }: TaskCommentComposerProps) {
  const { mutateAsync, isPending, isStored } = useCreateTaskCommentMutation()
  const requestOf = (body: string, attachments: AttachmentInput[] = []) => ({
    path: { workspace_id: workspaceId, task_id: taskId },
    body: { body, parent_comment_id: parentCommentId ?? null, attachments },
  })
  const create = ({ body, addedAttachments }: CommentSubmission, done: SubmissionDone) =>
    mutateAsync(requestOf(body, addedAttachments)).then(() => done(), done)
  return (
    <CommentComposer
      {...others}
      workspaceId={workspaceId}
      isPending={isPending}
      isStored={(body, sentAt) => isStored(requestOf(body), sentAt)}
      draftKey={`comment:${parentCommentId ?? taskId}`}
      onSubmit={(submission, done) => void create(submission, done)}
    />
  )
}
