import type { ContextItem } from '~/api/index.ts'
import { LINKABLE_ENTITY_KINDS, type ContextItemKind } from '../core/vocabulary/labels.ts'
import { contextItemKind } from './contextItems.ts'

const GROUPS: readonly ContextItemKind[] = [...LINKABLE_ENTITY_KINDS, 'inaccessible']

/**
 * The items by kind, without empty groups. Not by `CONTEXT_ITEM_KINDS`, which has no files: a file that was just added
 * would be counted, but neither seen nor removed.
 */
export const groupContextItems = (items: readonly ContextItem[]): { kind: ContextItemKind; items: ContextItem[] }[] =>
  GROUPS.map((kind) => ({ kind, items: items.filter((item) => contextItemKind(item) === kind) })).filter(
    (group) => group.items.length > 0,
  )
