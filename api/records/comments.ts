/*
 * Describes a comment as it is read, with its reactions and attachments, and the partial body that
 * edits one.
 */
import type { Attachment, AttachmentInput } from './attachments.ts'
import type { Id, Timestamp } from './base.ts'
import type { UserSummary } from './people.ts'

export interface CommentReaction {
  comment_id: Id
  user_id: Id
  user: UserSummary
  /** A shortcode without colons. */
  emoji: string
  created_at: Timestamp
}

export interface Comment {
  id: Id
  workspace_id: Id
  task_id: Id | null
  project_id: Id | null
  parent_comment_id: Id | null
  /** Markdown. */
  body: string
  user: UserSummary | null
  /** `email` for one that arrived by e-mail. */
  source: string | null
  edited: boolean
  created_at: Timestamp
  attachments: Attachment[]
  reactions: CommentReaction[]
  capabilities: { can_update: boolean; can_delete: boolean }
}

export interface CommentUpdate {
  /**
   * Both lists are deltas: files are added by input and removed by id, so an edit of the text
   * alone needs neither.
   */
  body?: string
  linking_attachments?: AttachmentInput[]
  unlinking_attachment_ids?: Id[]
}
