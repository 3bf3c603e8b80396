import type { Company, Contact, SearchHit } from '~/api/index.ts'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { SearchResultList } from '../search/SearchResults.tsx'
import { CompanyRow, ContactRow } from './DirectoryRows.tsx'

/** Found companies, each with the words that were found. */
export const CompanySearchResults = ({ hits }: { hits: readonly SearchHit<Company>[] }) => (
  <SearchResultList>
    {hits.map(({ item, highlights }) => (
      <CompanyRow
        key={item.id}
        role="listitem"
        company={item}
        footer={<SearchHighlightSnippet highlights={highlights} />}
      />
    ))}
  </SearchResultList>
)

/** The same for contacts. */
export const ContactSearchResults = ({ hits }: { hits: readonly SearchHit<Contact>[] }) => (
  <SearchResultList>
    {hits.map(({ item, highlights }) => (
      <ContactRow
        key={item.id}
        role="listitem"
        contact={item}
        footer={<SearchHighlightSnippet highlights={highlights} />}
      />
    ))}
  </SearchResultList>
)
