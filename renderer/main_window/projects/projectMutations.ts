import { api, type Project, type ProjectUpdateBody } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { usePendingChanges } from '../core/query/usePendingChanges.ts'
import { useReadAgain } from '../core/query/useReadAgain.ts'
import { NEWEST_FIRST, useSendOnce } from '../core/query/useSendOnce.ts'
import {
  invalidateProject,
  invalidateProjectByRecord,
  invalidateProjectLists,
  patchProjectInCaches,
  setProjectInCaches,
  stopProjectReads,
  type ProjectKey,
} from './projectCaches.ts'

/**
 * The project as it will be, as far as the change alone tells: its status, teams and members have records that only the
 * answer brings, and an emptied name isn't shown before the service has refused it.
 */
export function withProjectUpdate(project: Project, update: ProjectUpdateBody): Project {
  const next = { ...project }
  if (update.accessory !== undefined) next.accessory = update.accessory
  if (update.description !== undefined) next.description = update.description
  if (update.start_date !== undefined) next.start_date = update.start_date
  if (update.end_date !== undefined) next.end_date = update.end_date
  if (update.lead_id !== undefined) {
    next.lead_id = update.lead_id
    if (update.lead_id !== project.lead_id) next.lead = null
  }
  if (update.name) next.name = update.name
  if (update.priority) next.priority = update.priority
  return next
}

/** Shows most changes at once; a refused one is undone by reading the project again. */
export function useUpdateProjectMutation() {
  const caches = useOperationCaches()
  const readAgain = useReadAgain()
  const pendingChanges = usePendingChanges('updateProject')
  return useApiMutation('updateProject', {
    onMutate: ({ path, body }) => {
      stopProjectReads(caches, path.workspace_id, path.project_id)
      patchProjectInCaches(caches, path.workspace_id, path.project_id, (project) => withProjectUpdate(project, body))
    },
    onSuccess: async (project, variables) => {
      const { path, body } = variables
      const pending = pendingChanges(variables)
      setProjectInCaches(caches, project, (cached) => pending.reduce(withProjectUpdate, { ...cached, ...project }))
      // Whichever is answered last has everything read again: answers may arrive in another order than the changes.
      if (pending.length === 0) {
        caches.invalidate(['fetchProject', 'listProjectActivities'], { path })
        invalidateProjectLists(caches, project.workspace_id)
      }
      await Promise.all([
        (body.linking_attachments || body.unlinking_attachment_ids) && readAgain('listProjectAttachments', { path }),
        (body.linking_context || body.unlinking_context) && readAgain('listProjectContext', { path }),
      ])
    },
    onError: (_, { path }) => invalidateProject(caches, path.workspace_id, path.project_id),
  })
}

function useFavoriteMutation(id: 'markProjectAsFavorite' | 'unmarkProjectAsFavorite', project: Project) {
  const caches = useOperationCaches()
  return useApiMutation(id, {
    onMutate: ({ path }) => {
      stopProjectReads(caches, path.workspace_id, path.project_id)
      setProjectInCaches(caches, project, (cached) => ({ ...cached, is_favorite: id === 'markProjectAsFavorite' }))
    },
    // The answer says nothing, so a read that began before the change is only corrected by another.
    onSuccess: (_, { path }) => invalidateProject(caches, path.workspace_id, path.project_id),
    onError: () => invalidateProjectByRecord(caches, project),
  })
}

export const useFavoriteProjectMutation = (project: Project) => useFavoriteMutation('markProjectAsFavorite', project)

export const useUnfavoriteProjectMutation = (project: Project) =>
  useFavoriteMutation('unmarkProjectAsFavorite', project)

export function useToggleProjectFavorite(project: Project) {
  const favorite = useFavoriteProjectMutation(project)
  const unfavorite = useUnfavoriteProjectMutation(project)
  return () =>
    (project.is_favorite ? unfavorite : favorite).mutate({
      path: { workspace_id: project.workspace_id, project_id: project.id },
    })
}

export function useCreateProjectMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createProject', {
    async readAlike({ path, body }, options) {
      const { data } = await api.listProjects({ ...options, path, query: NEWEST_FIRST })
      return data.items.filter(({ name }) => name === body.name)
    },
    onSuccess: (project) => {
      setProjectInCaches(caches, project)
      invalidateProjectLists(caches, project.workspace_id)
    },
  })
}

export function useDeleteProjectMutation({ workspace_id, id }: ProjectKey) {
  const caches = useOperationCaches()
  return useApiMutation('deleteProject', {
    onSuccess: () => {
      caches.remove('fetchProject', { path: { workspace_id, project_id: id } })
      invalidateProjectLists(caches, workspace_id)
    },
  })
}
