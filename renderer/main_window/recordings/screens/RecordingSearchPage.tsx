import { useLingui } from '@lingui/react/macro'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { SearchEmptyState, SearchLoadMore, SearchResultsLayout } from '../../search/SearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { countRecordingFilters, recordingFilterQuery } from '../recordingFilterQuery.ts'
import { useRecordingSearchQuery } from '../recordingQueries.ts'
import { RecordingSearchHitList } from '../RecordingSearchHitList.tsx'

/** The recordings among the results of the workspace's search. */
function RecordingSearchPage() {
  const { t } = useLingui()
  const filters = useSearchFilterState()
  const query = { q: filters.query, ...recordingFilterQuery(filters) }
  const search = useRecordingSearchQuery(useWorkspace().id, query)
  const { items: hits, error, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load results`, search)
  if (!hits) {
    return error ? (
      <PageErrorState title={t`Couldn't load results`} error={error} />
    ) : (
      <PageLoadingState label={t`Searching`} />
    )
  }
  const footer = { activeFilterCount: countRecordingFilters(filters), onClearFilters: filters.clearRecordingFilters }
  if (hits.length === 0) return <SearchEmptyState {...footer} />
  return (
    <SearchResultsLayout>
      <RecordingSearchHitList hits={hits} />
      <SearchLoadMore {...footer} hasNextPage={hasMore} isFetchingNextPage={loadingMore} onLoadMore={loadMore} />
    </SearchResultsLayout>
  )
}

export { RecordingSearchPage as component }
