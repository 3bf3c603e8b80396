/*
 * Puts the linked items, grouped by kind, and the search for further ones into a `LinksPanel`. The
 * caller owns the items: adding and removing are only reported, and a change shows once new
 * `items` come in. An item in `items` is then no longer offered by the search.
 */
import { useLingui } from '@lingui/react/macro'
import type { ContextItem, Id } from '~/api/index.ts'
import { ENTITY_KIND_LABELS, type LinkableEntityKind } from '../core/vocabulary/labels.ts'
import { ContextItemList } from './ContextItemList.tsx'
import { groupContextItems } from './contextItemGroups.ts'
import { contextItemEntityId } from './contextItems.ts'
import { ContextItemSearchList } from './ContextItemSearchList.tsx'
import { LinksPanel } from './LinksPanel.tsx'

export interface ContextItemsPanelProps {
  workspaceId: Id
  items: readonly ContextItem[]
  title: string
  pickerTitle: string
  /** Never offered, beside the items themselves. */
  excludedIds?: readonly Id[]
  /** Without it nothing can be added. */
  onAdd?: (item: ContextItem) => void
  onRemove?: (item: ContextItem) => void
  linked?: boolean
  disabled?: boolean
  onLoadMore?: () => void
  isLoadingMore?: boolean
  kinds?: readonly LinkableEntityKind[]
}

/** The recordings, contacts, companies and files that something is linked to. */
export function ContextItemsPanel(props: ContextItemsPanelProps) {
  // What isn't taken out here, such as `pickerTitle` and `onLoadMore`, goes on to `LinksPanel`
  // unchanged, and so would a newly added prop.
  const { workspaceId, items, title, excludedIds = [], onAdd, onRemove, linked, disabled, kinds, ...panel } = props
  const { t, i18n } = useLingui()
  // With a single kind its label replaces `title`, and the group's own label is dropped so that it
  // isn't shown twice.
  const [onlyKind] = kinds?.length === 1 ? kinds : []
  return (
    <LinksPanel
      {...panel}
      title={onlyKind ? i18n._(ENTITY_KIND_LABELS[onlyKind]) : title}
      addLabel={t`Add`}
      groups={groupContextItems(items).map((group) => ({
        key: group.kind,
        label: onlyKind ? undefined : i18n._(ENTITY_KIND_LABELS[group.kind]),
        list: <ContextItemList items={group.items} {...{ onRemove, linked, disabled }} />,
      }))}
      renderPicker={
        onAdd &&
        ((onPicked) => (
          <ContextItemSearchList
            workspaceId={workspaceId}
            kinds={kinds}
            excludedIds={[...excludedIds, ...items.map(contextItemEntityId)]}
            onSelect={(item) => {
              // The caller gets the item first; only then does the panel learn that a choice was
              // made.
              onAdd(item)
              onPicked()
            }}
            fixedHeight
          />
        ))
      }
    />
  )
}
