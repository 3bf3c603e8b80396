/*
 * Takes the text and filters from the shared search state, asks for matching tasks, and shows them
 * page by page. The checks run in a fixed order: pending, failed, empty, then the hits, so each
 * later step can rely on there being a list.
 */
import { useLingui } from '@lingui/react/macro'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { SearchEmptyState, SearchLoadMore, SearchResultsLayout } from '../../search/SearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { useTaskSearchQuery } from '../taskQueries.ts'
import { TaskSearchHits } from '../TaskSearchHits.tsx'

/** The tasks among the results of the workspace's search. */
function TaskSearchPage() {
  const { t } = useLingui()
  const { query, teamId, assigneeId, clearTaskFilters } = useSearchFilterState()
  const search = useTaskSearchQuery(useWorkspace().id, {
    q: query,
    ...(teamId && { team_id: teamId }),
    // The empty text asks for unassigned tasks.
    ...(assigneeId !== null && { assignee_id: assigneeId }),
  })
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load results`, search)
  if (search.isPending) return <PageLoadingState label={t`Searching`} />
  // No longer pending and still without items means that the first read failed.
  if (!items) return <PageErrorState title={t`Couldn't load results`} error={error} />

  // An empty assignee counts as a filter as well: team "eng" with unassigned gives 2, while null
  // adds nothing.
  const filters = {
    activeFilterCount: (teamId ? 1 : 0) + (assigneeId === null ? 0 : 1),
    onClearFilters: clearTaskFilters,
  }
  if (items.length === 0) return <SearchEmptyState {...filters} />
  return (
    <SearchResultsLayout>
      <TaskSearchHits hits={items} />
      <SearchLoadMore hasNextPage={hasMore} isFetchingNextPage={loadingMore} onLoadMore={loadMore} {...filters} />
    </SearchResultsLayout>
  )
}

export { TaskSearchPage as component }
