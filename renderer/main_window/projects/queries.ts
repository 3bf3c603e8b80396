/*
 * Reads a workspace's projects page by page, with the client taken from context.
 */
import { useInfiniteQuery } from '@tanstack/react-query'
import type { Id, QueryOf, operations } from '~/api/index.ts'
import { PAGED_QUERY_DEFAULTS, pagedQueries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import type { PagedQuerySettings } from '../core/query/settings.ts'

export function useProjectsQuery(
  workspaceId: Id,
  query?: QueryOf<(typeof operations)['listProjects']>,
  settings?: PagedQuerySettings<'listProjects'>,
) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId }, query }
  // Later spreads win: settings override PAGED_QUERY_DEFAULTS, and these override what
  // pagedQueries supplies.
  return useInfiniteQuery({ ...pagedQueries.listProjects(options), ...PAGED_QUERY_DEFAULTS, ...settings })
}
