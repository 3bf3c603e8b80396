/*
 * Loads one revision of a document and shows its title above its blocks, with that revision's
 * changes marked. The query result passes through the error and loading states first; after them
 * `doc` is certain to be there.
 */
import { useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { FileRecord } from '~/api/index.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { LoadErrorState } from '~/ui/state/ErrorState.tsx'
import { LoadingState } from '~/ui/state/LoadingState.tsx'
import { Text } from '~/ui/text/Text.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { fileTitleOrUntitled } from '../../../core/vocabulary/labels.ts'
import { EntityTitle } from '../../../entities/EntityTitle.tsx'
import { useDoc } from '../../docQueries.ts'
import { RevisionBlocksView } from './RevisionBlocksView.tsx'

/** A document as it was, with what that version changed marked. */
export function RevisionPreview({ file: { workspace_id, id }, revision }: { file: FileRecord; revision: number }) {
  const { t } = useLingui()
  const { data: doc, error } = useDoc(workspace_id, id, revision)
  // Memoized because `RevisionBlocksView` has the set among its effect's dependencies: a new one
  // at each render would fill the editor again. Until `doc` is there, the set is empty.
  const changed = useMemo(() => new Set(doc?.changed_block_ids), [doc])
  // An error counts only without data, so a version already on screen stays when a later fetch
  // fails.
  if (!doc && error) {
    return <LoadErrorState fill title={t`Couldn't load version`} error={error} />
  }
  if (!doc) return <LoadingState fill label={t`Loading version`} />
  return (
    <ScrollArea fillViewport style={styles.scroller}>
      <div {...stylex.props(styles.column)}>
        <Text as="h1" variant="heading2">
          <EntityTitle entity={doc.file} />
        </Text>
        <RevisionBlocksView
          blocks={doc.blocks}
          changedBlockIds={changed}
          aria-label={fileTitleOrUntitled(doc.file, t)}
        />
      </div>
    </ScrollArea>
  )
}

/**
 * With `border-box`, the 768 pixels of the column include its padding.
 */
const styles = stylex.create({
  scroller: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minHeight: 0 },
  column: {
    display: 'flex',
    flexDirection: 'column',
    gap: spacing.lg,
    boxSizing: 'border-box',
    width: '100%',
    maxWidth: 768,
    marginInline: 'auto',
    padding: spacing.xl4,
  },
})
