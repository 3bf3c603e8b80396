import { useInfiniteQuery } from '@tanstack/react-query'
import { isApiError, type Id } from '~/api/index.ts'
import { PAGED_QUERY_DEFAULTS, pagedQueries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import type { PagedQuerySettings } from '../core/query/settings.ts'
import type { LibrarySection } from '../core/vocabulary/labels.ts'

/** Which level of the library's tree: the top of a section, the items below one, or those around it. */
export type EntityTreeLevel = { section: LibrarySection } | { parent_id: Id } | { siblings_of: Id }

const hasLostAccess = (error: unknown): boolean =>
  isApiError(error) && (error.code === 'not_found' || error.code === 'forbidden_action')

/** Without a level nothing is read. */
export function useEntityTreeChildren(
  workspaceId: Id,
  level?: EntityTreeLevel,
  settings?: PagedQuerySettings<'listEntityTree'>,
) {
  const options = { client: useApiClient(), path: { workspace_id: workspaceId }, query: level }
  const result = useInfiniteQuery({
    ...pagedQueries.listEntityTree(options),
    ...PAGED_QUERY_DEFAULTS,
    enabled: level !== undefined,
    staleTime: 30_000,
    ...settings,
  })
  // What the user may no longer see is gone at once, though the cache still has it.
  return hasLostAccess(result.error) ? { ...result, data: undefined } : result
}
