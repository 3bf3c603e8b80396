/*
 * Draws an item that can be dragged, by itself or by a handle inside it, and can take drops too.
 * An item with a drop group or a hold callback first passes through a wrapper that creates its
 * zone; both paths end in the same element, which joins the refs of the caller, the drag source
 * and the zone. The handle gets its ref and its disabled state through a context. While something
 * is dragged and sorting is off, insertion lines are laid over the item.
 */
import { createContext, use, useId, type ReactElement, type Ref } from 'react'
import { mergeProps } from '@base-ui/react/merge-props'
import { useRender } from '@base-ui/react/use-render'
import { useDraggable } from '@dnd-kit/react'
import { DotsSixVerticalIcon } from '@phosphor-icons/react/DotsSixVertical'
import * as stylex from '@stylexjs/stylex'
import { useRowInLongList } from '../long-list/rowContext.ts'
import { iconSizeStyles, type Styled } from '../scales.ts'
import { ContainerIdContext, DepthContext, useDndList, useDropZone } from './context.ts'
import { InsertionLines } from './InsertionLines.tsx'
import { dndStyles } from './look.ts'
import { CONTAINER, ITEM } from './zones.ts'

export type DndListItemProps = Styled<useRender.ComponentProps<'div'>> & {
  item: unknown
  /** Only a `DndListItemHandle` inside starts a drag. */
  dragHandle?: boolean
  /** Lets other items be dropped on this one, into this group. */
  dropGroupId?: string
  /** Called when a dragged item has rested on this one for half a second. */
  onDropHold?: () => void
}

export function DndListItem({ dropGroupId, onDropHold, ...props }: DndListItemProps): ReactElement {
  // Hooks can't be called conditionally, so the choice is between two components, and an item that
  // takes no drops registers no zone. Going from one to the other mounts the item anew, losing the
  // state inside it.
  return dropGroupId === undefined && !onDropHold ? (
    <ItemElement {...props} />
  ) : (
    <ItemWithZone {...props} {...{ dropGroupId, onDropHold }} />
  )
}

function useContainerId(): string {
  const containerId = use(ContainerIdContext)
  if (containerId === null) throw new Error('DndListItem must be used within a DndListContainer')
  return containerId
}

/** Also takes what is dropped on it. */
function ItemWithZone({ dropGroupId, onDropHold, ...props }: DndListItemProps) {
  const containerId = useContainerId()
  // The container is part of the id, so an item shown in two lists has a zone in each. This hook
  // runs outside the depth the item provides: in a list at depth 0 the zone has priority 1, and a
  // list nested in the item has 2.
  const zone = useDropZone({
    id: `dnd-list-item-drop:${containerId}:${useDndList().getItemId(props.item)}`,
    data: { type: CONTAINER, containerId, groupId: dropGroupId },
    onDropHold,
  })
  return <ItemElement {...props} zone={zone} />
}

type ItemElementProps = Omit<DndListItemProps, 'dropGroupId' | 'onDropHold'> & {
  zone?: ReturnType<typeof useDropZone>
}

function ItemElement({ item, dragHandle = false, zone, render, style, ref, ...others }: ItemElementProps) {
  const list = useDndList()
  const containerId = useContainerId()
  const itemId = list.getItemId(item)
  const draggable = list.canDrag(item)
  const depth = use(DepthContext)
  const labelId = useId()
  const place = useRowInLongList()

  // `canDrag` is asked on each render, and its answer disables both the drag source and the
  // handle.
  const source = useDraggable({
    id: `dnd-list-item:${containerId}:${itemId}`,
    type: ITEM,
    data: { type: ITEM, containerId, itemId, item },
    disabled: !draggable,
  })
  const { isDragging } = source

  // With a handle the item itself takes no focus and carries no instructions; the handle does.
  const movesByItself = draggable && !dragHandle
  // Without an element of the page's choice the item is a group named by what stands in it.
  const group = movesByItself && !render ? { id: labelId, role: 'group', 'aria-labelledby': labelId } : {}
  // Outside a long list there is no place, and spreading the empty value adds nothing.
  const row = place && { 'data-index': place.index }
  // The caller's props are merged last, so a plain one such as `tabIndex` replaces the value set
  // here, while event handlers are combined. The long list's ref and `data-index` belong on the
  // outermost element of the row: this one when sorting is active, else the wrapper below.
  const element = useRender({
    render,
    ref: [ref ?? null, source.ref, zone?.ref ?? null, list.sortActive ? (place?.ref ?? null) : null],
    props: mergeProps<'div'>(
      {
        ...group,
        ...(movesByItself && { tabIndex: 0, 'aria-describedby': list.instructionsId }),
        ...(list.sortActive && row),
        ...(isDragging && { 'data-dragging': '' }),
        ...(zone?.isDropTarget && !isDragging && { 'data-drop-target': '' }),
        ...stylex.props(
          dndStyles.item,
          movesByItself && dndStyles.movable,
          list.hasOverlay && dndStyles.leftBehind,
          style,
        ),
      },
      others,
    ),
  })

  // Only what stands inside the item is one level deeper. The insertion lines stay outside this
  // provider and so share the priority of the item's own zone.
  const content = (
    <HandleContext value={{ ref: source.handleRef, disabled: !draggable }}>
      <DepthContext value={depth + 1}>{element}</DepthContext>
    </HandleContext>
  )
  // No wrapper and no lines in this mode. Switching it changes the tree around the item, which
  // mounts it anew.
  if (list.sortActive) return content
  // The wrapper is the positioned box against which the two halves measure their 50% height.
  return (
    <div ref={place?.ref as Ref<HTMLDivElement>} {...row} {...stylex.props(dndStyles.withLines)}>
      {content}
      {list.isDragging && <InsertionLines itemId={itemId} />}
    </div>
  )
}

type Handle = { ref: (element: Element | null) => void; disabled: boolean }
/**
 * Null tells a handle outside any item, which then throws instead of drawing a button that moves
 * nothing.
 */
const HandleContext = createContext<Handle | null>(null)

export type DndListItemHandleProps = Styled<useRender.ComponentProps<'button'>>

/** The grip of an item whose `dragHandle` is set. */
export function DndListItemHandle({ render, style, ref, ...others }: DndListItemHandleProps) {
  const handle = use(HandleContext)
  if (!handle) throw new Error('DndListItemHandle must be used within a DndListItem')
  const { instructionsId } = useDndList()
  return useRender({
    defaultTagName: 'button',
    render,
    ref: [ref ?? null, handle.ref],
    props: mergeProps<'button'>(
      {
        type: render ? undefined : 'button',
        disabled: handle.disabled || undefined,
        'aria-describedby': instructionsId,
        children: <DotsSixVerticalIcon aria-hidden {...stylex.props(iconSizeStyles.md)} />,
        ...stylex.props(dndStyles.handle, style),
      },
      others,
    ),
  })
}
