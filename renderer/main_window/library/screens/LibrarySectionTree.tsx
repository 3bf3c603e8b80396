/*
 * Draws one section of the library as a page-wide tree. The component reads the section's top
 * level page by page and settles the loading, error and empty states before it draws any row. It
 * then hands each item to `LibraryTreeRow` together with one shared `tree` object. Rows at any
 * depth ask that object whether they are open and toggle themselves through it, so the open state
 * lives here while the deeper levels are read by the rows.
 */
import type { ReactElement, ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { FileTextIcon } from '@phosphor-icons/react/FileText'
import * as stylex from '@stylexjs/stylex'
import type { Id, LibraryItem } from '~/api/index.ts'
import { moveAmongItems } from '~/ui/focus/moveAmongItems.ts'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { useVisitState } from '../../core/navigation/useVisitState.ts'
import { usePagedList } from '../../core/page/usePagedList.ts'
import {
  LIBRARY_SECTION_EMPTY_TEXTS,
  LIBRARY_SECTION_LABELS,
  type LibrarySection,
} from '../../core/vocabulary/labels.ts'
import { useEntityTreeChildren } from '../../entities/entityTree.ts'
import { LibraryTreeRow, type LibraryTree } from './LibraryTreeRow.tsx'

interface LibrarySectionTreeProps {
  workspaceId: Id
  section: LibrarySection
  renderLink: (href: string) => ReactElement
  /** Offered while the section holds nothing. */
  emptyAction?: ReactNode
}

/** Everything that a section of the library holds, level by level. */
export function LibrarySectionTree({ workspaceId, section, renderLink, emptyAction }: LibrarySectionTreeProps) {
  const { t } = useLingui()
  // One flat set of ids serves all depths. Folding an item removes just its own id, so items open
  // below it are still in the set and show unfolded again when it is reopened.
  const [expanded, setExpanded] = useVisitState<ReadonlySet<Id>>('library', new Set())
  const errorTitle = t`Couldn't load items`
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList<LibraryItem>(
    errorTitle,
    useEntityTreeChildren(workspaceId, { section }),
  )
  // The error counts only while there are no items. A failure that leaves earlier items in place
  // keeps the tree on screen.
  if (!items) {
    return error ? <PageErrorState title={errorTitle} error={error} /> : <PageLoadingState label={t`Loading items`} />
  }
  if (items.length === 0) {
    return (
      <EmptyState
        media={{ Icon: FileTextIcon }}
        title={t`No items`}
        description={t(LIBRARY_SECTION_EMPTY_TEXTS[section])}
        action={emptyAction}
      />
    )
  }
  const tree: LibraryTree = {
    workspaceId,
    renderLink,
    isExpanded: (id) => expanded.has(id),
    // Builds a new set instead of changing the old one. With a and b open, toggling a gives {b},
    // and toggling it again gives {b, a}.
    toggle: (id) =>
      setExpanded((open) => new Set(open.has(id) ? [...open].filter((other) => other !== id) : [...open, id])),
  }
  return (
    <div {...stylex.props(styles.page)}>
      <ul
        role="tree"
        aria-label={t(LIBRARY_SECTION_LABELS[section])}
        onKeyDown={moveAmongItems}
        {...stylex.props(styles.tree)}
      >
        {items.map((item) => (
          <LibraryTreeRow key={item.id} item={item} depth={0} tree={tree} />
        ))}
      </ul>
      <LoadMore hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
    </div>
  )
}

const styles = stylex.create({
  page: { paddingBlock: spacing.md, paddingInline: spacing.md },
  tree: { margin: 0, padding: 0, listStyleType: 'none' },
})
