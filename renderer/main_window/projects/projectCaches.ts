import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import type { ApiClient, Id, Project, ProjectStatus, ProjectUpdate } from '~/api/index.ts'
import { operationCaches } from '~/api/caches.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'

type Change<Item> = (cached: Item) => Item
type ProjectKey = Pick<Project, 'workspace_id' | 'id'>
interface ProjectPath {
  workspace_id: Id
  project_id: Id
}

/** Keeps every screen that shows projects in step with a change. Nothing uncached is created. */
export function projectCaches(client: ApiClient, cache: QueryClient) {
  const caches = operationCaches(client, cache)

  function patchProjectInCaches(workspaceId: Id, projectId: Id, change: Change<Project>): void {
    const path = { workspace_id: workspaceId }
    caches.update('fetchProject', { path: { ...path, project_id: projectId } }, change)
    caches.updateItems('listProjects', { path }, (project) => (project.id === projectId ? change(project) : project))
    caches.updateItems('searchProjects', { path }, (hit) =>
      hit.item.id === projectId ? { ...hit, item: change(hit.item) } : hit,
    )
  }

  const setProjectInCaches = (
    project: ProjectKey & Partial<Project>,
    change: Change<Project> = (cached) => ({ ...cached, ...project }),
  ) => patchProjectInCaches(project.workspace_id, project.id, change)

  const invalidateProjectLists = (workspace_id: Id) =>
    caches.invalidate(['listProjects', 'searchProjects', 'searchWorkspace'], { path: { workspace_id } })

  function invalidateProject(workspace_id: Id, project_id: Id): void {
    caches.invalidate(['fetchProject'], { path: { workspace_id, project_id } })
    invalidateProjectLists(workspace_id)
  }
  const invalidateProjectByRecord = ({ workspace_id, id }: ProjectKey) => invalidateProject(workspace_id, id)

  const invalidateProjectUpdates = (workspace_id: Id, project_id: Id) =>
    caches.invalidate(['listProjectUpdates', 'listProjectActivities'], { path: { workspace_id, project_id } })

  return {
    patchProjectInCaches,
    setProjectInCaches,
    invalidateProjectLists,
    invalidateProject,
    invalidateProjectByRecord,
    invalidateProjectUpdates,

    /** Before a change is shown that the service hasn't accepted yet. */
    stopProjectReads(path: ProjectPath): void {
      const { workspace_id } = path
      void caches.stopReads('fetchProject', { path })
      void caches.stopReads('listProjects', { path: { workspace_id } })
      void caches.stopReads('searchProjects', { path: { workspace_id } })
    },

    /** The record alone, where its copies in lists are read again anyway. */
    invalidateProjectRecord: (path: ProjectPath) => caches.invalidate(['fetchProject'], { path }),

    removeProject({ workspace_id, id }: ProjectKey): void {
      caches.remove('fetchProject', { path: { workspace_id, project_id: id } })
      invalidateProjectLists(workspace_id)
    },

    invalidateProjectUpdate(project: ProjectKey, update: ProjectUpdate): void {
      const { workspace_id } = project
      caches.invalidate(['fetchProjectUpdate'], { path: { workspace_id, project_update_id: update.id } })
      invalidateProjectUpdates(workspace_id, update.project_id)
      invalidateProjectByRecord(project)
    },

    removeProjectUpdate: (workspace_id: Id, project_update_id: Id) =>
      caches.remove('fetchProjectUpdate', { path: { workspace_id, project_update_id } }),

    /** Of one project, or of all. */
    invalidateProjectActivities: (workspace_id: Id, project_id?: Id) =>
      caches.invalidate(['listProjectActivities'], { path: { workspace_id, ...(project_id && { project_id }) } }),

    /** After something was linked to the project. */
    invalidateProjectAndContext(workspace_id: Id, project_id: Id): void {
      invalidateProject(workspace_id, project_id)
      caches.invalidate(['listProjectActivities', 'listProjectContext'], { path: { workspace_id, project_id } })
    },

    /** Lasts until the project's files or related items have been read again. */
    refetch: (id: 'listProjectAttachments' | 'listProjectContext', path: ProjectPath): Promise<void> =>
      cache.invalidateQueries({ queryKey: buildQueryKey(id, { client, path }) }),

    invalidateCommentReplies: (workspace_id: Id, project_id: Id, comment_id: Id) =>
      caches.invalidate(['listProjectCommentReplies'], { path: { workspace_id, project_id, comment_id } }),

    patchProjectStatusInCaches(status: ProjectStatus, change: Change<ProjectStatus> = () => status): void {
      const path = { workspace_id: status.workspace_id }
      caches.update('fetchProjectStatus', { path: { ...path, project_status_id: status.id } }, change)
      caches.update('listProjectStatuses', { path }, (statuses) =>
        statuses.map((cached) => (cached.id === status.id ? change(cached) : cached)),
      )
    },

    invalidateProjectStatuses: (workspace_id: Id) =>
      caches.invalidate(['listProjectStatuses'], { path: { workspace_id } }),

    removeProjectStatus({ workspace_id, id }: ProjectStatus): void {
      caches.remove('fetchProjectStatus', { path: { workspace_id, project_status_id: id } })
      caches.invalidate(['listProjectStatuses'], { path: { workspace_id } })
      invalidateProjectLists(workspace_id)
    },

    patchProjectUpdateInCaches(
      project: ProjectKey,
      update: ProjectUpdate,
      change: Change<ProjectUpdate> = (cached) => ({ ...cached, ...update }),
    ): void {
      const { workspace_id } = project
      const path = { workspace_id, project_id: update.project_id }
      const changed = (cached: ProjectUpdate) => (cached.id === update.id ? change(cached) : cached)
      caches.update('fetchProjectUpdate', { path: { workspace_id, project_update_id: update.id } }, change)
      caches.updateItems('listProjectUpdates', { path }, changed)
      caches.updateItems('listProjectActivities', { path }, (activity) =>
        activity.type === 'update_added' && activity.update?.id === update.id
          ? { ...activity, update: change(activity.update) }
          : activity,
      )
      setProjectInCaches(project, (cached) =>
        cached.latest_update?.id === update.id ? { ...cached, latest_update: change(cached.latest_update) } : cached,
      )
    },
  }
}

export const useProjectCaches = () => projectCaches(useApiClient(), useQueryClient())
