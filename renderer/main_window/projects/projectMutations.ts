/*
 * Offers the hooks that create, update, favorite and delete a project and then bring the caches in
 * line. Updates and favorites are shown early, before the answer; creation and deletion touch the
 * caches only on success. Each success handler ends up invalidating the project lists, since a
 * change can alter which projects they hold and in what order.
 */
import { api, type Project } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { NEWEST_FIRST, useSendOnce } from '../core/query/useSendOnce.ts'
import { withGivenFields } from '../core/query/withGivenFields.ts'
import { keptAttachments, keptContext } from '../tasks/context/workContext.ts'
import {
  invalidateProject,
  invalidateProjectLists,
  patchProjectInCaches,
  setProjectInCaches,
  type ProjectKey,
} from './projectCaches.ts'

/** Shows all but a new status, teams and members, whose records come with the answer. */
export function useUpdateProjectMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateProject', {
    showEarly(early, { path, body }) {
      // status_id is left out, as the body carries only the id while screens show the status
      // record.
      patchProjectInCaches(early, path.workspace_id, path.project_id, (project) =>
        withGivenFields(project, body, 'status_id'),
      )
      if (body.unlinking_attachment_ids)
        early.update('listProjectAttachments', { path }, (all) => keptAttachments(all, body))
      if (body.unlinking_context) early.update('listProjectContext', { path }, (all) => keptContext(all, body))
    },
    onSuccess: async (project, { path, body }) => {
      // The answer goes into the caches first, so screens have the new values while the
      // invalidated operations are read again.
      setProjectInCaches(caches, project)
      caches.invalidate(['fetchProject', 'listProjectActivities'], { path })
      invalidateProjectLists(caches, project.workspace_id)
      // Reads again just the lists that the body touched; an untouched one yields undefined, which
      // Promise.all accepts. The handler waits for these reads before it is done.
      await Promise.all([
        (body.linking_attachments || body.unlinking_attachment_ids) &&
          caches.readAgain('listProjectAttachments', { path }),
        (body.linking_context || body.unlinking_context) && caches.readAgain('listProjectContext', { path }),
      ])
    },
  })
}

/**
 * Both directions share this code, and the operation's name decides the flag: marking sets
 * is_favorite to true, unmarking to false.
 */
function useFavoriteMutation(id: 'markProjectAsFavorite' | 'unmarkProjectAsFavorite', project: Project) {
  const caches = useOperationCaches()
  return useApiMutation(id, {
    showEarly: (early) =>
      setProjectInCaches(early, project, (cached) => ({ ...cached, is_favorite: id === 'markProjectAsFavorite' })),
    onSuccess: (_, { path }) => invalidateProject(caches, path.workspace_id, path.project_id),
  })
}

export const useFavoriteProjectMutation = (project: Project) => useFavoriteMutation('markProjectAsFavorite', project)

export const useUnfavoriteProjectMutation = (project: Project) =>
  useFavoriteMutation('unmarkProjectAsFavorite', project)

/**
 * Both hooks run on every render, as React requires, and the choice between them falls on the
 * click. It follows is_favorite of the project passed to the latest render.
 */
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
  // Gives useSendOnce a way to read the newest projects of the workspace.
  return useSendOnce('createProject', {
    async readNewest({ path }, options) {
      return (await api.listProjects({ ...options, path, query: NEWEST_FIRST })).data.items
    },
    onSuccess: (project) => {
      const { workspace_id, id: project_id } = project
      // Its page opens next.
      caches.set('fetchProject', { path: { workspace_id, project_id } }, project)
      invalidateProjectLists(caches, workspace_id)
    },
  })
}

/**
 * The deleted project is removed from the cache, not invalidated, because there is nothing left to
 * read again.
 */
export function useDeleteProjectMutation({ workspace_id, id }: ProjectKey) {
  const caches = useOperationCaches()
  return useApiMutation('deleteProject', {
    onSuccess: () => {
      caches.remove('fetchProject', { path: { workspace_id, project_id: id } })
      invalidateProjectLists(caches, workspace_id)
    },
  })
}
