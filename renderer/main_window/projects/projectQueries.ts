/*
 * Binds the read operations for a workspace's projects to typed hooks. Operations with a single
 * answer go through useApiQuery and paged lists through useApiPages. The hooks turn their
 * arguments into the request's path and query, and hand the caller's settings on as the last
 * argument. They hold no state of their own.
 */
import type { Id, ProjectFilter, ProjectListQuery } from '~/api/index.ts'
import { SHARED_READ } from '../core/query/queryClient.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useApiPages, useApiQuery } from '../core/query/useOperation.ts'

/**
 * Path parameters for the operations that address one project. The result is a whole request
 * object, so it can be passed as it is or spread beside a query.
 */
const pathOf = (workspaceId: Id, projectId: Id) => ({ path: { workspace_id: workspaceId, project_id: projectId } })

export const useProjectQuery = (workspaceId: Id, projectId: Id, settings?: QuerySettings<'fetchProject'>) =>
  useApiQuery('fetchProject', pathOf(workspaceId, projectId), settings)

export const useProjectsQuery = (
  workspaceId: Id,
  query?: ProjectListQuery & { page_size?: number },
  settings?: PagedQuerySettings<'listProjects'>,
) => useApiPages('listProjects', { path: { workspace_id: workspaceId }, query }, settings)

export const useProjectSearchQuery = (
  workspaceId: Id,
  query?: ProjectFilter & { q?: string; page_size?: number },
  settings?: PagedQuerySettings<'searchProjects'>,
) => useApiPages('searchProjects', { path: { workspace_id: workspaceId }, query }, settings)

/**
 * The caller's settings are spread last, so a key given there overrides the same key in
 * SHARED_READ.
 */
export const useProjectStatusesQuery = (workspaceId: Id, settings?: QuerySettings<'listProjectStatuses'>) =>
  useApiQuery('listProjectStatuses', { path: { workspace_id: workspaceId } }, { ...SHARED_READ, ...settings })

export const useProjectUpdateQuery = (
  workspaceId: Id,
  projectUpdateId: Id,
  settings?: QuerySettings<'fetchProjectUpdate'>,
) =>
  useApiQuery(
    'fetchProjectUpdate',
    { path: { workspace_id: workspaceId, project_update_id: projectUpdateId } },
    settings,
  )

/**
 * Spreading pathOf puts path and query side by side in one request object. An omitted query stays
 * undefined.
 */
export const useProjectActivitiesQuery = (
  workspaceId: Id,
  projectId: Id,
  query?: { page_size?: number },
  settings?: PagedQuerySettings<'listProjectActivities'>,
) => useApiPages('listProjectActivities', { ...pathOf(workspaceId, projectId), query }, settings)

export const useProjectAttachmentsQuery = (
  workspaceId: Id,
  projectId: Id,
  settings?: QuerySettings<'listProjectAttachments'>,
) => useApiQuery('listProjectAttachments', pathOf(workspaceId, projectId), settings)

/** The project's related items. */
export const useProjectContextQuery = (
  workspaceId: Id,
  projectId: Id,
  settings?: QuerySettings<'listProjectContext'>,
) => useApiQuery('listProjectContext', pathOf(workspaceId, projectId), settings)
