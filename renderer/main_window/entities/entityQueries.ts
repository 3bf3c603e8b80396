/*
 * Binds the reads of an entity's side data to the query cache. The hooks turn ids into the path of
 * an operation and hand it to useApiQuery, or to useApiPages where the list comes in pages. For
 * paged lists the caller's settings are spread after FOLLOWED, so they win where both set the same
 * option.
 */
import type { Entity, Id } from '~/api/index.ts'
import { FOLLOWED, withoutLostData } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings, QuerySettings } from '../core/query/settings.ts'
import { useApiPages, useApiQuery } from '../core/query/useOperation.ts'

/** The record of anything that can be shared. */
interface SharedRecord {
  id: Id
  workspace: { id: Id }
  /**
   * Asks for this one capability only, so records of different kinds fit.
   */
  capabilities: Pick<Entity['capabilities'], 'can_manage_access'>
}

/** Read only for those who may change them. */
export const useEntityPermissions = ({ id, workspace, capabilities }: SharedRecord) =>
  withoutLostData(
    useApiQuery(
      'listEntityPermissions',
      { path: { workspace_id: workspace.id, entity_id: id } },
      { enabled: capabilities.can_manage_access },
    ),
  )

export const useEntityNote = (workspace_id: Id, entity_id: Id, settings?: QuerySettings<'fetchEntityNote'>) =>
  useApiQuery('fetchEntityNote', { path: { workspace_id, entity_id } }, settings)

export const useEntitySuggestions = (
  workspace_id: Id,
  entity_id: Id,
  settings?: QuerySettings<'fetchEntitySuggestions'>,
) => useApiQuery('fetchEntitySuggestions', { path: { workspace_id, entity_id } }, settings)

export const useEntityLinks = (workspace_id: Id, entity_id: Id, settings?: PagedQuerySettings<'listEntityLinks'>) =>
  useApiPages('listEntityLinks', { path: { workspace_id, entity_id } }, { ...FOLLOWED, ...settings })

export const useEntityActivities = (
  workspace_id: Id,
  entity_id: Id,
  settings?: PagedQuerySettings<'listEntityActivities'>,
) => useApiPages('listEntityActivities', { path: { workspace_id, entity_id } }, { ...FOLLOWED, ...settings })

/**
 * An empty search sends no request. Text of spaces alone isn't empty and is sent.
 */
export const useEntityMoveDestinations = (workspace_id: Id, entity_id: Id, q: string) =>
  useApiQuery('searchMoveDestinations', { path: { workspace_id, entity_id }, query: { q } }, { enabled: q !== '' })
