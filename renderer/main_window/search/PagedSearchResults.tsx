/*
 * Chooses what a search page for one kind of record shows, from the state of its paged query, and
 * leaves the drawing of the hits to the caller's children function. The filter props are not read
 * here: they pass through to the empty state and to the footer below the hits, where the user can
 * clear them.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { InfiniteData, UseInfiniteQueryResult } from '@tanstack/react-query'
import type { Id, SearchHit } from '~/api/index.ts'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { usePagedList } from '../core/page/usePagedList.ts'
import { SearchEmptyState, SearchLoadMore, SearchResultsLayout } from './SearchResults.tsx'

export interface PagedSearchResultsProps<Item extends { id: Id }> {
  /** The paged read of one kind's search. */
  query: UseInfiniteQueryResult<InfiniteData<{ items: SearchHit<Item>[] }, unknown>>
  activeFilterCount?: number
  onClearFilters?: () => void
  /**
   * Called only with at least one hit.
   */
  children: (hits: SearchHit<Item>[]) => ReactNode
}

/** The page with the results of one kind: searching, failed, nothing found, or the hits with a way to load more. */
export function PagedSearchResults<Item extends { id: Id }>(props: PagedSearchResultsProps<Item>) {
  const { query, children, ...filters } = props
  const { t } = useLingui()
  const errorTitle = t`Couldn't load results`
  // The list is read as hits with nothing but an id, which is all that Item promises. The items
  // are the same objects, so they are cast back to Item before the children get them.
  const { items: hits, error, hasMore, loadingMore, loadMore } = usePagedList<SearchHit<{ id: Id }>>(errorTitle, query)
  // Without hits there is either an error or a search still running. An error that comes once hits
  // are there doesn't replace them.
  if (!hits) {
    return error ? <PageErrorState title={errorTitle} error={error} /> : <PageLoadingState label={t`Searching`} />
  }
  if (hits.length === 0) return <SearchEmptyState {...filters} />
  return (
    <SearchResultsLayout>
      {children(hits as SearchHit<Item>[])}
      <SearchLoadMore {...filters} hasNextPage={hasMore} isFetchingNextPage={loadingMore} onLoadMore={loadMore} />
    </SearchResultsLayout>
  )
}
