/*
 * Turns the search filter state into a recordings query and hands the running query to the shared
 * results view, which passes the hits back to be drawn as a list. The active filter count and the
 * way to clear the filters come from that same state.
 */
import { useWorkspace } from '../../core/session/session.ts'
import { PagedSearchResults } from '../../search/PagedSearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { countRecordingFilters, recordingFilterQuery } from '../recordingFilterQuery.ts'
import { useRecordingSearchQuery } from '../recordingQueries.ts'
import { RecordingSearchHitList } from '../RecordingSearchHitList.tsx'

/** The recordings among the results of the workspace's search. */
function RecordingSearchPage() {
  const filters = useSearchFilterState()
  // The same `filters` feed the query and the count, so the two describe one state.
  const query = { q: filters.query, ...recordingFilterQuery(filters) }
  return (
    <PagedSearchResults
      query={useRecordingSearchQuery(useWorkspace().id, query)}
      activeFilterCount={countRecordingFilters(filters)}
      onClearFilters={filters.clearRecordingFilters}
    >
      {(hits) => <RecordingSearchHitList hits={hits} />}
    </PagedSearchResults>
  )
}

export { RecordingSearchPage as component }
