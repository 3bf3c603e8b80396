/*
 * Creates, changes and deletes the statuses a workspace offers for its projects, and brings the
 * caches in line after each success. Creating and updating patch the status that came back into
 * the caches, while deleting works from the ids given to the hook.
 */
import { api, type ProjectStatus } from '~/api/index.ts'
import { useApiMutation, useOperationCaches } from '../core/query/useOperation.ts'
import { useSendOnce } from '../core/query/useSendOnce.ts'
import { invalidateProjectLists, patchProjectStatusInCaches } from './projectCaches.ts'

export function useCreateProjectStatusMutation() {
  const caches = useOperationCaches()
  return useSendOnce('createProjectStatus', {
    readNewest: async ({ path }, options) => (await api.listProjectStatuses({ ...options, path })).data,
    onSuccess: (status) => {
      patchProjectStatusInCaches(caches, status)
      // The new status is in no list read so far, so the workspace's list of statuses is
      // invalidated too.
      caches.invalidate(['listProjectStatuses'], { path: { workspace_id: status.workspace_id } })
    },
  })
}

export function useUpdateProjectStatusMutation() {
  const caches = useOperationCaches()
  return useApiMutation('updateProjectStatus', {
    onSuccess: (status) => {
      patchProjectStatusInCaches(caches, status)
      invalidateProjectLists(caches, status.workspace_id)
    },
  })
}

export function useDeleteProjectStatusMutation({ workspace_id, id }: Pick<ProjectStatus, 'workspace_id' | 'id'>) {
  const caches = useOperationCaches()
  return useApiMutation('deleteProjectStatus', {
    onSuccess: () => {
      // The single record is removed, not invalidated, since there is nothing left to read.
      caches.remove('fetchProjectStatus', { path: { workspace_id, project_status_id: id } })
      caches.invalidate(['listProjectStatuses'], { path: { workspace_id } })
      invalidateProjectLists(caches, workspace_id)
    },
  })
}
