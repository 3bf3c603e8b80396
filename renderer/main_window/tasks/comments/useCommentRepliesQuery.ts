import { useState } from 'react'
import type { Comment } from '~/api/index.ts'
import { useIsNear } from '~/ui/useIsNear.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import type { PagedQuerySettings } from '../../core/query/settings.ts'
import { useApiPages } from '../../core/query/useOperation.ts'
import { commentScope } from './commentScope.ts'

type Settings = PagedQuerySettings<'listTaskCommentReplies'> & PagedQuerySettings<'listProjectCommentReplies'>

/** The replies of a comment, newest first; `total` of the first page counts them. */
export function useCommentRepliesQuery(comment: Comment, query: { page_size: number }, settings?: Settings) {
  const scope = commentScope(comment)
  const path = { workspace_id: scope.workspaceId, comment_id: comment.id }
  const [id, request] =
    scope.type === 'task'
      ? (['listTaskCommentReplies', { path: { ...path, task_id: scope.taskId }, query }] as const)
      : (['listProjectCommentReplies', { path: { ...path, project_id: scope.projectId }, query }] as const)
  return useApiPages(id, request, settings)
}

/** For a thread: open, it shows its replies, which follow others; closed, their number does while `ref` is in sight. */
export function useReplyCount(comment: Comment, query: { page_size: number }, isOpen: boolean) {
  const [thread, ref] = useState<HTMLElement | null>(null)
  const isInSight = useIsNear(thread)
  const { data } = useCommentRepliesQuery(comment, query, isInSight && !isOpen ? FOLLOWED : undefined)
  return { ref, replyCount: data?.pages[0]?.total ?? 0 }
}
