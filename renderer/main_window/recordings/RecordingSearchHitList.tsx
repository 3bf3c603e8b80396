import type { Recording, SearchHit } from '~/api/index.ts'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { SearchResultList } from '../search/SearchResults.tsx'
import { RecordingListItem } from './RecordingListItem.tsx'

export const RecordingSearchHitList = ({ hits }: { hits: SearchHit<Recording>[] }) => (
  <SearchResultList gap="sm">
    {hits.map(({ item, highlights }) => (
      <RecordingListItem key={item.id} recording={item} footer={<SearchHighlightSnippet highlights={highlights} />} />
    ))}
  </SearchResultList>
)
