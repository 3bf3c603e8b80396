import type { ProjectStatus } from '~/api/index.ts'
import { useApiMutation } from '../core/query/useOperation.ts'
import { useProjectCaches } from './projectCaches.ts'

export function useCreateProjectStatusMutation() {
  const caches = useProjectCaches()
  return useApiMutation('createProjectStatus', {
    onSuccess: (status) => {
      caches.patchProjectStatusInCaches(status)
      caches.invalidateProjectStatuses(status.workspace_id)
    },
  })
}

export function useUpdateProjectStatusMutation() {
  const caches = useProjectCaches()
  return useApiMutation('updateProjectStatus', {
    onSuccess: (status) => {
      caches.patchProjectStatusInCaches(status)
      caches.invalidateProjectLists(status.workspace_id)
    },
  })
}

export function useDeleteProjectStatusMutation(status: ProjectStatus) {
  const caches = useProjectCaches()
  return useApiMutation('deleteProjectStatus', { onSuccess: () => caches.removeProjectStatus(status) })
}
