/*
 * Finds the cached places of a comment and either rewrites them or has them read again. Both
 * functions first ask commentScope whether a task or a project owns the comment, then address that
 * owner's activities and, for a reply, the list under its parent. A project update is reached only
 * if the caller names its id, because the comment is not asked for it. The two functions walk the
 * same places, so a new place for comments belongs in both.
 */
import type { Comment, Id } from '~/api/index.ts'
import type { CacheUpdates, OperationCaches } from '~/api/caches.ts'
import { commentScope } from './commentScope.ts'

export interface PatchCommentOptions {
  /** Changes each cached copy; without it the comment itself takes their place. */
  update?: (cached: Comment) => Comment
  /** The project update whose text the comment is. */
  projectUpdateId?: Id
}

/** Shows a changed comment wherever it is cached: in the history, among the replies, and as the text of an update. */
export function patchCommentInCaches(
  caches: CacheUpdates,
  comment: Comment,
  { update = () => comment, projectUpdateId }: PatchCommentOptions = {},
): void {
  const scope = commentScope(comment)
  const { workspace_id, parent_comment_id } = comment
  // Lists hold other comments too, and those are returned as the same objects.
  const change = (cached: Comment) => (cached.id === comment.id ? update(cached) : cached)
  if (scope.type === 'task') {
    const path = { workspace_id, task_id: scope.taskId }
    // A comment without a parent is in no reply list, and its missing id could not complete the
    // path.
    if (parent_comment_id) {
      caches.updateItems('listTaskCommentReplies', { path: { ...path, comment_id: parent_comment_id } }, change)
    }
    // In the history the comment sits inside an activity, so the activity is copied around the
    // changed comment instead of being altered in place.
    caches.updateItems('listTaskActivities', { path }, (activity) =>
      activity.type === 'comment_added' && activity.comment?.id === comment.id
        ? { ...activity, comment: update(activity.comment) }
        : activity,
    )
    return
  }
  const path = { workspace_id, project_id: scope.projectId }
  // This entry holds a single update, not a list, and its comment is compared by id before it is
  // changed.
  if (projectUpdateId) {
    caches.update('fetchProjectUpdate', { path: { workspace_id, project_update_id: projectUpdateId } }, (cached) =>
      cached.comment?.id === comment.id ? { ...cached, comment: update(cached.comment) } : undefined,
    )
  }
  if (parent_comment_id) {
    caches.updateItems('listProjectCommentReplies', { path: { ...path, comment_id: parent_comment_id } }, change)
  }
  // Here the comment lies two levels deep, in the update of an activity, so both levels are
  // copied.
  caches.updateItems('listProjectActivities', { path }, (activity) =>
    activity.type === 'update_added' && activity.update?.comment?.id === comment.id
      ? { ...activity, update: { ...activity.update, comment: update(activity.update.comment) } }
      : activity,
  )
}

/** Reads everything again that holds the comment. */
export function invalidateCommentQueries(caches: OperationCaches, comment: Comment, projectUpdateId?: Id): void {
  const scope = commentScope(comment)
  const { workspace_id, parent_comment_id } = comment
  if (scope.type === 'task') {
    const path = { workspace_id, task_id: scope.taskId }
    caches.invalidate(['listTaskActivities'], { path })
    // A reply to a task comment thus leads to two invalidations, the history and its parent's
    // replies; a top-level comment leads to one.
    if (parent_comment_id) {
      caches.invalidate(['listTaskCommentReplies'], { path: { ...path, comment_id: parent_comment_id } })
    }
    return
  }
  const path = { workspace_id, project_id: scope.projectId }
  caches.invalidate(['listProjectActivities'], { path })
  if (projectUpdateId) {
    caches.invalidate(['fetchProjectUpdate'], { path: { workspace_id, project_update_id: projectUpdateId } })
  }
  if (parent_comment_id) {
    caches.invalidate(['listProjectCommentReplies'], { path: { ...path, comment_id: parent_comment_id } })
  }
}
