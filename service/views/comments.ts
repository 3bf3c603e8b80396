/*
 * Shapes a stored comment for one viewer, resolving its author, attachments and reactions. The
 * author may come out as null, while the user of a reaction is taken to exist.
 */
import type { Comment } from '~/api/records.ts'
import { viewAttachments } from '../attachments.ts'
import type { CommentRow } from '../data.ts'
import { summarizeUser, type Viewer } from './viewer.ts'
import { isAdmin } from './workspaces.ts'

/** Only its author may change a comment; admins may take it away. */
export function viewComment(viewer: Viewer, { user_id, attachment_ids, reactions, ...comment }: CommentRow): Comment {
  const own = user_id === viewer.user.id
  return {
    ...comment,
    user: summarizeUser(viewer, user_id),
    attachments: viewAttachments(viewer, attachment_ids),
    reactions: reactions.map((reaction) => ({
      ...reaction,
      comment_id: comment.id,
      user: summarizeUser(viewer, reaction.user_id)!,
    })),
    capabilities: { can_update: own, can_delete: own || isAdmin(viewer, comment.workspace_id) },
  }
}
