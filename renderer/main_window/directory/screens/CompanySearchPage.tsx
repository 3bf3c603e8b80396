/*
 * Runs the company search with the text and filters of the shared filter state, and passes the
 * query to the paged results view, which hands back the hits to draw.
 */
import { useWorkspace } from '../../core/session/session.ts'
import { PagedSearchResults } from '../../search/PagedSearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { useCompanySearch } from '../companyHooks.ts'
import { CompanySearchResults } from '../DirectorySearchHits.tsx'

/** The companies among the results of a search. */
function CompanySearchPage() {
  const { query: q, industry, employeeRange, clearCompanyFilters } = useSearchFilterState()
  // An unset filter is left out rather than sent empty: with just an industry chosen, the
  // parameters are `q` and `industry`, with no `employee_range` key.
  const search = useCompanySearch(useWorkspace().id, {
    q,
    ...(industry && { industry }),
    ...(employeeRange && { employee_range: employeeRange }),
  })
  return (
    <PagedSearchResults
      query={search}
      activeFilterCount={[industry, employeeRange].filter(Boolean).length}
      onClearFilters={clearCompanyFilters}
    >
      {(hits) => <CompanySearchResults hits={hits} />}
    </PagedSearchResults>
  )
}

export { CompanySearchPage as component }
