import { useMutation } from '@tanstack/react-query'
import { api, type AttachmentInput, type Comment, type Id, type TaskActivity } from '~/api/index.ts'
import { buildMutationKey } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useSendOnce } from '../../core/query/useSendOnce.ts'
import { useSession } from '../../core/session/session.ts'

interface NewComment {
  path: { workspace_id: Id; task_id: Id }
  body: { body: string; parent_comment_id: Id | null; attachments: AttachmentInput[] }
}

const commentsOf = (activities: TaskActivity[]) =>
  activities.flatMap((activity) => (activity.type === 'comment_added' && activity.comment ? [activity.comment] : []))

export function useCreateTaskCommentMutation() {
  const client = useApiClient()
  const caches = useOperationCaches()
  const { user } = useSession().session

  const replyPath = ({ path, body }: NewComment) => ({ ...path, comment_id: body.parent_comment_id! })

  function readKnown(comment: NewComment): ReadonlySet<Id> {
    const known = comment.body.parent_comment_id
      ? caches.get('listTaskCommentReplies', { path: replyPath(comment) }).flatMap(({ pages }) => pages)
      : caches
          .get('listTaskActivities', { path: comment.path })
          .flatMap(({ pages }) => pages.map(({ items }) => ({ items: commentsOf(items) })))
    return new Set(known.flatMap(({ items }) => items.map(({ id }) => id)))
  }

  async function find(comment: NewComment, known: ReadonlySet<Id>, signal: AbortSignal): Promise<Comment | undefined> {
    const options = { client, signal, throwOnError: true } as const
    const newest = comment.body.parent_comment_id
      ? (await api.listTaskCommentReplies({ ...options, path: replyPath(comment) })).data.items
      : commentsOf((await api.listTaskActivities({ ...options, path: comment.path })).data.items)
    return newest.find(({ id, user: author, body }) => {
      return author?.id === user.id && body === comment.body.body && !known.has(id)
    })
  }

  const mutationFn = useSendOnce({
    send: async (comment: NewComment) => (await api.createTaskComment({ ...comment, client, throwOnError: true })).data,
    lookBefore: readKnown,
    find,
  })
  return useMutation({
    mutationKey: buildMutationKey('createTaskComment', { client }),
    mutationFn,
    onSuccess: ({ parent_comment_id }, { path }) => {
      caches.invalidate(['listTaskActivities'], { path })
      if (parent_comment_id) {
        caches.invalidate(['listTaskCommentReplies'], { path: { ...path, comment_id: parent_comment_id } })
      }
    },
  })
}
