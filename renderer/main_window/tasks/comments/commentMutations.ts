/*
 * Changes, deletes and reacts to comments on the service and keeps the cached copies in step. Each
 * mutation goes through send, which picks the task or project request by the comment's scope.
 * Edits and reactions are first shown in the caches and then replaced by the service's answer,
 * while a deletion touches the caches only after it has succeeded. The caches are reached through
 * the functions of commentCaches, so the mutations need not know where a comment is held.
 */
import { useMutation } from '@tanstack/react-query'
import { api, type Comment, type CommentUpdate, type Id, type UserSummary } from '~/api/index.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import { useOperationCaches } from '../../core/query/useOperation.ts'
import { useShowEarly } from '../../core/query/useShowEarly.ts'
import { withGivenFields } from '../../core/query/withGivenFields.ts'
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
  // The part that both addresses share; the owner's id is added below once its kind is known.
  const path = { workspace_id: scope.workspaceId, comment_id: comment.id }
  const { data } = await (scope.type === 'task'
    ? toTask({ ...path, task_id: scope.taskId })
    : toProject({ ...path, project_id: scope.projectId }))
  return data
}

export function useUpdateCommentMutation() {
  const client = useApiClient()
  const caches = useOperationCaches()
  const showWhile = useShowEarly()
  return useMutation({
    mutationKey: ['updateComment'],
    mutationFn: ({ comment, body }: { comment: Comment; body: CommentUpdate }) => {
      // throwOnError turns a refusal into a rejected promise, on which the callers' failure
      // messages depend.
      const options = { client, body, throwOnError: true } as const
      // The first callback writes the given fields into the cached copies, and the second makes
      // the request. Fields that the body leaves out keep their cached values.
      return showWhile(
        (early) => patchCommentInCaches(early, comment, { update: (cached) => withGivenFields(cached, body) }),
        () =>
          send(
            comment,
            (path) => api.updateTaskComment({ ...options, path }),
            (path) => api.updateProjectComment({ ...options, path }),
          ),
      )
    },
    // No update function is passed, so the answer replaces each cached copy whole, with whatever
    // the service has set itself.
    onSuccess: (answer) => patchCommentInCaches(caches, answer),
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
    // The lists are read again instead of patched. The comment comes from the mutation's
    // variables, since its scope and parent are needed to find them.
    onSuccess: (_, { comment }) => invalidateCommentQueries(caches, comment),
  })
}

export interface ReactionMutationOptions {
  /** Who reacts. */
  user: UserSummary
  /** The project update whose text the comment is. */
  projectUpdateId?: Id
}
type ReactionAction = 'add' | 'remove'

/**
 * Works out a comment's reactions after one user adds or removes one emoji, without altering the
 * cached object. A user and an emoji together identify a reaction.
 */
const withReaction = (cached: Comment, action: ReactionAction, user: UserSummary, emoji: string): Comment => {
  // The list without this user's reaction of this emoji; the same emoji from others and the user's
  // other emoji stay.
  const others = cached.reactions.filter((reaction) => reaction.user_id !== user.id || reaction.emoji !== emoji)
  if (action === 'remove') return { ...cached, reactions: others }
  // Something was filtered out, so the reaction is already there, and adding it again would count
  // the user twice. With two reactions, one of them this one, others has 1 and 1 < 2 returns the
  // cached comment; if neither is this one, 2 < 2 fails and a third is appended.
  if (others.length < cached.reactions.length) return cached
  // Built locally with this computer's clock, to be shown until the answer brings the service's
  // own entry.
  const reaction = { comment_id: cached.id, user_id: user.id, user, emoji, created_at: new Date().toISOString() }
  return { ...cached, reactions: [...others, reaction] }
}

/**
 * Shared by adding and removing, which differ in the pair of requests and in how the cached list
 * is changed.
 */
function useReactionMutation(action: ReactionAction, { user, projectUpdateId }: ReactionMutationOptions) {
  const client = useApiClient()
  const caches = useOperationCaches()
  const showWhile = useShowEarly()
  return useMutation({
    mutationKey: ['changeCommentReaction', action],
    mutationFn: ({ comment, body }: { comment: Comment; body: { emoji: string } }) => {
      const options = { client, body, throwOnError: true } as const
      // The pair is ordered task first, project second, as send expects its callbacks.
      const [toTask, toProject] =
        action === 'add'
          ? ([api.addTaskCommentReaction, api.addProjectCommentReaction] as const)
          : ([api.removeTaskCommentReaction, api.removeProjectCommentReaction] as const)
      // Starts from each cached copy rather than from the comment passed in, so reactions that
      // have reached the cache since are kept.
      const update = (cached: Comment) => withReaction(cached, action, user, body.emoji)
      return showWhile(
        (early) => patchCommentInCaches(early, comment, { update, projectUpdateId }),
        () =>
          send(
            comment,
            (path) => toTask({ ...options, path }),
            (path) => toProject({ ...options, path }),
          ),
      )
    },
    // projectUpdateId is needed here as in the early change; without it the separately cached
    // project update would not receive the answer.
    onSuccess: (answer) => patchCommentInCaches(caches, answer, { projectUpdateId }),
  })
}

export const useAddCommentReactionMutation = (options: ReactionMutationOptions) => useReactionMutation('add', options)
export const useRemoveCommentReactionMutation = (options: ReactionMutationOptions) =>
  useReactionMutation('remove', options)
