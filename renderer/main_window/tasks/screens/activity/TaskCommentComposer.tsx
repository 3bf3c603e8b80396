import type { Id } from '~/api/index.ts'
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
  const { mutateAsync, isPending } = useCreateTaskCommentMutation()
  const create = ({ body, addedAttachments }: CommentSubmission, done: SubmissionDone) =>
    mutateAsync({
      path: { workspace_id: workspaceId, task_id: taskId },
      body: { body, parent_comment_id: parentCommentId ?? null, attachments: addedAttachments },
    }).then(() => done(), done)
  return (
    <CommentComposer
      {...others}
      workspaceId={workspaceId}
      isPending={isPending}
      draftKey={`comment:${parentCommentId ?? taskId}`}
      onSubmit={(submission, done) => void create(submission, done)}
    />
  )
}
