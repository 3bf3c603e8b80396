/*
 * Puts the sections of the library into one drag and drop list, so an item can be carried from one
 * section to another. A drop is checked, turned into a location and passed to `requestMove`; once
 * the move is done, its target is unfolded.
 */
import { useLingui } from '@lingui/react/macro'
import type { LibraryItem } from '~/api/index.ts'
import { DndList, type DndListDropEvent } from '~/ui/dnd-list/DndList.tsx'
import { SidebarMenuButton } from '~/ui/sidebar/SidebarMenuButton.tsx'
import { fileTitleOrUntitled, LIBRARY_SECTIONS } from '../../core/vocabulary/labels.ts'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { acceptsDrop, parseLibraryDropGroupId, type LibraryDropGroupId } from './libraryDropGroups.ts'
import { useLibrarySidebar } from './LibrarySidebarContext.ts'
import { LibrarySidebarSection } from './LibrarySidebarSection.tsx'

/**
 * Defined outside the component, like the two checks below, so that the list gets the same
 * functions at each draw.
 */
const getItemId = ({ id }: LibraryItem) => id
const canDrag = ({ capabilities }: LibraryItem) => capabilities.move_scope !== 'none'

/** A row takes part in every drag, though it may refuse the drop. */
const isInTheWay = (item: LibraryItem, groupId: LibraryDropGroupId) =>
  groupId.includes('/') || acceptsDrop(item, groupId)

/** The library as the sidebar shows it: its sections, each with a short tree of docs and recordings. */
export function LibrarySidebarTree() {
  const { t } = useLingui()
  const { requestMove, setExpanded } = useLibrarySidebar()

  const drop = ({ item, targetGroupId }: DndListDropEvent<LibraryItem>) => {
    // `canDrop` lets through any group id with a slash, even where the item isn't accepted, so the
    // drop has to be checked again here. The non-null assertion on the next line relies on this
    // check.
    if (!acceptsDrop(item, targetGroupId)) return
    const { section, location } = parseLibraryDropGroupId(targetGroupId)!
    requestMove({
      itemId: item.id,
      title: fileTitleOrUntitled(item, t),
      location,
      // Opens the place the item went to: the new parent if it was dropped into an item, otherwise
      // the section. It runs as the move's callback, so a drop alone unfolds nothing.
      onMoved: () => setExpanded(location.type === 'parent' ? location.parent_id : section, true),
    })
  }
  return (
    <DndList<LibraryItem>
      getItemId={getItemId}
      canDrag={canDrag}
      canDrop={isInTheWay}
      onDrop={drop}
      axis="free"
      sortActive
      renderOverlay={(item) => <LibrarySidebarDragOverlay item={item} />}
    >
      {LIBRARY_SECTIONS.map((section) => (
        <LibrarySidebarSection key={section} section={section} />
      ))}
    </DndList>
  )
}

/**
 * What follows the pointer is a plain button in the size of a top-level row, whatever depth the
 * item came from, and without link or actions.
 */
function LibrarySidebarDragOverlay({ item }: { item: LibraryItem }) {
  const { t } = useLingui()
  return (
    <SidebarMenuButton
      leading={<AccessoryGlyph accessory={item.accessory} variant={item.kind} size="md" />}
      placeholder={item.title === ''}
    >
      {fileTitleOrUntitled(item, t)}
    </SidebarMenuButton>
  )
}
