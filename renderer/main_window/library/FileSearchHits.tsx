/*
 * Lists the docs found by a search, each as a card with its highlighted snippet as the footer.
 * FileMenu is the outer part: it hands its dropdown to renderRow, which places it among the card's
 * actions, and the whole card opens the context menu.
 */
import type { FileRecord, SearchHit } from '~/api/index.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { AppLink } from '../core/navigation/AppLink.tsx'
import { SearchHighlightSnippet } from '../search/SearchHighlightSnippet.tsx'
import { FileListItem } from './FileListItem.tsx'
import { FileMenu } from './FileMenu.tsx'

export const FileSearchHits = ({ hits }: { hits: readonly SearchHit<FileRecord>[] }) => (
  <ItemGroup>
    {hits.map(({ item, highlights }) => (
      <FileMenu
        key={item.id}
        file={item}
        renderRow={(menu) => (
          <FileListItem
            file={item}
            renderLink={(href) => <AppLink href={href} />}
            actions={menu}
            footer={<SearchHighlightSnippet highlights={highlights} />}
          />
        )}
      />
    ))}
  </ItemGroup>
)
