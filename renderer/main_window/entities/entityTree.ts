import { useInfiniteQuery, useQueryClient, type InfiniteData, type UseInfiniteQueryResult } from '@tanstack/react-query'
import { api, type EntityTreePage, type EntityTreePath, type Id } from '~/api/index.ts'
import { PAGED_QUERY_DEFAULTS, pagedQueries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { FOLLOWED, withoutLostData } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings } from '../core/query/settings.ts'
import { useApiPages, useApiQuery } from '../core/query/useOperation.ts'
import type { LibrarySection } from '../core/vocabulary/labels.ts'

/** Which level of the library's tree: the top of a section, the items below one, or those around it. */
export type EntityTreeLevel = { section: LibrarySection } | { parent_id: Id } | { siblings_of: Id }

const FRESH_MS = 30_000

/** Without a level nothing is read. */
export const useEntityTreeChildren = (
  workspace_id: Id,
  level?: EntityTreeLevel,
  settings?: PagedQuerySettings<'listEntityTree'>,
) =>
  withoutLostData(
    useApiPages(
      'listEntityTree',
      { path: { workspace_id }, query: level },
      { enabled: level !== undefined, staleTime: FRESH_MS, ...FOLLOWED, ...settings },
    ),
  )

type TreePages = InfiniteData<EntityTreePage, unknown>

/**
 * Opens the tree deep inside: one request brings the levels of all breadcrumbs. What it gives is the read while there is
 * still something to wait for.
 */
export function useEntityTreeAncestorPrefetch(
  workspace_id: Id,
  treePath?: EntityTreePath,
): UseInfiniteQueryResult<TreePages> | undefined {
  const client = useApiClient()
  const cache = useQueryClient()
  const levelBelow = (parent_id: Id) =>
    pagedQueries.listEntityTree({ client, path: { workspace_id }, query: { parent_id } })
  const isCached = (id: Id) => cache.getQueryData(levelBelow(id).queryKey) !== undefined

  const ancestors = treePath?.ancestors ?? []
  const parent = ancestors.length < 2 ? undefined : ancestors.findLast(({ id }) => !isCached(id))
  const parent_id = parent?.id ?? ''

  const result = useInfiniteQuery({
    ...PAGED_QUERY_DEFAULTS,
    queryKey: levelBelow(parent_id).queryKey,
    enabled: parent !== undefined,
    staleTime: FRESH_MS,
    async queryFn({ pageParam, signal }): Promise<EntityTreePage> {
      const page = Number(pageParam)
      const { data } = await api.listEntityTree({
        client,
        path: { workspace_id },
        query: { parent_id, page, ...(page === 1 && { include_ancestors: true }) },
        signal,
        throwOnError: true,
      })
      const { ancestor_pages = {}, ...level } = data
      level.breadcrumbs.forEach(({ id }, index) => {
        const first = ancestor_pages[id]
        if (!first || id === parent_id || isCached(id)) return
        const breadcrumbs = level.breadcrumbs.slice(0, index + 1)
        cache.setQueryData<TreePages>(levelBelow(id).queryKey, {
          pageParams: [1],
          pages: [{ ...first, section: level.section, breadcrumbs }],
        })
      })
      return level
    },
  })
  return parent && result.data === undefined ? result : undefined
}

/** Where an item stands, as far as its open page has told. Makes no request. */
export function useEntityTreePath(workspace_id: Id, id: Id): EntityTreePath | undefined {
  const doc = useApiQuery('getDoc', { path: { workspace_id, file_id: id } }, { enabled: false })
  const recording = useApiQuery('fetchRecording', { path: { workspace_id, recording_id: id } }, { enabled: false })
  return (withoutLostData(doc).data ?? withoutLostData(recording).data)?.tree_path
}
