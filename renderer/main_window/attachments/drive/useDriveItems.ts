import { useInfiniteQuery } from '@tanstack/react-query'
import type { DriveItemsQuery, Id } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { pagedQueries } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'
import type { DriveContent, DrivePagination } from './driveItems.ts'

/** One listing of a connected drive, page by page. */
export function useDriveItems(workspaceId: Id, integrationId: Id, query: DriveItemsQuery): DriveContent {
  const path = { workspace_id: workspaceId, integration_id: integrationId }
  const read = useInfiniteQuery({
    ...pagedQueries.listDriveItems({ client: useApiClient(), path, query }),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: (last) => last.next_cursor ?? undefined,
    refetchOnMount: 'always',
  })
  const { items, error, hasMore, loadingMore, nextPageError, loadMore } = readPagedList(read)
  if (!items) return error ? { status: 'error', error, retry: () => void read.refetch() } : { status: 'pending' }

  const readMore = () => void loadMore()
  const pagination: DrivePagination | null = loadingMore
    ? { status: 'pending' }
    : nextPageError
      ? { status: 'error', error: nextPageError, retry: readMore }
      : hasMore
        ? { status: 'ready', loadMore: readMore }
        : null
  return { status: 'success', items, pagination }
}
