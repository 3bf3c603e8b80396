import type { Comment } from '~/api/index.ts'
import { useApiPages } from '../../core/query/useOperation.ts'
import { commentScope } from './commentScope.ts'

/** The replies of a comment, newest first; `total` of the first page counts them. */
export function useCommentRepliesQuery(comment: Comment, query: { page_size: number }) {
  const scope = commentScope(comment)
  const path = { workspace_id: scope.workspaceId, comment_id: comment.id }
  const [id, request] =
    scope.type === 'task'
      ? (['listTaskCommentReplies', { path: { ...path, task_id: scope.taskId }, query }] as const)
      : (['listProjectCommentReplies', { path: { ...path, project_id: scope.projectId }, query }] as const)
  return useApiPages(id, request)
}
