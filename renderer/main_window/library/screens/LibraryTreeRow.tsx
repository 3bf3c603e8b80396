/*
 * Draws one item of the library tree as a row and, once it is unfolded, the level below it.
 * `LibraryTreeRow` and `LibraryTreeChildren` call each other, with the depth growing by one per
 * level, until a row is closed or has no children. The children component is mounted only under an
 * open row, so a level is first read when its parent unfolds. Open state isn't kept here: it comes
 * from the `tree` object, which is passed down unchanged through all levels.
 */
import { useId, type ReactElement, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import * as stylex from '@stylexjs/stylex'
import type { Id, LibraryItem } from '~/api/index.ts'
import { Button } from '~/ui/button/Button.tsx'
import { formatShortDateTime } from '~/ui/format/date.ts'
import { Item } from '~/ui/item/Item.tsx'
import { ItemContent } from '~/ui/item/ItemContent.tsx'
import { ItemMedia } from '~/ui/item/ItemMedia.tsx'
import { ItemTitle } from '~/ui/item/ItemTitle.tsx'
import { typographyStyles } from '~/ui/scales.ts'
import { colors, sizes, spacing } from '~/ui/tokens.stylex'
import { treeItemPath } from '../../core/links.ts'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { fileTitleOrUntitled } from '../../core/vocabulary/labels.ts'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { EntityTitle } from '../../entities/EntityTitle.tsx'
import { useEntityTreeChildren } from '../../entities/entityTree.ts'
import { foldByKey } from '../foldByKey.ts'

/**
 * What all rows of one tree share. `toggle` flips the state of an id, so callers must not use it
 * to force an item open or closed.
 */
export interface LibraryTree {
  workspaceId: Id
  renderLink: (href: string) => ReactElement
  isExpanded: (id: Id) => boolean
  toggle: (id: Id) => void
}

interface LibraryTreeRowProps {
  item: LibraryItem
  /**
   * 0 for the top level of a section. It sets the indentation and nothing else.
   */
  depth: number
  tree: LibraryTree
}

export function LibraryTreeRow({ item, depth, tree }: LibraryTreeRowProps) {
  const { t, i18n } = useLingui()
  const childrenId = useId()
  const { id, has_children, updated_at } = item
  // The check on `has_children` comes first, so an id that is still in the open set after its
  // children are gone mounts no level.
  const expanded = has_children && tree.isExpanded(id)
  const name = fileTitleOrUntitled(item, t)

  // The `li` has no role of its own, which lets the tree see the `treeitem` inside it. A leaf gets
  // no `aria-expanded` at all, since `false` would announce it as something that can be unfolded.
  // `aria-controls` is set only while the list with that id exists. Preventing the default of the
  // mouse press on the caret leaves the focus where it was.
  return (
    <li role="none" {...stylex.props(styles.row)}>
      {/* For the mouse: a tree holds only its items, which unfold by the arrow keys. */}
      <span aria-hidden {...stylex.props(styles.toggle, styles.indent(depth))}>
        {has_children && (
          <Button
            variant="ghost"
            size="xs"
            Icon={expanded ? CaretDownIcon : CaretRightIcon}
            aria-label={expanded ? t`Collapse ${name}` : t`Expand ${name}`}
            aria-expanded={expanded}
            aria-controls={expanded ? childrenId : undefined}
            tabIndex={-1}
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => tree.toggle(id)}
          />
        )}
      </span>
      <Item
        size="lg"
        role="treeitem"
        aria-expanded={has_children ? expanded : undefined}
        onKeyDown={(event) => foldByKey(event, has_children ? expanded : undefined, () => tree.toggle(id))}
        render={tree.renderLink(treeItemPath(item) ?? '/')}
        style={styles.link}
      >
        <ItemMedia>
          <AccessoryGlyph accessory={item.accessory} variant={item.kind} />
        </ItemMedia>
        <ItemContent>
          <ItemTitle>
            <EntityTitle entity={item} />
          </ItemTitle>
        </ItemContent>
        <time dateTime={updated_at} {...stylex.props(typographyStyles.body3, styles.time)}>
          {formatShortDateTime(updated_at, i18n)}
        </time>
      </Item>
      {expanded && (
        <ul role="group" id={childrenId} {...stylex.props(styles.level)}>
          <LibraryTreeChildren parentId={id} depth={depth + 1} tree={tree} />
        </ul>
      )}
    </li>
  )
}

/**
 * Returns bare `li` elements without a list around them, because the row that unfolds already
 * supplies the `group` list.
 */
function LibraryTreeChildren({ parentId, depth, tree }: { parentId: Id; depth: number; tree: LibraryTree }) {
  const { t } = useLingui()
  // The query is kept by name because it has two uses: `usePagedList` turns it into items, and the
  // retry button refetches it directly.
  const query = useEntityTreeChildren(tree.workspaceId, { parent_id: parentId })
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList<LibraryItem>(t`Couldn't load items`, query)
  // Unlike the top level, a nested level reports loading and failure in a line of its own, so the
  // rest of the tree stays usable. Retry is a `treeitem` because it stands inside a `group` of the
  // tree.
  if (!items) {
    return (
      <LibraryTreeNote depth={depth}>
        {error ? (
          <Button role="treeitem" variant="ghost" size="sm" onClick={() => void query.refetch()}>
            {t`Retry loading items`}
          </Button>
        ) : (
          t`Loading items`
        )}
      </LibraryTreeNote>
    )
  }
  // Reached when the parent claims to have children but the read brings none.
  if (items.length === 0) return <LibraryTreeNote depth={depth}>{t`No nested items`}</LibraryTreeNote>
  return (
    <>
      {items.map((item) => (
        <LibraryTreeRow key={item.id} item={item} depth={depth} tree={tree} />
      ))}
      {hasMore && (
        <LibraryTreeNote depth={depth}>
          <Button role="treeitem" variant="ghost" size="sm" loading={loadingMore} onClick={loadMore}>
            {t`Load more`}
          </Button>
        </LibraryTreeNote>
      )}
    </>
  )
}

/** A line under a level, one step further in than its rows. */
const LibraryTreeNote = ({ depth, children }: { depth: number; children: ReactNode }) => (
  <li role="none" {...stylex.props(typographyStyles.body2, styles.note, styles.indent(depth + 1))}>
    {children}
  </li>
)

/**
 * A row wraps, and `level` takes the full width, so an unfolded level falls onto its own line
 * beneath the caret and link. The link starts from a zero basis with no minimum width, so a long
 * title shrinks instead of pushing the time out.
 */
const styles = stylex.create({
  row: { display: 'flex', flexWrap: 'wrap', alignItems: 'center' },
  // Depth 0 gives no indentation, depth 2 two control widths. The caret's box is `content-box`, so
  // this padding adds to its own width: at depth 2 the link begins after three widths. A note at
  // depth 2 asks for `indent(3)` and therefore begins at the same place.
  indent: (depth: number) => ({ paddingInlineStart: `calc(${depth} * ${sizes.controlSm})` }),
  toggle: {
    boxSizing: 'content-box',
    display: 'flex',
    justifyContent: 'center',
    flexShrink: 0,
    width: sizes.controlSm,
  },
  link: { flexGrow: 1, flexShrink: 1, flexBasis: 0, width: 'auto', minWidth: 0 },
  time: { flexShrink: 0, color: colors.textTertiary },
  level: { width: '100%', margin: 0, padding: 0, listStyleType: 'none' },
  note: {
    display: 'flex',
    alignItems: 'center',
    minHeight: sizes.controlMd,
    color: colors.textTertiary,
    gap: spacing.sm,
  },
})
