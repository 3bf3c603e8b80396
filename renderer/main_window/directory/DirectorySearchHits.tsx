import type { Company, Contact, SearchHit } from '~/api/index.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { CompanyRow, ContactRow } from './DirectoryRows.tsx'

/** Found companies, each with the words that were found. */
export const CompanySearchResults = ({ hits }: { hits: readonly SearchHit<Company>[] }) => (
  <ItemGroup gap="half">
    {hits.map(({ item, highlights }) => (
      <CompanyRow
        key={item.id}
        role="listitem"
        company={item}
        footer={<SearchHighlightSnippet highlights={highlights} />}
      />
    ))}
  </ItemGroup>
)

/** The same for contacts. */
export const ContactSearchResults = ({ hits }: { hits: readonly SearchHit<Contact>[] }) => (
  <ItemGroup gap="half">
    {hits.map(({ item, highlights }) => (
      <ContactRow
        key={item.id}
        role="listitem"
        contact={item}
        footer={<SearchHighlightSnippet highlights={highlights} />}
      />
    ))}
  </ItemGroup>
)
