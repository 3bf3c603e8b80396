/*
 * Draws one doc or recording of the sidebar as a link that can also be dragged, dropped on and
 * unfolded. The exported component reads the place and passes a plain `unfolded` flag to the
 * memoized `Row`, so a navigation redraws few rows in full. Caret, keys and a held drag all change
 * the state through `setExpanded`, and the result comes back as that flag. The level below is
 * drawn by the `Level` component given as a property, which in turn draws more of these rows.
 */
import { memo, useId, type ComponentType, type MouseEvent } from 'react'
import { useLingui } from '@lingui/react/macro'
import { useNavigate } from '@tanstack/react-router'
import { CaretDownIcon } from '@phosphor-icons/react/CaretDown'
import { CaretRightIcon } from '@phosphor-icons/react/CaretRight'
import { PlusIcon } from '@phosphor-icons/react/Plus'
import * as stylex from '@stylexjs/stylex'
import type { LibraryItem } from '~/api/index.ts'
import { useDndListDragItem } from '~/ui/dnd-list/DndList.tsx'
import { DndListItem } from '~/ui/dnd-list/DndListItem.tsx'
import { SidebarMenuAction, SidebarMenuItem, SidebarMenuSubItem } from '~/ui/sidebar/SidebarMenu.tsx'
import { SidebarMenuButton, SidebarMenuSubButton } from '~/ui/sidebar/SidebarMenuButton.tsx'
import { TooltipRoot, TooltipTrigger } from '~/ui/tooltip/Tooltip.tsx'
import { TooltipPopup } from '~/ui/tooltip/TooltipPopup.tsx'
import { treeItemPath } from '../../core/links.ts'
import { AppLink } from '../../core/navigation/AppLink.tsx'
import { useIsActive } from '../../core/navigation/useIsActive.ts'
import { useWorkspace } from '../../core/session/session.ts'
import { fileTitleOrUntitled, type LibrarySection } from '../../core/vocabulary/labels.ts'
import { AccessoryGlyph } from '../../entities/AccessoryGlyph.tsx'
import { FileMenu } from '../FileMenu.tsx'
import { foldByKey } from '../foldByKey.ts'
import { acceptsDrop, closedDropGroupId, itemDropGroupId } from './libraryDropGroups.ts'
import { useLibraryPlace, useLibrarySidebar } from './LibrarySidebarContext.ts'
import { LibrarySidebarRowMenu } from './LibrarySidebarRowMenu.tsx'

interface LibrarySidebarRowProps {
  item: LibraryItem
  section: LibrarySection
  nested: boolean
  /** Draws the level below it. */
  Level: ComponentType<{ section: LibrarySection; parent: LibraryItem }>
}

/** Each row answers for itself, not for those it is nested in. */
const keepMenuHere = (event: MouseEvent) => event.stopPropagation()

/** A doc or recording, and below it what it holds once it is unfolded. Tab stops at the row, the arrows go through it. */
export const LibrarySidebarRow = (props: LibrarySidebarRowProps) => (
  <Row {...props} unfolded={useLibraryPlace().isExpanded(props.item.id)} />
)

const Row = memo(function Row({
  item,
  section,
  nested,
  unfolded,
  Level,
}: LibrarySidebarRowProps & { unfolded: boolean }) {
  const { t } = useLingui()
  const { setExpanded, movingId } = useLibrarySidebar()
  const navigate = useNavigate()
  const { url_key } = useWorkspace()
  const childrenId = useId()
  const dragged = useDndListDragItem<LibraryItem>()
  const href = treeItemPath(item) ?? '/'
  const active = useIsActive({ href, exact: true })

  const { id, has_children, capabilities } = item
  // What is carried around can't be dropped into itself.
  const carried = dragged?.id === id
  // A row folds while it is carried, which takes its whole level out of reach as a target.
  // `unfolded` itself isn't touched, so the row opens again after the drag.
  const expanded = has_children && unfolded && !carried
  // A row that can't be updated still gets a group id, from `closedDropGroupId`, so it stays part
  // of the drag and can be shown as refusing.
  const groupId = capabilities.can_update ? itemDropGroupId(section, item) : closedDropGroupId(item)
  const refuses = dragged && !acceptsDrop(dragged, groupId)

  const Item = nested ? SidebarMenuSubItem : SidebarMenuItem
  const Entry = nested ? SidebarMenuSubButton : SidebarMenuButton
  // Holding a drag over a closed row with children unfolds it; other rows get no handler. The
  // context menu event bubbles through nested rows: a recording has no `FileMenu`, so it stops the
  // event, which would otherwise open the menu of a doc around it. A doc lets the event through to
  // its own menu, and the wrapper round its level stops what comes from below.
  const element = (
    <DndListItem
      item={item}
      dropGroupId={groupId}
      onDropHold={has_children && !expanded && !carried ? () => setExpanded(id, true) : undefined}
      // The link inside takes the keys.
      tabIndex={undefined}
      aria-describedby={undefined}
      onContextMenu={item.kind === 'doc' ? undefined : keepMenuHere}
      render={<Item />}
      style={[refuses && styles.refusing, movingId === id && styles.moving]}
    >
      <Entry
        active={active}
        leading={<AccessoryGlyph accessory={item.accessory} variant={item.kind} size={nested ? 'sm' : 'md'} />}
        hideIconOnHover={has_children}
        placeholder={item.title === ''}
        onKeyDown={(event) => foldByKey(event, has_children ? expanded : undefined, () => setExpanded(id, !expanded))}
        render={<AppLink href={href} draggable={false} />}
      >
        {fileTitleOrUntitled(item, t)}
      </Entry>
      <RowActions item={item} nested={nested} expanded={expanded} childrenId={childrenId} />
      {expanded && (
        // oxlint-disable-next-line jsx-a11y/no-static-element-interactions -- only keeps the menu of this row away
        <div id={childrenId} onContextMenu={keepMenuHere}>
          <Level section={section} parent={item} />
        </div>
      )}
    </DndListItem>
  )
  // Only docs are wrapped in `FileMenu`; a recording's row is returned as it is.
  if (item.kind !== 'doc') return element
  // Deleting a doc leads away only if it was the page in view. `replace` takes the deleted page
  // out of the history, so going back doesn't land on it.
  return (
    <FileMenu
      file={item}
      renderRow={() => element}
      onDeleted={() => active && void navigate({ href: `/${url_key}`, replace: true })}
    />
  )
})

interface RowActionsProps extends Pick<LibrarySidebarRowProps, 'item' | 'nested'> {
  expanded: boolean
  childrenId: string
}

/**
 * The buttons beside the link are out of the tab order. The caret also prevents the default of the
 * mouse press, so clicking it doesn't take the focus from where it was.
 */
function RowActions({ item, nested, expanded, childrenId }: RowActionsProps) {
  const { t } = useLingui()
  const { setExpanded, creating, createDoc } = useLibrarySidebar()
  const { id, has_children, capabilities } = item
  const name = fileTitleOrUntitled(item, t)
  // Without this right the plus button is marked by `aria-disabled`, not truly disabled, so that
  // its tooltip can still say why. The click handler therefore has to test `canAdd` itself.
  // `detail` is the click count: the second click of a double click has 2 and is ignored, while a
  // click made by the keyboard has 0 and passes.
  const canAdd = capabilities.can_update
  return (
    <>
      {has_children && (
        <SidebarMenuAction
          side="start"
          sub={nested}
          tabIndex={-1}
          Icon={expanded ? CaretDownIcon : CaretRightIcon}
          aria-label={expanded ? t`Collapse ${name}` : t`Expand ${name}`}
          aria-expanded={expanded}
          aria-controls={expanded ? childrenId : undefined}
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => setExpanded(id, !expanded)}
        />
      )}
      <TooltipRoot>
        <TooltipTrigger
          render={
            <SidebarMenuAction
              tabIndex={-1}
              Icon={PlusIcon}
              aria-label={t`New doc in ${name}`}
              aria-disabled={!canAdd || creating || undefined}
              // A double click makes one doc.
              onClick={({ detail }) => canAdd && detail < 2 && createDoc({ type: 'parent', parent_id: id })}
            />
          }
        />
        <TooltipPopup>{canAdd ? t`New doc` : t`You need edit access to add docs here`}</TooltipPopup>
      </TooltipRoot>
      <LibrarySidebarRowMenu item={item} name={name} />
    </>
  )
}

/**
 * `refusing` clears the outline and background of a row that won't take the dragged item. `moving`
 * dims the row whose move is under way.
 */
const styles = stylex.create({
  refusing: { outline: 'none', backgroundColor: 'transparent' },
  moving: { opacity: 0.5 },
})
