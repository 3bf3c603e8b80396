/*
 * Writes project updates and the replies to them, then carries the outcome into the cached
 * project, its updates, its activity history and its comments. Creating goes through useSendOnce
 * with a readNewest that lists what the current user has already posted. Changing shows its effect
 * early, and deleting handles an answer with or without a project.
 */
import { api, type Id, type Project, type ProjectUpdate, type ProjectUpdateChange } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { useSendOnce } from '../core/query/useSendOnce.ts'
import { useSession } from '../core/session/session.ts'
import { invalidateCommentQueries } from '../tasks/comments/commentCaches.ts'
import {
  invalidateProject,
  invalidateProjectUpdates,
  patchProjectUpdateInCaches,
  setProjectInCaches,
  type ProjectKey,
} from './projectCaches.ts'

export function useCreateProjectUpdateMutation(project: ProjectKey) {
  const caches = useOperationCaches()
  const { user } = useSession().session
  return useSendOnce('createProjectUpdate', {
    // Narrows the listed updates to those of the current user whose text equals the one being
    // sent, so someone else's update with the same words doesn't count.
    async readNewest({ path, body: { content } }, options) {
      const { data } = await api.listProjectUpdates({ ...options, path })
      return data.items.filter((update) => update.user?.id === user.id && update.comment?.body === content.body)
    },
    onSuccess: (update) => {
      // ProjectActivitySection leaves the update named by latest_update out of the history, so
      // this field also decides which entries show there.
      setProjectInCaches(caches, project, (cached) => ({ ...cached, latest_update: update }))
      invalidateProjectUpdates(caches, project.workspace_id, project.id)
    },
  })
}

/**
 * Lays a partial change over a cached update without mutating it. A missing health or text keeps
 * the cached value: with only health given, the comment object stays the same one. An update
 * without a comment gets none.
 */
const withChange = (update: ProjectUpdate, { health, content }: ProjectUpdateChange): ProjectUpdate => ({
  ...update,
  ...(health && { health }),
  ...(update.comment && content?.body && { comment: { ...update.comment, body: content.body } }),
})

export function useUpdateProjectUpdateMutation(project: ProjectKey, update: ProjectUpdate) {
  const caches = useOperationCaches()
  return useApiMutation('updateProjectUpdate', {
    // The early patch goes through the cache handle passed in, not through caches, and is built
    // from the request body. onSuccess then writes the service's answer.
    showEarly: (early, { body }) =>
      patchProjectUpdateInCaches(early, project, update, (cached) => withChange(cached, body)),
    onSuccess: (answer) => patchProjectUpdateInCaches(caches, project, answer),
  })
}

/**
 * The answer is the project, with the update that is its latest now. There is none when the update was gone already, by an
 * earlier try of which nobody heard.
 */
export function useDeleteProjectUpdateMutation(workspaceId: Id, update: ProjectUpdate) {
  const caches = useOperationCaches()
  return useApiMutation('deleteProjectUpdate', {
    onSuccess: (project: Project | undefined) => {
      const { id, project_id } = update
      caches.remove('fetchProjectUpdate', { path: { workspace_id: workspaceId, project_update_id: id } })
      // As the latest it had a place of its own; it isn't to turn up in the history now.
      caches.updateItems('listProjectActivities', { path: { workspace_id: workspaceId, project_id } }, (activity) =>
        activity.type === 'update_added' && activity.update?.id === id ? undefined : activity,
      )
      // Without a project in the answer the new latest update is unknown, so the cached project is
      // invalidated instead of overwritten. The project's id comes from the update for that
      // reason.
      if (project) setProjectInCaches(caches, project)
      else invalidateProject(caches, workspaceId, project_id)
      invalidateProjectUpdates(caches, workspaceId, project_id)
    },
  })
}

/** Replies to the text of an update. */
export function useCreateProjectUpdateCommentMutation(project: ProjectKey, comment_id: Id) {
  const caches = useOperationCaches()
  const { user } = useSession().session
  return useSendOnce('createProjectUpdateComment', {
    // Replies are matched by author alone, and the path is built from the hook's own arguments,
    // not from the request.
    async readNewest(_, options) {
      const path = { workspace_id: project.workspace_id, project_id: project.id, comment_id }
      const { data } = await api.listProjectCommentReplies({ ...options, path })
      return data.items.filter((reply) => reply.user?.id === user.id)
    },
    onSuccess: (reply) => invalidateCommentQueries(caches, reply),
  })
}
