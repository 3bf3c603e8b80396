import { useRef } from 'react'
import { useMutation } from '@tanstack/react-query'
import { api, isUnanswered, type AttachmentInput, type Comment, type Id, type TaskActivity } from '~/api/index.ts'
import { buildMutationKey } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useSession } from '../../core/session/session.ts'

interface NewComment {
  path: { workspace_id: Id; task_id: Id }
  body: { body: string; parent_comment_id: Id | null; attachments: AttachmentInput[] }
}

/** How long the user waits for whether a comment has been stored, in ms. */
const CHECK_MS = 10_000

const commentsOf = (activities: TaskActivity[]) =>
  activities.flatMap((activity) => (activity.type === 'comment_added' && activity.comment ? [activity.comment] : []))

/** A comment whose answer was lost may be stored all the same: it is looked for before it would be sent once more. */
export function useCreateTaskCommentMutation() {
  const client = useApiClient()
  const caches = useOperationCaches()
  const { user } = useSession().session
  /** The comments that were there before one was sent of which nothing is known. */
  const before = useRef<ReadonlySet<Id>>(null)

  const replyPath = ({ path, body }: NewComment) => ({ ...path, comment_id: body.parent_comment_id! })

  function readKnown(comment: NewComment): ReadonlySet<Id> {
    const known = comment.body.parent_comment_id
      ? caches.get('listTaskCommentReplies', { path: replyPath(comment) }).flatMap(({ pages }) => pages)
      : caches
          .get('listTaskActivities', { path: comment.path })
          .flatMap(({ pages }) => pages.map(({ items }) => ({ items: commentsOf(items) })))
    return new Set(known.flatMap(({ items }) => items.map(({ id }) => id)))
  }

  async function findStored(comment: NewComment, known: ReadonlySet<Id>): Promise<Comment | undefined> {
    const options = { client, throwOnError: true, signal: AbortSignal.timeout(CHECK_MS) } as const
    const newest = comment.body.parent_comment_id
      ? (await api.listTaskCommentReplies({ ...options, path: replyPath(comment) })).data.items
      : commentsOf((await api.listTaskActivities({ ...options, path: comment.path })).data.items)
    return newest.find(({ id, user: author, body }) => {
      return author?.id === user.id && body === comment.body.body && !known.has(id)
    })
  }

  return useMutation({
    mutationKey: buildMutationKey('createTaskComment', { client }),
    mutationFn: async (comment: NewComment) => {
      const stored = before.current && (await findStored(comment, before.current))
      if (stored) return stored
      const known = before.current ?? readKnown(comment)
      try {
        return (await api.createTaskComment({ ...comment, client, throwOnError: true })).data
      } catch (error) {
        if (!isUnanswered(error)) throw error
        before.current = known
        const lost = await findStored(comment, known).catch(() => undefined)
        if (lost) return lost
        throw error
      }
    },
    onSuccess: ({ parent_comment_id }, { path }) => {
      before.current = null
      caches.invalidate(['listTaskActivities'], { path })
      if (parent_comment_id) {
        caches.invalidate(['listTaskCommentReplies'], { path: { ...path, comment_id: parent_comment_id } })
      }
    },
  })
}
