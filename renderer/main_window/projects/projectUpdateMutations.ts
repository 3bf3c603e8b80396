import type { Id, Project, ProjectUpdate, ProjectUpdateChange } from '~/api/index.ts'
import { useApiMutation } from '../core/query/useOperation.ts'
import { useProjectCaches } from './projectCaches.ts'

export function useCreateProjectUpdateMutation(project: Project) {
  const caches = useProjectCaches()
  return useApiMutation('createProjectUpdate', {
    onSuccess: (update, { path }) => {
      caches.setProjectInCaches(project, (cached) => ({ ...cached, latest_update: update }))
      caches.invalidateProjectUpdates(path.workspace_id, path.project_id)
    },
  })
}

const withChange = (update: ProjectUpdate, { health, content }: ProjectUpdateChange): ProjectUpdate => ({
  ...update,
  ...(health && { health }),
  ...(update.comment && content?.body && { comment: { ...update.comment, body: content.body } }),
})

/** Shows the change at once; a refused one is undone by reading the update again. */
export function useUpdateProjectUpdateMutation(project: Project, update: ProjectUpdate) {
  const caches = useProjectCaches()
  return useApiMutation('updateProjectUpdate', {
    onMutate: ({ body }) => caches.patchProjectUpdateInCaches(project, update, (cached) => withChange(cached, body)),
    onSuccess: (answer) => caches.patchProjectUpdateInCaches(project, answer),
    onError: () => caches.invalidateProjectUpdate(project, update),
  })
}

/** The answer is the project, with the update that is its latest now. */
export function useDeleteProjectUpdateMutation(workspaceId: Id, update: ProjectUpdate) {
  const caches = useProjectCaches()
  return useApiMutation('deleteProjectUpdate', {
    onSuccess: (project) => {
      caches.removeProjectUpdate(workspaceId, update.id)
      caches.setProjectInCaches(project)
      caches.invalidateProjectUpdates(workspaceId, project.id)
    },
  })
}

export function useCreateProjectUpdateCommentMutation() {
  const caches = useProjectCaches()
  return useApiMutation('createProjectUpdateComment', {
    onSuccess: ({ project_id, parent_comment_id }, { path }) => {
      if (!project_id) return
      caches.invalidateProjectActivities(path.workspace_id, project_id)
      if (parent_comment_id) caches.invalidateCommentReplies(path.workspace_id, project_id, parent_comment_id)
    },
  })
}
