/*
 * Changes or invalidates the cached answers in which a project, its statuses or its updates
 * appear. The patch functions apply one change function to each copy they reach, so the copies
 * stay alike; the invalidate functions mark whole operations of a workspace or project instead.
 * Callers pass in the caches, so the patches for projects and updates also serve changes shown
 * early.
 */
import type { Id, Project, ProjectStatus, ProjectUpdate } from '~/api/index.ts'
import type { CacheUpdates, OperationCaches } from '~/api/caches.ts'

/** Keeps every screen that shows projects in step with a change. Nothing uncached is created. */

type Change<Item> = (cached: Item) => Item
export type ProjectKey = Pick<Project, 'workspace_id' | 'id'>

/**
 * Reaches the single project, the lists and the search hits, where the project sits under item.
 * Entries with another id are returned as they are, so change sees only the project asked for.
 */
export function patchProjectInCaches(
  caches: CacheUpdates,
  workspace_id: Id,
  project_id: Id,
  change: Change<Project>,
): void {
  const path = { workspace_id }
  caches.update('fetchProject', { path: { workspace_id, project_id } }, change)
  caches.updateItems('listProjects', { path }, (project) => (project.id === project_id ? change(project) : project))
  caches.updateItems('searchProjects', { path }, (hit) =>
    hit.item.id === project_id ? { ...hit, item: change(hit.item) } : hit,
  )
}

/**
 * Without a change, the fields of the given project are laid over the cached one, and fields it
 * lacks are kept. With a change, the project merely tells which entry is meant.
 */
export const setProjectInCaches = (
  caches: CacheUpdates,
  project: ProjectKey,
  change: Change<Project> = (cached) => ({ ...cached, ...project }),
): void => patchProjectInCaches(caches, project.workspace_id, project.id, change)

/**
 * The path names only the workspace, as the change may affect any list or search in it.
 */
export const invalidateProjectLists = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listProjects', 'searchProjects', 'searchWorkspace', 'fetchEntitySuggestions'], {
    path: { workspace_id },
  })

export function invalidateProject(caches: OperationCaches, workspace_id: Id, project_id: Id): void {
  caches.invalidate(['fetchProject'], { path: { workspace_id, project_id } })
  invalidateProjectLists(caches, workspace_id)
}

export const invalidateProjectUpdates = (caches: OperationCaches, workspace_id: Id, project_id: Id): void =>
  caches.invalidate(['listProjectUpdates', 'listProjectActivities'], { path: { workspace_id, project_id } })

/** Reads the history of all projects again: a recording may stand in any. */
export const invalidateProjectActivities = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listProjectActivities'], { path: { workspace_id } })

/** After something was linked to the project. */
export function invalidateProjectAndContext(caches: OperationCaches, workspace_id: Id, project_id: Id): void {
  invalidateProject(caches, workspace_id, project_id)
  caches.invalidate(['listProjectActivities', 'listProjectContext'], { path: { workspace_id, project_id } })
}

/**
 * By default the given status replaces the cached one whole, unlike projects and updates, which
 * are merged.
 */
export function patchProjectStatusInCaches(
  caches: OperationCaches,
  status: ProjectStatus,
  change: Change<ProjectStatus> = () => status,
): void {
  const { workspace_id, id } = status
  caches.update('fetchProjectStatus', { path: { workspace_id, project_status_id: id } }, change)
  caches.update('listProjectStatuses', { path: { workspace_id } }, (statuses) =>
    statuses.map((cached) => (cached.id === id ? change(cached) : cached)),
  )
}

/**
 * An update is cached in up to four places: by itself, in the list of updates, in the activity
 * that added it and as the latest update of its project. All four get the same change.
 */
export function patchProjectUpdateInCaches(
  caches: CacheUpdates,
  project: ProjectKey,
  update: ProjectUpdate,
  change: Change<ProjectUpdate> = (cached) => ({ ...cached, ...update }),
): void {
  const { workspace_id } = project
  const path = { workspace_id, project_id: update.project_id }
  caches.update('fetchProjectUpdate', { path: { workspace_id, project_update_id: update.id } }, change)
  caches.updateItems('listProjectUpdates', { path }, (cached) => (cached.id === update.id ? change(cached) : cached))
  caches.updateItems('listProjectActivities', { path }, (activity) =>
    activity.type === 'update_added' && activity.update?.id === update.id
      ? { ...activity, update: change(activity.update) }
      : activity,
  )
  // Only the latest update is copied onto the project. When an older one is edited, the ids differ
  // and the project stays as it was.
  setProjectInCaches(caches, project, (cached) =>
    cached.latest_update?.id === update.id ? { ...cached, latest_update: change(cached.latest_update) } : cached,
  )
}
