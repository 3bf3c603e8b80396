import type {
  Accessory,
  ContextItem,
  EntityItem,
  EntityLink,
  EntityReference,
  Id,
  WorkItemContextEntry,
} from '~/api/index.ts'
import type { ContextItemKind, WorkItemKind } from '../core/vocabulary/labels.ts'

/** What the links of entities, tasks and projects lead to comes in several forms; the screens list `ContextItem`s. */

export const WORK_ITEM_KINDS: readonly WorkItemKind[] = ['project', 'task']

/** Contacts and companies keep their icon in their entity, where the others have their own. */
export const entityItemAccessory = (item: EntityItem): Accessory | null =>
  item.type === 'contact' || item.type === 'company' ? item.data.entity.accessory : item.data.accessory

export const entityLinkToContextItem = ({ linked_entity_id, target }: EntityLink): ContextItem =>
  target.type === 'entity'
    ? { type: 'entity', data: target.data }
    : { type: 'inaccessible', data: { type: 'entity', entity_id: linked_entity_id } }

export const contextEntryToItem = ({ item, target }: WorkItemContextEntry): ContextItem =>
  item.type === 'entity' ? { type: 'entity', data: { item: item.data } } : { type: 'inaccessible', data: target }

export const contextItemKind = (item: ContextItem): ContextItemKind =>
  item.type === 'inaccessible' ? 'inaccessible' : item.data.item.type

export const contextItemEntityId = (item: ContextItem): Id =>
  item.type === 'inaccessible' ? item.data.entity_id : item.data.item.data.id

export const toEntityReference = (item: ContextItem): EntityReference =>
  item.type === 'inaccessible' ? item.data : { type: 'entity', entity_id: item.data.item.data.id }
