/*
 * Draws one level of the sidebar's tree: its first ten items, the active one if it isn't among
 * them, and a closing line. `LibrarySidebarLevel` reads the place that navigation changes and
 * passes on just what concerns this level, so the memoized `Level` can skip navigations that don't
 * touch it. `Level` reads the children and gives each row the outer component as a property, by
 * which rows draw deeper levels. `LevelEnd` closes the list with a loading, retry, empty or "View
 * all" line, or with nothing.
 */
import { memo, useMemo } from 'react'
import { useLingui } from '@lingui/react/macro'
import { ArrowClockwiseIcon } from '@phosphor-icons/react/ArrowClockwise'
import type { EntityTreePath, LibraryItem } from '~/api/index.ts'
import { DndListContainer } from '~/ui/dnd-list/DndListContainer.tsx'
import { useSteadyRows } from '~/ui/popover/useSteadyRows.ts'
import {
  SidebarMenu,
  SidebarMenuItem,
  SidebarMenuSub,
  SidebarMenuSubEmpty,
  SidebarMenuSubItem,
} from '~/ui/sidebar/SidebarMenu.tsx'
import { SidebarMenuButton, SidebarMenuSubButton } from '~/ui/sidebar/SidebarMenuButton.tsx'
import { libraryPath, treeItemPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import type { LibrarySection } from '../../core/vocabulary/labels.ts'
import { useEntityTreeChildren } from '../../entities/entityTree.ts'
import { useLibraryPlace, useLibrarySidebar, type LibraryPlace } from './LibrarySidebarContext.ts'
import { LibrarySidebarRow } from './LibrarySidebarRow.tsx'

/** How many items of a level the sidebar shows; the rest is a page away. */
const LIBRARY_SIDEBAR_LIMIT = 10

/** The item of a level that leads to the page in view. */
function activeItemOf(path: EntityTreePath | undefined, { section, parent }: LibrarySidebarLevelProps) {
  // Runs from the topmost ancestor down to the open item, and is empty when that item belongs to
  // another section. With ancestors A and B above an open C, the top level gets A, the level under
  // A gets B, the level under B gets C, and the level under C gets nothing.
  const chain = path?.section === section ? [...path.ancestors, path.item] : []
  return parent
    ? chain.find(({ location }) => location.type === 'parent' && location.parent_id === parent.id)
    : chain[0]
}

/** The first items, and the active one wherever it stands. */
function shownItems(items: LibraryItem[], active: LibraryItem | undefined): LibraryItem[] {
  // With twelve items and the twelfth active, eleven rows result: the first ten and then the
  // active one.
  const first = items.slice(0, LIBRARY_SIDEBAR_LIMIT)
  if (!active) return first
  // An active item that is already among the first is replaced in place, not added, which keeps
  // the ids unique and the order unchanged. The row then shows the copy from the open item's path.
  return first.some(({ id }) => id === active.id)
    ? first.map((item) => (item.id === active.id ? active : item))
    : [...first, active]
}

export interface LibrarySidebarLevelProps {
  section: LibrarySection
  /** Absent at the top of a section. */
  parent?: LibraryItem
}

/** One level of the tree. */
export function LibrarySidebarLevel(props: LibrarySidebarLevelProps) {
  const { activePath, loadingPath } = useLibraryPlace()
  // The levels above the open item come all at once.
  const isAbove = activePath?.ancestors.some(({ id }) => id === props.parent?.id)
  // Only a level whose parent is an ancestor of the open item waits for the shared read. The top
  // of a section has no parent, matches no ancestor, and so reads for itself.
  return <Level {...props} active={activeItemOf(activePath, props)} waiting={isAbove ? loadingPath : undefined} />
}

interface LevelProps extends LibrarySidebarLevelProps {
  /**
   * Both are compared by reference in `memo`, so they should keep their identity for as long as
   * nothing changed for this level.
   */
  active: LibraryItem | undefined
  waiting: LibraryPlace['loadingPath']
}

const Level = memo(function Level({ active, waiting, ...props }: LevelProps) {
  const { section, parent } = props
  const { workspaceId } = useLibrarySidebar()
  // While the read of the ancestors runs, this level's own query is held back, so that it doesn't
  // ask for the same children separately. Once `waiting` is gone, the query is enabled.
  const query = useEntityTreeChildren(workspaceId, parent ? { parent_id: parent.id } : { section }, {
    enabled: !waiting,
    // Only there others change what is listed without a notification.
    ...(section !== 'workspace' && { refetchInterval: false }),
  })
  // Further pages are never drawn here; "View all" leads to them.
  const page = query.data?.pages[0]
  // The memo keeps the same array while the page and the active item stay the same, so a mere
  // redraw doesn't look like a new list.
  const shown = useSteadyRows(useMemo(() => (page ? shownItems(page.items, active) : []), [page, active]))
  // A page that is already there wins over any status, so a failed refetch doesn't put an error
  // line under rows that can still be shown. Without a page, the status is that of the read this
  // level depends on.
  const status = page ? 'success' : (waiting ?? query).status
  const List = parent ? SidebarMenuSub : SidebarMenu
  // Only the top level of a section other than `shared` names a drop group here; rows bring their
  // own. `hasMore` compares the total with the limit, not with the rows drawn: at a total of 11
  // with the eleventh active, all eleven are visible and "View all" still appears. Retry repeats
  // whichever read the level was waiting for.
  return (
    <DndListContainer
      containerId={parent?.id ?? section}
      groupId={parent || section === 'shared' ? undefined : section}
      items={shown}
    >
      <List>
        {shown.map((item) => (
          <LibrarySidebarRow
            key={item.id}
            item={item}
            section={section}
            nested={parent !== undefined}
            Level={LibrarySidebarLevel}
          />
        ))}
        <LevelEnd
          {...props}
          status={status}
          isEmpty={shown.length === 0}
          hasMore={page !== undefined && page.total > LIBRARY_SIDEBAR_LIMIT}
          onRetry={() => void (waiting ?? query).refetch()}
        />
      </List>
    </DndListContainer>
  )
})

interface LevelEndProps extends LibrarySidebarLevelProps {
  status: 'success' | 'pending' | 'error'
  isEmpty: boolean
  hasMore: boolean
  onRetry: () => void
}

/**
 * The order of the checks matters. A level that isn't read yet has no rows either, so testing
 * `isEmpty` before the status would call it empty while it loads or after it failed.
 */
function LevelEnd({ section, parent, status, isEmpty, hasMore, onRetry }: LevelEndProps) {
  const { t } = useLingui()
  const { url_key } = useWorkspace()
  const Item = parent ? SidebarMenuSubItem : SidebarMenuItem
  const Entry = parent ? SidebarMenuSubButton : SidebarMenuButton
  if (status === 'pending') return <SidebarMenuSubEmpty>{t`Loading items`}</SidebarMenuSubEmpty>
  if (status === 'error') {
    return (
      <Item>
        <Entry Icon={ArrowClockwiseIcon} onClick={onRetry}>
          {t`Retry loading items`}
        </Entry>
      </Item>
    )
  }
  if (isEmpty) return <SidebarMenuSubEmpty>{parent ? t`No nested items` : t`No items`}</SidebarMenuSubEmpty>
  if (!hasMore) return null
  // A nested level leads to its parent's page. The top level, or a parent without a path, leads to
  // the section's page in the library.
  const href = (parent && treeItemPath(parent)) ?? libraryPath(url_key, section)
  return (
    <Item>
      <Entry render={<AppLink href={href} />}>{t`View all`}</Entry>
    </Item>
  )
}
