import type { Comment, Id, Timestamp } from '~/api/records.ts'

export interface CommentsData {
  taskComments: CommentRow[]
  /** The comments on project updates: the first of each thread is the update's own text. */
  projectComments: CommentRow[]
}

export type CommentRow = Pick<
  Comment,
  'id' | 'workspace_id' | 'task_id' | 'project_id' | 'parent_comment_id' | 'body' | 'source' | 'edited' | 'created_at'
> & {
  user_id: Id | null
  attachment_ids: Id[]
  reactions: { user_id: Id; emoji: string; created_at: Timestamp }[]
}
