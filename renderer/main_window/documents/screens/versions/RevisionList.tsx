/*
 * Renders a document's versions as selectable rows, with a control for loading more below them.
 * Both the paged data and the selection belong to the parent: a click only reports the revision
 * number through `onSelect`, and the highlight moves once `selected` comes back changed.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { FileRevision } from '~/api/index.ts'
import { ItemGroup } from '~/ui/item/ItemGroup.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import type { usePagedList } from '../../../core/page/usePagedList.ts'
import { RevisionRow } from './RevisionRow.tsx'

export interface RevisionListProps {
  revisions: ReturnType<typeof usePagedList<FileRevision>>
  selected: number
  onSelect: (revision: FileRevision['revision']) => void
}

export function RevisionList({ revisions, selected, onSelect }: RevisionListProps) {
  const { t } = useLingui()
  // `items` is looked at first, so rows already loaded stay visible when there is an error too.
  // The error state needs missing items, and loading is what remains with neither. An empty array
  // counts as loaded and gives a list without rows.
  const { items, error, hasMore, loadingMore, loadMore } = revisions
  return (
    <>
      <Text as="h2" variant="label2" style={styles.heading}>{t`Version history`}</Text>
      {items ? (
        <ScrollArea style={styles.list}>
          <ItemGroup style={styles.items}>
            {items.map((revision) => (
              <RevisionRow
                key={revision.revision}
                revision={revision}
                selected={revision.revision === selected}
                onSelect={() => onSelect(revision.revision)}
              />
            ))}
          </ItemGroup>
          <LoadMore hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
        </ScrollArea>
      ) : error ? (
        <LoadErrorState title={t`Couldn't load version history`} error={error} />
      ) : (
        <LoadingState label={t`Loading version history`} />
      )}
    </>
  )
}

/**
 * The zero basis and `minHeight: 0` let the list become smaller than its rows in a flex column, so
 * it scrolls instead of stretching its parent.
 */
const styles = stylex.create({
  heading: { paddingInline: spacing.lg, paddingBlock: spacing.lg },
  list: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  items: { paddingInline: spacing.sm, paddingBlockEnd: spacing.lg },
})
