import { useMutation, useQueryClient } from '@tanstack/react-query'
import { api, type Comment, type CommentUpdate, type Id, type UserSummary } from '~/api/index.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { invalidateCommentQueries, patchCommentInCaches } from './commentCaches.ts'
import { commentScope } from './commentScope.ts'

type TaskCommentPath = { workspace_id: Id; task_id: Id; comment_id: Id }
type ProjectCommentPath = { workspace_id: Id; project_id: Id; comment_id: Id }

/** The same request stands at two addresses, one for each kind of owner. */
async function send<Answer>(
  comment: Comment,
  toTask: (path: TaskCommentPath) => Promise<{ data: Answer }>,
  toProject: (path: ProjectCommentPath) => Promise<{ data: Answer }>,
): Promise<Answer> {
  const scope = commentScope(comment)
  const path = { workspace_id: scope.workspaceId, comment_id: comment.id }
  const { data } = await (scope.type === 'task'
    ? toTask({ ...path, task_id: scope.taskId })
    : toProject({ ...path, project_id: scope.projectId }))
  return data
}

/** Shows a new text at once; a refused one is undone by reading the comment again. */
export function useUpdateCommentMutation() {
  const client = useApiClient()
  const caches = useOperationCaches()
  return useMutation({
    mutationKey: ['updateComment'],
    mutationFn: ({ comment, body }: { comment: Comment; body: CommentUpdate }) => {
      const options = { client, body, throwOnError: true } as const
      return send(
        comment,
        (path) => api.updateTaskComment({ ...options, path }),
        (path) => api.updateProjectComment({ ...options, path }),
      )
    },
    onMutate: ({ comment, body: { body } }) =>
      patchCommentInCaches(caches, comment, { update: (cached) => (body ? { ...cached, body } : cached) }),
    onSuccess: (answer) => patchCommentInCaches(caches, answer),
    onError: (_, { comment }) => invalidateCommentQueries(caches, comment),
  })
}

export function useDeleteCommentMutation() {
  const client = useApiClient()
  const caches = useOperationCaches()
  return useMutation({
    mutationKey: ['deleteComment'],
    mutationFn: ({ comment }: { comment: Comment }) =>
      send(
        comment,
        (path) => api.deleteTaskComment({ client, path, throwOnError: true }),
        (path) => api.deleteProjectComment({ client, path, throwOnError: true }),
      ),
    onSuccess: (_, { comment }) => invalidateCommentQueries(caches, comment),
  })
}

export interface ReactionMutationOptions {
  /** Who reacts. */
  user: UserSummary
  /** The project update whose text the comment is. */
  projectUpdateId?: Id
}
interface ReactionChange {
  comment: Comment
  body: { emoji: string }
}
type ReactionAction = 'add' | 'remove'

const REACTION_KEY = 'changeCommentReaction'

const withReaction = (cached: Comment, action: ReactionAction, user: UserSummary, emoji: string): Comment => {
  const others = cached.reactions.filter((reaction) => reaction.user_id !== user.id || reaction.emoji !== emoji)
  if (action === 'remove') return { ...cached, reactions: others }
  if (others.length < cached.reactions.length) return cached
  const reaction = { comment_id: cached.id, user_id: user.id, user, emoji, created_at: new Date().toISOString() }
  return { ...cached, reactions: [...others, reaction] }
}

function useReactionMutation(action: ReactionAction, { user, projectUpdateId }: ReactionMutationOptions) {
  const client = useApiClient()
  const caches = useOperationCaches()
  const cache = useQueryClient()

  /** An answer that doesn't know yet of the reactions chosen meanwhile would take them back on the screen. */
  const withPendingReactions = (answer: Comment) =>
    cache
      .getMutationCache()
      .findAll({ mutationKey: [REACTION_KEY], status: 'pending' })
      .reduce((comment, { state, options }) => {
        const change = state.variables as ReactionChange
        const pendingAction = options.mutationKey![1] as ReactionAction
        return change.comment.id === comment.id
          ? withReaction(comment, pendingAction, user, change.body.emoji)
          : comment
      }, answer)

  return useMutation({
    mutationKey: [REACTION_KEY, action],
    mutationFn: ({ comment, body }: ReactionChange) => {
      const options = { client, body, throwOnError: true } as const
      return action === 'add'
        ? send(
            comment,
            (path) => api.addTaskCommentReaction({ ...options, path }),
            (path) => api.addProjectCommentReaction({ ...options, path }),
          )
        : send(
            comment,
            (path) => api.removeTaskCommentReaction({ ...options, path }),
            (path) => api.removeProjectCommentReaction({ ...options, path }),
          )
    },
    onMutate: ({ comment, body }) =>
      patchCommentInCaches(caches, comment, {
        update: (cached) => withReaction(cached, action, user, body.emoji),
        projectUpdateId,
      }),
    onSuccess: (answer) => patchCommentInCaches(caches, withPendingReactions(answer), { projectUpdateId }),
    onError: (_, { comment }) => invalidateCommentQueries(caches, comment, projectUpdateId),
  })
}

/** Both show the change at once; a refused one is undone by reading the comment again. */
export const useAddCommentReactionMutation = (options: ReactionMutationOptions) => useReactionMutation('add', options)
export const useRemoveCommentReactionMutation = (options: ReactionMutationOptions) =>
  useReactionMutation('remove', options)
