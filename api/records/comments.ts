import type { Id, Timestamp } from './base.ts'
import type { UserSummary } from './people.ts'

/** A stored file of a task, a project or a comment. */
export interface Attachment {
  id: Id
  name: string
  mime_type: string | null
  source: { type: 'upload'; size: number } | { type: 'external_file'; web_url: string | null }
}

/** How an attachment is sent: a file that was uploaded, or one on a connected drive. */
export type AttachmentInput = { name: string; storage_object_id: Id } | { integration_id: Id; reference: string }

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
  body?: string
  linking_attachments?: AttachmentInput[]
  unlinking_attachment_ids?: Id[]
}
