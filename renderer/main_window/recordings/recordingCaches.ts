import { useQueryClient, type InfiniteData, type QueryClient } from '@tanstack/react-query'
import type { ApiClient, Id, OperationId, PagedResponse, Recording, SearchHit } from '~/api/index.ts'
import {
  buildQueryKey,
  invalidateCachedQueries,
  mapPageItems,
  updateCachedPages,
  updateCachedQueries,
} from '~/api/queries.ts'
import { useApiClient } from '../core/query/ApiProvider.tsx'

type Pages<Item> = InfiniteData<PagedResponse<Item>>

/** Keeps every screen that shows recordings in step with one that has changed. */
export function recordingCaches(client: ApiClient, cache: QueryClient) {
  const key = (id: OperationId, workspace_id: Id, recording_id?: Id) =>
    buildQueryKey(id, { client, path: { workspace_id, ...(recording_id && { recording_id }) } })
  const invalidate = (workspaceId: Id, ...ids: OperationId[]) => {
    for (const id of ids) invalidateCachedQueries(cache, key(id, workspaceId))
  }

  function updateRecordingInCache(recording: Recording): void {
    const { id, workspace_id } = recording
    invalidate(workspace_id, 'listEntityTree', 'searchMoveDestinations')
    updateCachedQueries<Recording>(
      cache,
      key('fetchRecording', workspace_id, id),
      (cached) => cached && { ...cached, ...recording },
    )
    updateCachedPages<Pages<Recording>>(cache, key('listRecordings', workspace_id), (data) =>
      mapPageItems(data, (item) => (item.id === id ? recording : item)),
    )
    updateCachedPages<Pages<SearchHit<Recording>>>(cache, key('searchRecordings', workspace_id), (data) =>
      mapPageItems(data, (hit) => (hit.item.id === id ? { ...hit, item: recording } : hit)),
    )
  }

  return {
    updateRecordingInCache,
    updateCachesAfterRecordingCreated(recording: Recording): void {
      updateRecordingInCache(recording)
      invalidate(recording.workspace_id, 'listRecordings', 'searchRecordings')
    },
  }
}

export const useRecordingCaches = () => recordingCaches(useApiClient(), useQueryClient())
