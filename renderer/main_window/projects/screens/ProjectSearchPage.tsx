/*
 * Searches the workspace's projects by the text, team and member held in the search filter state,
 * and hands the paged query to the shared results frame.
 */
import { useWorkspace } from '../../core/session/session.ts'
import { PagedSearchResults } from '../../search/PagedSearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { useProjectSearchQuery } from '../projectQueries.ts'
import { ProjectSearchHits } from '../ProjectSearchHits.tsx'

/** The projects among the results of a search. */
export function ProjectSearchPage() {
  const { query: q, teamId, memberId, clearProjectFilters } = useSearchFilterState()
  const projects = useProjectSearchQuery(useWorkspace().id, {
    q,
    team_id: teamId ?? undefined,
    user_id: memberId ?? undefined,
  })
  // The text isn't counted as a filter: with a team chosen and no member, the count is 1.
  return (
    <PagedSearchResults
      query={projects}
      activeFilterCount={[teamId, memberId].filter(Boolean).length}
      onClearFilters={clearProjectFilters}
    >
      {(hits) => <ProjectSearchHits hits={hits} />}
    </PagedSearchResults>
  )
}

export { ProjectSearchPage as component }
