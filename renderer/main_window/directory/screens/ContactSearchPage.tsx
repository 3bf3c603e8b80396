/*
 * Searches contacts by the text of the shared filter state and draws the hits through the paged
 * results view.
 */
import { useWorkspace } from '../../core/session/session.ts'
import { PagedSearchResults } from '../../search/PagedSearchResults.tsx'
import { useSearchFilterState } from '../../search/useSearchFilterState.ts'
import { useContactSearch } from '../contactHooks.ts'
import { ContactSearchResults } from '../DirectorySearchHits.tsx'

/** The contacts among the results of a search. */
function ContactSearchPage() {
  const { query: q } = useSearchFilterState()
  // Only the text is sent: the company filters held in the same state don't narrow contacts.
  const search = useContactSearch(useWorkspace().id, { q })
  return <PagedSearchResults query={search}>{(hits) => <ContactSearchResults hits={hits} />}</PagedSearchResults>
}

export { ContactSearchPage as component }
