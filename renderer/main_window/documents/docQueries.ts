import { useQueryClient } from '@tanstack/react-query'
import type { DocBlock, Id } from '~/api/index.ts'
import { queries } from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'
import { withoutLostData } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useApiPages, useApiQuery } from '../core/query/useOperation.ts'

/** A document as it is now, or as it was at a revision. */
export const useDoc = (workspace_id: Id, file_id: Id, revision?: number, settings?: QuerySettings<'getDoc'>) =>
  withoutLostData(
    useApiQuery(
      'getDoc',
      { path: { workspace_id, file_id }, ...(revision !== undefined && { query: { revision } }) },
      settings,
    ),
  )

/** Reads the document's present blocks, always from the service. */
export function useDocBlocksLoader(workspace_id: Id): (fileId: Id) => Promise<DocBlock[]> {
  const client = useApiClient()
  const cache = useQueryClient()
  return async (file_id) => {
    const options = queries.getDoc({ client, path: { workspace_id, file_id } })
    // A read that is under way would be joined, and may be older than the last save.
    await cache.cancelQueries({ queryKey: options.queryKey, exact: true })
    // Saving waits for this: it fails at once instead of waiting for the network.
    const doc = await cache.fetchQuery({ ...options, staleTime: 0, retry: false, networkMode: 'always' })
    return doc.blocks
  }
}

export const useFileRevisions = (workspace_id: Id, file_id: Id) =>
  useApiPages('listFileRevisions', { path: { workspace_id, file_id } })

export const useSearchFiles = (workspace_id: Id, query: { q?: string }, settings?: PagedQuerySettings<'searchFiles'>) =>
  useApiPages('searchFiles', { path: { workspace_id }, query }, settings)
