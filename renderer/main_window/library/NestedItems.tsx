import type { ReactElement } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { FileRecord, LibraryItem } from '~/api/index.ts'
import { readPagedList } from '~/api/pagedList.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { treeItemPath } from '../core/links.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { EntityTitle } from '../entities/EntityTitle.tsx'
import { useEntityTreeChildren } from '../entities/entityTree.ts'

export interface NestedItemsProps {
  parent: LibraryItem
  renderLink: (href: string) => ReactElement
  onDocCreated: (doc: FileRecord) => void
}

/** What the library holds below the item that is open. */
export function NestedItems({ parent, renderLink }: NestedItemsProps) {
  const { t } = useLingui()
  const level = parent.has_children ? { parent_id: parent.id } : undefined
  const {
    items = [],
    hasMore,
    loadingMore,
    loadMore,
  } = readPagedList(useEntityTreeChildren(parent.workspace.id, level))
  if (items.length === 0) return null
  return (
    <section aria-label={t`Nested items`}>
      <Text variant="label2" color="textSecondary">{t`Nested items`}</Text>
      <ItemGroup>
        {items.map((item) => (
          <Item key={item.id} render={renderLink(treeItemPath(item) ?? '/')}>
            <ItemMedia>
              <AccessoryGlyph accessory={item.accessory} variant={item.kind} />
            </ItemMedia>
            <ItemContent>
              <ItemTitle>
                <EntityTitle entity={item} />
              </ItemTitle>
            </ItemContent>
          </Item>
        ))}
      </ItemGroup>
      <LoadMore hasMore={hasMore} loading={loadingMore} onLoadMore={() => void loadMore()} />
    </section>
  )
}
