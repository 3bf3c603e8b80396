/*
 * Searches the files of the current workspace for the query held in the search filter state, and
 * hands the paged result to `PagedSearchResults`, which renders its hits through `FileSearchHits`.
 */
import { useWorkspace } from '../../core/session/session.ts'
import { useSearchFiles } from '../../documents/docQueries.ts'
import { PagedSearchResults } from '../../search/PagedSearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { FileSearchHits } from '../FileSearchHits.tsx'

export function FileSearchPage() {
  const { query } = useSearchFilterState()
  const files = useSearchFiles(useWorkspace().id, { q: query })
  return <PagedSearchResults query={files}>{(hits) => <FileSearchHits hits={hits} />}</PagedSearchResults>
}

export { FileSearchPage as component }
