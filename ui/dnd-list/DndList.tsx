import { useCallback, useId, useLayoutEffect, useRef, useState, type ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { RestrictToVerticalAxis } from '@dnd-kit/abstract/modifiers'
import { AutoScroller, Cursor, Feedback, PreventSelection, type Draggable } from '@dnd-kit/dom'
import {
  DragDropProvider,
  DragOverlay,
  useDragDropMonitor,
  useDragOperation,
  type DragDropEventHandlers,
} from '@dnd-kit/react'
import * as stylex from '@stylexjs/stylex'
import { Announcements } from './Announcements.tsx'
import { DndListContext, type DndListContextValue, type RegisteredList } from './context.ts'
import { dndStyles } from './look.ts'
import { MoveKeys } from './MoveKeys.tsx'
import { SENSORS, type DragActivation } from './sensors.ts'
import { itemDataOf, LINE, zoneDataOf } from './zones.ts'

/** Place the item after the previous one and before the next one. Without either, the target has no place for it. */
export interface DndListDropEvent<Item> {
  item: Item
  itemId: string
  previousItemId: string | null
  nextItemId: string | null
  sourceContainerId: string
  targetContainerId: string
  targetGroupId: string
  /** The items of the target, when it is a list. */
  targetItems: readonly Item[] | undefined
}

export type DndListProps<Item> = {
  getItemId: (item: Item) => string
  getItemGroupId?: (item: Item) => string | undefined
  canDrag?: (item: Item) => boolean
  canDrop?: (item: Item, groupId: string) => boolean
  /**
   * The list itself moves nothing: the page changes its data. Where that takes a while it gives a promise, and the item is
   * faded until then.
   */
  onDrop: (event: DndListDropEvent<Item>) => void | Promise<void>
  /** `vertical` keeps what is dragged in its column. */
  axis?: 'vertical' | 'free'
  dragActivation?: DragActivation
  /** While the page sorts its lists by a field, items have no places among each other. */
  sortActive?: boolean
  /** What follows the pointer in place of the item itself. */
  renderOverlay?: (item: Item) => ReactNode
  children: ReactNode
}

/** The package's own, but for its words and roles for screen readers, which know nothing of ours. */
const PLUGINS = [AutoScroller, Cursor, Feedback, PreventSelection]
const MODIFIERS = { vertical: [RestrictToVerticalAxis], free: [] }

export function DndList<Item>({
  getItemId,
  getItemGroupId,
  canDrag = () => true,
  canDrop = () => true,
  onDrop,
  axis = 'vertical',
  dragActivation = 'immediate',
  sortActive = false,
  renderOverlay,
  children,
}: DndListProps<Item>) {
  const lists = useRef(new Map<string, RegisteredList>())
  const instructionsId = useId()
  const [isDragging, setDragging] = useState(false)

  const rule = useRef(canDrop)
  useLayoutEffect(() => {
    rule.current = canDrop
  }, [canDrop])
  const accepts = useCallback((source: Draggable, groupId: string | undefined) => {
    const dragged = itemDataOf(source)
    return dragged !== null && groupId !== undefined && rule.current(dragged.item as Item, groupId)
  }, [])

  const register = useCallback((list: RegisteredList) => {
    lists.current.set(list.containerId, list)
    return () => {
      if (lists.current.get(list.containerId) === list) lists.current.delete(list.containerId)
    }
  }, [])

  // The places between the items have to be there when the drag begins.
  const handleDragStart = () => flushSync(() => setDragging(true))

  const handleDragEnd: DragDropEventHandlers['onDragEnd'] = ({ operation, canceled }) => {
    setDragging(false)
    const source = itemDataOf(operation.source)
    const target = zoneDataOf(operation.target)
    if (canceled || !source || target?.groupId === undefined) return
    const onLine = target.type === LINE
    const arrival = onDrop({
      item: source.item as Item,
      itemId: source.itemId,
      previousItemId: onLine ? target.previousItemId : null,
      nextItemId: onLine ? target.nextItemId : null,
      sourceContainerId: source.containerId,
      targetContainerId: target.containerId,
      targetGroupId: target.groupId,
      targetItems: lists.current.get(target.containerId)?.items as readonly Item[] | undefined,
    })
    const element = operation.source?.element
    element?.toggleAttribute('data-dropped', Boolean(arrival))
    void arrival?.finally(() => element?.removeAttribute('data-dropped'))
  }

  const context: DndListContextValue = {
    getItemId: getItemId as (item: unknown) => string,
    getItemGroupId: getItemGroupId as DndListContextValue['getItemGroupId'],
    canDrag: canDrag as (item: unknown) => boolean,
    accepts,
    sortActive,
    isDragging,
    hasOverlay: Boolean(renderOverlay),
    instructionsId,
    register,
  }

  return (
    <DndListContext value={context}>
      <DragDropProvider plugins={PLUGINS} sensors={SENSORS[dragActivation]} modifiers={MODIFIERS[axis]}>
        <Monitor onBeforeDragStart={handleDragStart} onDragEnd={handleDragEnd} />
        {children}
        {renderOverlay && (
          <DragOverlay dropAnimation={null}>
            {(source) => (
              <div {...stylex.props(dndStyles.overlay)}>
                {renderOverlay(itemDataOf(source as Draggable)?.item as Item)}
              </div>
            )}
          </DragOverlay>
        )}
        <MoveKeys />
        <Announcements instructionsId={instructionsId} />
      </DragDropProvider>
    </DndListContext>
  )
}

/** For handlers of the provider itself the package would wait until React has nothing else to do, and quick hands with it. */
function Monitor(handlers: Pick<DragDropEventHandlers, 'onBeforeDragStart' | 'onDragEnd'>): null {
  useDragDropMonitor(handlers)
  return null
}

/** The item that is being dragged in the surrounding `DndList`. */
export function useDndListDragItem<Item>(): Item | null {
  const { source } = useDragOperation()
  return (itemDataOf(source)?.item as Item | undefined) ?? null
}
