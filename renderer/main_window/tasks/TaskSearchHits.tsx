import type { SearchHit, Task } from '~/api/index.ts'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { SearchResultList } from '../search/SearchResults.tsx'
import { TaskRow } from './TaskRow.tsx'

/** Found tasks, which can be changed right there, each with the words that were found. */
export const TaskSearchHits = ({ hits }: { hits: readonly SearchHit<Task>[] }) => (
  <SearchResultList>
    {hits.map(({ item, highlights }) => (
      <TaskRow
        key={item.id}
        role="listitem"
        flush
        task={item}
        footer={<SearchHighlightSnippet highlights={highlights} />}
      />
    ))}
  </SearchResultList>
)
