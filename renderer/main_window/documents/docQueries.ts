import type { DocBlock, Id } from '~/api/index.ts'
import { withoutLostData } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useReadNow } from '../core/query/useReadNow.ts'
import { useApiPages, useApiQuery, useOperationCaches } from '../core/query/useOperation.ts'

/** A document as it is now, or as it was at a revision. */
export const useDoc = (workspace_id: Id, file_id: Id, revision?: number, settings?: QuerySettings<'getDoc'>) =>
  withoutLostData(
    useApiQuery(
      'getDoc',
      { path: { workspace_id, file_id }, ...(revision !== undefined && { query: { revision } }) },
      settings,
    ),
  )

/** Reads the document's present blocks, always from the service, and shows the page what came. */
export function useDocBlocksLoader(workspace_id: Id): (fileId: Id) => Promise<DocBlock[]> {
  const readNow = useReadNow()
  const caches = useOperationCaches()
  return async (file_id) => {
    const path = { workspace_id, file_id }
    const doc = await readNow('getDoc', { path })
    caches.set('getDoc', { path }, doc)
    return doc.blocks
  }
}

export const useFileRevisions = (workspace_id: Id, file_id: Id) =>
  useApiPages('listFileRevisions', { path: { workspace_id, file_id } })

export const useSearchFiles = (workspace_id: Id, query: { q?: string }, settings?: PagedQuerySettings<'searchFiles'>) =>
  useApiPages('searchFiles', { path: { workspace_id }, query }, settings)
