/*
 * Lists search hits as recording cards in the order given, each with its highlights as the footer.
 * Rows are keyed by recording id, so a recording should appear only once.
 */
import type { Recording, SearchHit } from '~/api/index.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { RecordingListItem } from './RecordingListItem.tsx'

export const RecordingSearchHitList = ({ hits }: { hits: SearchHit<Recording>[] }) => (
  <ItemGroup>
    {hits.map(({ item, highlights }) => (
      <RecordingListItem key={item.id} recording={item} footer={<SearchHighlightSnippet highlights={highlights} />} />
    ))}
  </ItemGroup>
)
