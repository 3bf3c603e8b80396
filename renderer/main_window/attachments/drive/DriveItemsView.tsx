/*
 * Chooses what the scrolling part of the picker shows: loading, a failure, or the items with
 * whatever paging remains. Items are sorted here and handed on as cards, a table or a grid, while
 * the navigation supplies the selection and the callbacks. The props for reconnecting are passed
 * untouched to both places where a load can fail, the first page and a later one.
 */
import { useMemo } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import type { DriveItem } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { DriveContainerCard } from './DriveContainerCard.tsx'
import { DriveGrid } from './DriveGrid.tsx'
import { sortDriveItems, type DriveContent, type DrivePagination } from './driveItems.ts'
import { DriveLoadFailure, type DriveReconnect } from './DriveLoadFailure.tsx'
import { DriveTable } from './DriveTable.tsx'
import { isAtTopLevel, type DriveNavigation } from './useDriveNavigation.ts'

export type DriveView = 'list' | 'grid'

export interface DriveItemsViewProps extends DriveReconnect {
  navigation: DriveNavigation
  content: DriveContent
  view: DriveView
}

/** The part of the picker that scrolls. */
export function DriveItemsView({ navigation, content, view, ...reconnect }: DriveItemsViewProps) {
  const { t } = useLingui()
  switch (content.status) {
    case 'pending':
      return <LoadingState label={t`Loading files`} fill />
    case 'error':
      return <DriveLoadFailure failure={content} {...reconnect} />
    case 'success': {
      // An empty result with more pages to come shows just the paging, because saying that there
      // are no files would be premature. With no items and no paging, the empty state appears.
      const { items, pagination } = content
      return (
        <>
          {items.length > 0 && <Items items={items} navigation={navigation} view={view} />}
          {items.length === 0 && !pagination && <NoItems navigation={navigation} />}
          {pagination && <Pagination pagination={pagination} {...reconnect} />}
        </>
      )
    }
  }
}

interface ItemsProps {
  items: readonly DriveItem[]
  navigation: DriveNavigation
  view: DriveView
}

function Items({ items, navigation, view }: ItemsProps) {
  const { i18n } = useLingui()
  const { sort, changeSort, selectedFileId, selectFile, openContainer } = navigation
  // Sorts all items loaded so far, so a new page is merged into the order instead of being added
  // at the end. Memoizing keeps the same array between renders, which the memo of DriveGrid
  // depends on.
  const sorted = useMemo(() => sortDriveItems(items, sort, i18n.locale), [items, sort, i18n.locale])
  // This object is new on each render, but it is spread below, so the grid compares its fields and
  // not the object.
  const list = { items: sorted, selectedFileId, selectFile, openContainer }
  // The top level ignores the chosen view and draws cards for containers; a file among the items
  // would be left out.
  if (isAtTopLevel(navigation)) {
    return (
      <ItemGroup gap="md">
        {sorted.map(
          (item) => item.kind !== 'file' && <DriveContainerCard key={item.id} item={item} onOpen={openContainer} />,
        )}
      </ItemGroup>
    )
  }
  return view === 'list' ? <DriveTable {...list} sort={sort} changeSort={changeSort} /> : <DriveGrid {...list} />
}

function NoItems({ navigation }: { navigation: DriveNavigation }) {
  const { t } = useLingui()
  const { filter, query, changeFilter, clearSearch } = navigation
  // The filter is dealt with before the search. If both are set, clearing the filter comes first,
  // and if the list is still empty, the offer to clear the search follows.
  if (filter !== 'all') {
    return (
      <EmptyState
        fill
        title={t`No matching files`}
        description={t`Choose another file type or clear the filter.`}
        action={
          <Button variant="outline" size="sm" onClick={() => changeFilter('all')}>
            <Trans>Clear filter</Trans>
          </Button>
        }
      />
    )
  }
  if (query.q !== undefined) {
    return (
      <EmptyState
        fill
        title={t`No matching files`}
        description={t`Try a different file name or clear your search.`}
        action={
          <Button variant="outline" size="sm" onClick={clearSearch}>
            <Trans>Clear search</Trans>
          </Button>
        }
      />
    )
  }
  return <EmptyState fill title={t`No files here`} description={t`Choose another folder to find a file.`} />
}

function Pagination({ pagination, ...reconnect }: DriveReconnect & { pagination: DrivePagination }) {
  // A failed further page shows a compact failure below the items that are already there, which
  // stay usable.
  if (pagination.status === 'error') return <DriveLoadFailure failure={pagination} compact {...reconnect} />
  // While a page is loading there is nothing to call, so a request for more in that time does
  // nothing. The hasMore below can be fixed, since this is drawn just when there is paging.
  const onLoadMore = pagination.status === 'ready' ? pagination.loadMore : () => {}
  return <LoadMore hasMore loading={pagination.status === 'pending'} onLoadMore={onLoadMore} />
}
