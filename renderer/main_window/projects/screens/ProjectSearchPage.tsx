import { useLingui } from '@lingui/react/macro'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { SearchEmptyState, SearchLoadMore, SearchResultsLayout } from '../../search/SearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { useProjectSearchQuery } from '../projectQueries.ts'
import { ProjectSearchHits } from '../ProjectSearchHits.tsx'

/** The projects among the results of a search. */
export function ProjectSearchPage() {
  const { t } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const { query: q, teamId, memberId, clearProjectFilters } = useSearchFilterState()
  const query = useProjectSearchQuery(workspaceId, {
    q,
    team_id: teamId ?? undefined,
    user_id: memberId ?? undefined,
  })
  const { items: hits, error, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load results`, query)
  const filters = {
    activeFilterCount: [teamId, memberId].filter(Boolean).length,
    onClearFilters: clearProjectFilters,
  }

  if (!hits) {
    return error ? (
      <PageErrorState title={t`Couldn't load results`} error={error} />
    ) : (
      <PageLoadingState label={t`Searching`} />
    )
  }
  if (hits.length === 0) return <SearchEmptyState {...filters} />
  return (
    <SearchResultsLayout>
      <ProjectSearchHits hits={hits} />
      <SearchLoadMore {...filters} hasNextPage={hasMore} isFetchingNextPage={loadingMore} onLoadMore={loadMore} />
    </SearchResultsLayout>
  )
}

export { ProjectSearchPage as component }
