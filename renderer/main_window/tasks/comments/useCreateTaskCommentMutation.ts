/*
 * Sends a new task comment through `useSendOnce`, giving it a way to read the member's newest
 * comments, and invalidates the comment queries on success.
 */
import { api } from '~/api/index.ts'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useSendOnce } from '../../core/query/useSendOnce.ts'
import { useSession } from '../../core/session/session.ts'
import { invalidateCommentQueries } from './commentCaches.ts'

export function useCreateTaskCommentMutation() {
  const caches = useOperationCaches()
  const { user } = useSession().session
  return useSendOnce('createTaskComment', {
    async readNewest({ path, body: { parent_comment_id: comment_id } }, options) {
      // A reply is looked for among its parent's replies, a top-level comment among the task's
      // activities, where other activity types are dropped.
      const newest = comment_id
        ? (await api.listTaskCommentReplies({ ...options, path: { ...path, comment_id } })).data.items
        : (await api.listTaskActivities({ ...options, path })).data.items.flatMap((activity) =>
            activity.type === 'comment_added' && activity.comment ? [activity.comment] : [],
          )
      // A comment without a user drops out here too.
      return newest.filter((comment) => comment.user?.id === user.id)
    },
    onSuccess: (comment) => invalidateCommentQueries(caches, comment),
  })
}
