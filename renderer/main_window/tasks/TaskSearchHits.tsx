import type { SearchHit, Task } from '~/api/index.ts'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { TaskRowList } from './TaskRowList.tsx'

/** Found tasks, which can be changed right there, each with the words that were found. */
export const TaskSearchHits = ({ hits }: { hits: readonly SearchHit<Task>[] }) => (
  <TaskRowList
    gap="half"
    tasks={hits.map(({ item }) => item)}
    row={(_, index) => ({ flush: true, footer: <SearchHighlightSnippet highlights={hits[index]!.highlights} /> })}
  />
)
