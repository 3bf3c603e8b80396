import type { Entity, Id, ItemLocation } from '~/api/index.ts'
import type { OperationCaches } from '~/api/caches.ts'
import { invalidateProjectAndContext } from '../projects/projectCaches.ts'

/** The refreshes that recordings, docs, contacts and companies share, since all of them are entities. */

/** Nothing uncached is created. */
export function writeEntityToCaches(caches: OperationCaches, entity: Entity): void {
  const { workspace_id, id } = entity
  caches.update('fetchEntity', { path: { workspace_id, entity_id: id } }, () => entity)
  caches.updateItems('listEntities', { path: { workspace_id } }, (item) => (item.id === id ? entity : item))
}

/** The library's tree and the places that an item can be moved to. */
export const invalidateEntityTree = (caches: OperationCaches, workspace_id: Id): void =>
  caches.invalidate(['listEntityTree', 'searchMoveDestinations'], { path: { workspace_id } })

/** The place of something new: an item that others are nested in is a doc or a recording. */
export function invalidateLocationParent(
  caches: OperationCaches,
  workspace_id: Id,
  location: ItemLocation | null | undefined,
): void {
  if (location?.type !== 'parent') return
  caches.invalidate(['getDoc'], { path: { workspace_id, file_id: location.parent_id } })
  caches.invalidate(['fetchRecording'], { path: { workspace_id, recording_id: location.parent_id } })
}

const TREE_PATH_READERS = ['getDoc', 'fetchRecording'] as const

/** Shows a new title at once on the pages of the item and of everything nested in it. */
export function propagateTitleToTreePaths(
  caches: OperationCaches,
  { id, workspace_id, title }: { id: Id; workspace_id: Id; title: string },
): void {
  const rename = <Item extends { id: Id; title: string }>(item: Item): Item =>
    item.id === id && item.title !== title ? { ...item, title } : item

  for (const operation of TREE_PATH_READERS) {
    caches.update(operation, { path: { workspace_id } }, <Data extends CachedTreePath>(data: Data) => {
      const { item, ancestors } = data.tree_path
      const renamed = { item: rename(item), ancestors: ancestors.map(rename) }
      const isSame =
        renamed.item === item && renamed.ancestors.every((ancestor, index) => ancestor === ancestors[index])
      return isSame ? undefined : { ...data, tree_path: { ...data.tree_path, ...renamed } }
    })
  }
}

interface CachedTreePath {
  tree_path: { item: { id: Id; title: string }; ancestors: { id: Id; title: string }[] }
}

export const invalidateEntityActivities = (caches: OperationCaches, workspace_id: Id, entity_id: Id): void =>
  caches.invalidate(['listEntityActivities'], { path: { workspace_id, entity_id } })

/** After links between these entities came or went. */
export function invalidateLinkedEntities(caches: OperationCaches, workspace_id: Id, entityIds: Id[]): void {
  for (const entity_id of entityIds) {
    caches.invalidate(['listEntityLinks', 'listEntityActivities'], { path: { workspace_id, entity_id } })
  }
  caches.invalidate(
    ['listRecordings', 'listContacts', 'listCompanies', 'searchRecordings', 'searchContacts', 'searchCompanies'],
    { path: { workspace_id } },
  )
}

/** What something new was created with: the project it belongs to and the entities it is linked to. */
export interface CreatedRelations {
  project_id?: Id | null
  linked_entity_ids?: Id[]
}

export function invalidateCreatedEntityRelations(
  caches: OperationCaches,
  workspace_id: Id,
  { project_id, linked_entity_ids = [] }: CreatedRelations,
): void {
  if (project_id) invalidateProjectAndContext(caches, workspace_id, project_id)
  if (linked_entity_ids.length > 0) invalidateLinkedEntities(caches, workspace_id, linked_entity_ids)
}

/**
 * Access is passed on to nested items, so one change may concern many. The permission list of `keptEntityId` is left
 * alone: whoever changed it has written the answer there.
 */
export function invalidateAfterPermissionChange(caches: OperationCaches, workspace_id: Id, keptEntityId?: Id): void {
  invalidateEntityTree(caches, workspace_id)
  if (keptEntityId === undefined) caches.invalidate(['listEntityPermissions'], { path: { workspace_id } })
  else {
    for (const { entity } of caches.get('listEntityPermissions', { path: { workspace_id } })) {
      if (entity.id === keptEntityId) continue
      caches.invalidate(['listEntityPermissions'], { path: { workspace_id, entity_id: entity.id } })
    }
  }
  caches.invalidate(
    [
      'fetchEntity',
      'fetchEntityItem',
      'fetchRecording',
      'getDoc',
      'listEntities',
      'listRecordings',
      'searchFiles',
      'searchRecordings',
      'searchWorkspace',
    ],
    { path: { workspace_id } },
  )
}
