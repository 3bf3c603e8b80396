/*
 * Connects the reaction bar to the session's user and to the two reaction mutations. A press goes
 * from the bar through send to the add or remove mutation, and the changed comment comes back
 * through the comment prop.
 */
import { useLingui } from '@lingui/react/macro'
import type { Comment, Id } from '~/api/index.ts'
import { useFailureToast } from '../../core/errors/useFailureToast.ts'
import { useSession } from '../../core/session/session.ts'
import { useAddCommentReactionMutation, useRemoveCommentReactionMutation } from './commentMutations.ts'
import { CommentReactionBar } from './CommentReactionBar.tsx'

export interface CommentReactionsProps {
  comment: Comment
  /** The project update whose text the comment is. */
  projectUpdateId?: Id
}

export function CommentReactions({ comment, projectUpdateId }: CommentReactionsProps) {
  const { t } = useLingui()
  const { user } = useSession().session
  const showFailure = useFailureToast()
  const add = useAddCommentReactionMutation({ user, projectUpdateId })
  const remove = useRemoveCommentReactionMutation({ user, projectUpdateId })
  // Takes either mutation, since both come from the same hook. The failure is caught here, so the
  // callers can drop the promise without an unhandled rejection.
  const send = ({ mutateAsync }: typeof add, emoji: string) =>
    mutateAsync({ comment, body: { emoji } }).catch((error: unknown) => showFailure(t`Couldn't update reaction`, error))
  return (
    <CommentReactionBar
      reactions={comment.reactions}
      currentUserId={user.id}
      onAdd={(shortcode) => void send(add, shortcode)}
      onRemove={(shortcode) => void send(remove, shortcode)}
    />
  )
}
