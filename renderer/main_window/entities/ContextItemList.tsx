/*
 * Turns context items into the entries of a `LinkList`, each with a key, a row and, if asked for,
 * a link and a remove action. The list changes nothing itself: removal is passed to the caller
 * with the whole item.
 */
import { useLingui } from '@lingui/react/macro'
import type { ContextItem } from '~/api/index.ts'
import { entityItemPath } from '../core/links.ts'
import { contextItemTitle, UNAVAILABLE_ITEM_LABEL } from '../core/vocabulary/labels.ts'
import { contextItemEntityId } from './contextItems.ts'
import { ContextItemRow } from './ContextItemRow.tsx'
import { LinkList } from './LinkList.tsx'

/** An item's page; there is none for an item that the user may not see. */
export const contextItemHref = (item: ContextItem): string | undefined =>
  item.type === 'entity' ? entityItemPath(item.data.item) : undefined

export interface ContextItemListProps {
  items: readonly ContextItem[]
  onRemove?: (item: ContextItem) => void
  /** Makes each item a link to its page. */
  linked?: boolean
  disabled?: boolean
}

export function ContextItemList({ items, onRemove, linked = false, disabled }: ContextItemListProps) {
  const { t } = useLingui()
  const entries = items.map((item) => {
    // Needed only for the label of the remove action, as the row works out its own title.
    const title = contextItemTitle(item, t) ?? t(UNAVAILABLE_ITEM_LABEL)
    // An item that the user may not see can still be removed, but has no link even when `linked`
    // is set.
    return {
      key: contextItemEntityId(item),
      row: <ContextItemRow item={item} />,
      href: linked ? contextItemHref(item) : undefined,
      remove: onRemove && { label: t`Remove ${title}`, onClick: () => onRemove(item) },
    }
  })
  return <LinkList entries={entries} disabled={disabled} />
}
