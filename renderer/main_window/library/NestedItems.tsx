/*
 * Shows the children of the open item as links in a section that folds, with a button that adds a
 * doc among them. The children come page by page from `useEntityTreeChildren`, and `usePagedList`
 * turns them into rows and paging state. The section stays away altogether until there is at least
 * one child to show, so the button is there only for items that already have some.
 */
import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import type { FileRecord, Id, LibraryItem } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { Collapsible, CollapsiblePanel, CollapsibleTrigger } from '~/ui/collapsible/Collapsible.tsx'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { colors } from '~/ui/tokens.stylex'
import { treeItemPath } from '../core/links.ts'
import { usePagedList } from '../core/page/usePagedList.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { EntityTitle } from '../entities/EntityTitle.tsx'
import { useEntityTreeChildren } from '../entities/entityTree.ts'
import { useCreateDoc } from './useCreateDoc.ts'

export interface NestedItemsProps {
  parent: LibraryItem
  /**
   * Gets the path of a child and returns the link element that its row is rendered as.
   */
  renderLink: (href: string) => ReactElement
  /**
   * Called by way of `useCreateDoc`, which gets it as its second argument.
   */
  onDocCreated: (doc: FileRecord) => Promise<void>
}

/** What the library holds below the item that is open. */
export function NestedItems({ parent, renderLink, onDocCreated }: NestedItemsProps) {
  const { t } = useLingui()
  const { id, workspace, has_children, capabilities } = parent
  // Hooks have to run on every render, so the query is called even without children, with
  // undefined in place of a parent. The early returns can only come after it.
  const query = useEntityTreeChildren(workspace.id, has_children ? { parent_id: id } : undefined)
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList<LibraryItem>(t`Couldn't load items`, query)
  if (!has_children) return null
  // An error takes the place of the list only while there are no items. If a later page fails, the
  // rows already loaded stay.
  if (!items && error) {
    return <LoadErrorState title={t`Couldn't load items`} error={error} />
  }
  // Covers both the first load, where `items` is undefined, and an empty list.
  if (!items?.length) return null
  return (
    <Collapsible defaultOpen render={<section aria-label={t`Nested items`} />}>
      <div {...stylex.props(styles.header)}>
        <CollapsibleTrigger variant="inline" style={styles.trigger}>
          {t`Nested items`}
        </CollapsibleTrigger>
        {capabilities.can_update && (
          <NewNestedDocButton workspaceId={workspace.id} itemId={id} onDocCreated={onDocCreated} />
        )}
      </div>
      <CollapsiblePanel flush>
        <ItemGroup>
          {items.map((item) => (
            <div key={item.id} role="listitem">
              <Item role="link" render={renderLink(treeItemPath(item) ?? '/')}>
                <ItemMedia>
                  <AccessoryGlyph accessory={item.accessory} variant={item.kind} />
                </ItemMedia>
                <ItemContent>
                  <ItemTitle>
                    <EntityTitle entity={item} />
                  </ItemTitle>
                </ItemContent>
              </Item>
            </div>
          ))}
        </ItemGroup>
        <LoadMore hasMore={hasMore} loading={loadingMore} size="sm" onLoadMore={loadMore} />
      </CollapsiblePanel>
    </Collapsible>
  )
}

interface NewNestedDocButtonProps {
  workspaceId: Id
  itemId: Id
  onDocCreated: (doc: FileRecord) => Promise<void>
}

/**
 * Rendered only if the parent can be updated, since the new doc is placed below it.
 */
function NewNestedDocButton({ workspaceId, itemId, onDocCreated }: NewNestedDocButtonProps) {
  const { t } = useLingui()
  // `isPending` shows the button as loading until the creation is over.
  const { create, isPending } = useCreateDoc(workspaceId, onDocCreated)
  return (
    <IconButton
      label={t`New doc`}
      Icon={PlusIcon}
      loading={isPending}
      onClick={() => void create({ type: 'parent', parent_id: itemId })}
    />
  )
}

const styles = stylex.create({
  header: { display: 'flex', alignItems: 'center', justifyContent: 'space-between' },
  trigger: { color: colors.textSecondary },
})
