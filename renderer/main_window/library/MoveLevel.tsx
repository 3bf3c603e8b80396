/*
 * Shows one level of the library as a list of buttons that lead further down. The first page, its
 * error and the paging come from one `query`, but the rows are the `destinations` that
 * `useMoveDestinations` has made of it. `PlaceRow` also serves the search results, where a press
 * chooses the place instead of opening it.
 */
import { useLingui } from '@lingui/react/macro'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import type { LibraryItem } from '~/api/index.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemActions } from '~/ui/item/ItemActions.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { usePagedList } from '../core/page/usePagedList.ts'
import { AccessoryGlyph } from '../entities/AccessoryGlyph.tsx'
import { EntityTitle } from '../entities/EntityTitle.tsx'
import type { useMoveDestinations } from './useMoveDestinations.ts'

interface PlaceRowProps {
  item: LibraryItem
  /**
   * Opens the place in `MoveLevel`, and moves the item below it in the search results.
   */
  onSelect: () => void
  /** Leads further down. */
  opens?: boolean
  disabled?: boolean
}

/**
 * The outer div is the list item. `Item` is given no role, so that the button it renders is still
 * announced as a button.
 */
export const PlaceRow = ({ item, onSelect, opens, disabled }: PlaceRowProps) => (
  <div role="listitem">
    <Item role={undefined} render={<button type="button" disabled={disabled} onClick={onSelect} />}>
      <ItemMedia>
        <AccessoryGlyph accessory={item.accessory} variant={item.kind} />
      </ItemMedia>
      <ItemContent>
        <ItemTitle>
          <EntityTitle entity={item} />
        </ItemTitle>
      </ItemContent>
      {opens && (
        <ItemActions>
          <CaretRightIcon aria-hidden />
        </ItemActions>
      )}
    </Item>
  </div>
)

interface MoveLevelProps {
  places: ReturnType<typeof useMoveDestinations>
  onOpen: (item: LibraryItem) => void
}

/** What can be opened where the user is. */
export function MoveLevel({ places, onOpen }: MoveLevelProps) {
  const { t } = useLingui()
  const { query, destination, destinations } = places
  const { error, hasMore, loadingMore, loadMore } = usePagedList<LibraryItem>(t`Couldn't load items`, query)
  // Undefined means that nothing has loaded yet or that loading failed; an empty array is a loaded
  // level without places.
  if (!destinations) {
    return error ? (
      <LoadErrorState title={t`Couldn't load items`} error={error} />
    ) : (
      <LoadingState label={t`Loading items`} />
    )
  }
  // With no places so far but `hasMore` set, only the control for loading more appears: "No items"
  // would be premature while a later page may still hold some.
  return (
    <>
      {destinations.length > 0 && (
        <ItemGroup>
          {destinations.map((item) => (
            <PlaceRow key={item.id} item={item} opens onSelect={() => onOpen(item)} />
          ))}
        </ItemGroup>
      )}
      {destinations.length === 0 && !hasMore && (
        <Text variant="body2" color="textTertiary" align="center">
          {destination ? t`No nested items` : t`No items`}
        </Text>
      )}
      <LoadMore hasMore={hasMore} loading={loadingMore} size="sm" onLoadMore={loadMore} />
    </>
  )
}
