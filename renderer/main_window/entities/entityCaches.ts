import type { InfiniteData, QueryClient } from '@tanstack/react-query'
import type { ApiClient, Entity, EntityKind, OperationId, PagedResponse } from '~/api/index.ts'
import {
  buildQueryKey,
  invalidateCachedQueries,
  mapPageItems,
  updateCachedPages,
  updateCachedQueries,
} from '~/api/queries.ts'

/** The reads whose answers show the icon of an entity, beyond those of the entity itself. */
const ICON_READERS: Record<EntityKind | 'any', OperationId[]> = {
  contact: ['fetchContact', 'listContacts', 'searchContacts', 'listEntityActivities'],
  company: ['fetchCompany', 'listCompanies', 'searchCompanies', 'listEntityActivities'],
  recording: [
    'listEntityTree',
    'searchMoveDestinations',
    'getDoc',
    'fetchRecording',
    'listRecordings',
    'searchRecordings',
  ],
  file: ['listEntityTree', 'searchMoveDestinations', 'getDoc', 'fetchRecording', 'searchFiles', 'listThreadMessages'],
  any: ['fetchEntityItem', 'searchWorkspace', 'listEntityLinks', 'getThread', 'listThreads'],
}

/** Keeps every screen that shows an entity in step with one that has changed. */
export function entityCaches(client: ApiClient, cache: QueryClient) {
  const key = (id: OperationId, workspace_id: string, entity_id?: string) =>
    buildQueryKey(id, { client, path: { workspace_id, ...(entity_id && { entity_id }) } })

  return {
    /** Nothing uncached is created. */
    writeEntity(entity: Entity): void {
      updateCachedQueries<Entity>(cache, key('fetchEntity', entity.workspace_id, entity.id), entity)
      updateCachedPages<InfiniteData<PagedResponse<Entity>>>(cache, key('listEntities', entity.workspace_id), (data) =>
        mapPageItems(data, (item) => (item.id === entity.id ? entity : item)),
      )
    },

    invalidateIcon({ workspace_id, primary_type }: Entity): void {
      for (const id of [...ICON_READERS[primary_type], ...ICON_READERS.any]) {
        invalidateCachedQueries(cache, key(id, workspace_id))
      }
    },

    /** Lasts until the summary has been read again. */
    refetchSummary: ({ workspace_id, id }: Entity): Promise<void> =>
      cache.invalidateQueries({ queryKey: key('fetchEntitySummary', workspace_id, id) }),
  }
}
