/*
 * Connects the general comment composer to the mutation that creates comments on a task. The same
 * component writes top-level comments and replies, told apart by parentCommentId alone.
 */
import type { Id } from '~/api/index.ts'
import { CommentComposer } from '../../comments/CommentComposer.tsx'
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

/**
 * The draft key keeps unsent texts apart: a reply to c1 is kept under comment:c1, a new comment on
 * task t1 under comment:t1. onSubmit returns the mutation's promise, through which the composer
 * learns of success or failure.
 */
export function TaskCommentComposer({ workspaceId, taskId, parentCommentId, ...others }: TaskCommentComposerProps) {
  const { mutateAsync } = useCreateTaskCommentMutation()
  return (
    <CommentComposer
      {...others}
      workspaceId={workspaceId}
      draftKey={`comment:${parentCommentId ?? taskId}`}
      onSubmit={({ body, addedAttachments: attachments }) =>
        mutateAsync({
          path: { workspace_id: workspaceId, task_id: taskId },
          body: { body, parent_comment_id: parentCommentId ?? null, attachments },
        })
      }
    />
  )
}
