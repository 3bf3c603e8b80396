import type { Id, ProjectUpdate, ProjectUpdateChange } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import {
  invalidateProjectUpdate,
  invalidateProjectUpdates,
  patchProjectUpdateInCaches,
  setProjectInCaches,
  type ProjectKey,
} from './projectCaches.ts'

export function useCreateProjectUpdateMutation(project: ProjectKey) {
  const caches = useOperationCaches()
  return useApiMutation('createProjectUpdate', {
    onSuccess: (update, { path }) => {
      setProjectInCaches(caches, project, (cached) => ({ ...cached, latest_update: update }))
      invalidateProjectUpdates(caches, path.workspace_id, path.project_id)
    },
  })
}

const withChange = (update: ProjectUpdate, { health, content }: ProjectUpdateChange): ProjectUpdate => ({
  ...update,
  ...(health && { health }),
  ...(update.comment && content?.body && { comment: { ...update.comment, body: content.body } }),
})

/** Shows the change at once; a refused one is undone by reading the update again. */
export function useUpdateProjectUpdateMutation(project: ProjectKey, update: ProjectUpdate) {
  const caches = useOperationCaches()
  return useApiMutation('updateProjectUpdate', {
    onMutate: ({ body }) => patchProjectUpdateInCaches(caches, project, update, (cached) => withChange(cached, body)),
    onSuccess: (answer) => patchProjectUpdateInCaches(caches, project, answer),
    onError: () => invalidateProjectUpdate(caches, project, update),
  })
}

/** The answer is the project, with the update that is its latest now. */
export function useDeleteProjectUpdateMutation(workspaceId: Id, update: ProjectUpdate) {
  const caches = useOperationCaches()
  return useApiMutation('deleteProjectUpdate', {
    onSuccess: (project) => {
      caches.remove('fetchProjectUpdate', { path: { workspace_id: workspaceId, project_update_id: update.id } })
      // As the latest it had a place of its own; it isn't to turn up in the history now.
      caches.updateItems(
        'listProjectActivities',
        { path: { workspace_id: workspaceId, project_id: project.id } },
        (activity) => (activity.type === 'update_added' && activity.update?.id === update.id ? undefined : activity),
      )
      setProjectInCaches(caches, project)
      invalidateProjectUpdates(caches, workspaceId, project.id)
    },
  })
}

export function useCreateProjectUpdateCommentMutation() {
  const caches = useOperationCaches()
  return useApiMutation('createProjectUpdateComment', {
    onSuccess: ({ project_id, parent_comment_id }, { path }) => {
      if (!project_id) return
      const project = { workspace_id: path.workspace_id, project_id }
      caches.invalidate(['listProjectActivities'], { path: project })
      if (parent_comment_id) {
        caches.invalidate(['listProjectCommentReplies'], { path: { ...project, comment_id: parent_comment_id } })
      }
    },
  })
}
