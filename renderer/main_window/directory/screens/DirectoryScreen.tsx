/*
 * Lays out a page that lists records: a title, a button for a new one, menus to filter and sort,
 * and the paged list. It keeps no state: filters, sort and items come from the caller, and changes
 * go back through its callbacks. The number of active filters decides what an empty list offers
 * and whether a button to clear them follows the items.
 */
import type { ReactNode } from 'react'
import * as stylex from '@stylexjs/stylex'
import { AppLayoutToolbar, AppLayoutToolbarTrailing } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { FilterMenu } from '~/ui/filter-menu/FilterMenu.tsx'
import { SortMenu } from '~/ui/sort-menu/SortMenu.tsx'
import { EmptyState, type EmptyStateProps } from '~/ui/state/EmptyState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { AppPage } from '../../core/page/AppPage.tsx'
import { PagedListView, type PagedListViewProps } from '../../core/page/PagedListView.tsx'
import { DIRECTORY_SORT_KEYS, DIRECTORY_SORT_LABELS } from '../directoryLabels.ts'
import type { DirectorySort, SetDirectorySort } from './useDirectoryListState.ts'

interface FilterState {
  activeFilterCount: number
  clearFilters: () => void
}

export interface DirectoryScreenProps<Item>
  extends
    FilterState,
    Pick<PagedListViewProps<Item>, 'list' | 'loadingLabel' | 'errorTitle'>,
    Pick<EmptyStateProps, 'media' | 'description'> {
  title: string
  /** Opens the dialog for a new one. */
  newButton: ReactNode
  /** `FilterMenuField`s. */
  filters: ReactNode
  sort: DirectorySort
  setSort: SetDirectorySort
  /**
   * Shown for an empty list with or without filters, so it has to be true of both.
   */
  emptyTitle: string
  /** The table. */
  children: (items: Item[]) => ReactNode
}

/** The page of all contacts, and that of all companies. */
export function DirectoryScreen<Item extends { id: unknown }>(props: DirectoryScreenProps<Item>) {
  const { title, newButton, filters, sort, setSort, activeFilterCount, clearFilters, children } = props
  // Tells two kinds of empty list apart. With a filter on, there may be records that don't match,
  // so the empty state offers to clear it; with none, it offers the button for a new record.
  const isFiltered = activeFilterCount > 0
  const toolbar = (
    <AppLayoutToolbar>
      <AppLayoutToolbarTrailing>
        <FilterMenu activeCount={activeFilterCount} onClearAll={clearFilters}>
          {filters}
        </FilterMenu>
        <SortMenu
          options={DIRECTORY_SORT_KEYS}
          labelMsgs={DIRECTORY_SORT_LABELS}
          value={sort}
          onValueChange={setSort}
        />
      </AppLayoutToolbarTrailing>
    </AppLayoutToolbar>
  )
  // Shared by two footers that don't show together. With two filters and no items, the compact one
  // stands in the empty state; with two filters and five items, the other follows the list.
  // `Boolean` also covers items that haven't loaded, and keeps a length of 0 from being a child
  // that React would print.
  const clearFooter = { count: activeFilterCount, onClear: clearFilters }
  return (
    <AppPage title={title} actions={newButton} toolbar={toolbar}>
      <PagedListView
        list={props.list}
        loadingLabel={props.loadingLabel}
        errorTitle={props.errorTitle}
        empty={
          <EmptyState
            media={props.media}
            title={props.emptyTitle}
            description={props.description}
            action={isFiltered ? <ClearFiltersFooter compact {...clearFooter} /> : newButton}
          />
        }
      >
        {children}
      </PagedListView>
      {isFiltered && Boolean(props.list.items?.length) && (
        <div {...stylex.props(styles.footer)}>
          <ClearFiltersFooter {...clearFooter} />
        </div>
      )}
    </AppPage>
  )
}

const styles = stylex.create({ footer: { paddingBottom: spacing.xl } })
