/*
 * Shared parts of the search result pages: the column they sit in, the end of a list, and the
 * state for no results. The last two offer to clear the filters, since filters may be the reason
 * why little or nothing was found.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { MagnifyingGlassIcon } from '@phosphor-icons/react/MagnifyingGlass'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'

/** The column of a page of results. */
export const SearchResultsLayout = ({ children }: { children: ReactNode }) => (
  <Column gap="xl" paddingInline="xl" paddingBlock="lg">
    {children}
  </Column>
)

/**
 * Both are optional, and the offer to clear needs both: a count above 0 and a handler. A page
 * without filters can leave them out.
 */
interface FilterProps {
  activeFilterCount?: number
  onClearFilters?: () => void
}

export interface SearchLoadMoreProps extends FilterProps {
  hasNextPage: boolean
  isFetchingNextPage: boolean
  onLoadMore: () => void
}

/**
 * The filter footer doesn't depend on hasNextPage, so it stays below the hits after the last page.
 * Comparing the count with 0 matters: a bare 0 before && would be rendered as text.
 */
export const SearchLoadMore = ({
  hasNextPage,
  isFetchingNextPage,
  onLoadMore,
  activeFilterCount = 0,
  onClearFilters,
}: SearchLoadMoreProps) => (
  <>
    <LoadMore hasMore={hasNextPage} loading={isFetchingNextPage} onLoadMore={onLoadMore} />
    {activeFilterCount > 0 && onClearFilters && (
      <ClearFiltersFooter count={activeFilterCount} onClear={onClearFilters} />
    )}
  </>
)

/**
 * With no filter set, the action comes out as false or undefined and no button is drawn. The
 * footer is the compact one here, unlike below a list.
 */
export function SearchEmptyState({ activeFilterCount = 0, onClearFilters }: FilterProps) {
  const { t } = useLingui()
  return (
    <EmptyState
      title={t`No results`}
      description={t`Try a different search or filter.`}
      media={{ Icon: MagnifyingGlassIcon }}
      action={
        activeFilterCount > 0 &&
        onClearFilters && <ClearFiltersFooter compact count={activeFilterCount} onClear={onClearFilters} />
      }
    />
  )
}
