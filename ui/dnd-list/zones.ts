import type { Draggable, Droppable } from '@dnd-kit/dom'
import { getVisibleBoundingRectangle } from '@dnd-kit/dom/utilities'
import { CollisionPriority, CollisionType, type CollisionDetector, type DragOperation } from '@dnd-kit/abstract'

// What the drag-and-drop package carries for its sources and targets.

export const ITEM = 'dnd-list-item'
/** Lists, and whatever takes an item without giving it a place among others. */
export const CONTAINER = 'dnd-list-container'
export const LINE = 'dnd-list-line'

export interface ItemData {
  type: typeof ITEM
  containerId: string
  itemId: string
  item: unknown
}

export interface ContainerData {
  type: typeof CONTAINER
  containerId: string
  groupId: string | undefined
}

export interface LineData {
  type: typeof LINE
  containerId: string
  groupId: string | undefined
  previousItemId: string | null
  nextItemId: string | null
  /** Of the item that it belongs to. */
  edge: 'before' | 'after'
}

export type ZoneData = ContainerData | LineData

/** Nothing for drags of other kinds, which may share the page. */
export const itemDataOf = (source: Pick<Draggable, 'data'> | null | undefined) =>
  source?.data.type === ITEM ? (source.data as ItemData) : null

export const zoneDataOf = (target: Pick<Droppable, 'data'> | null | undefined) =>
  target?.data.type === CONTAINER || target?.data.type === LINE ? (target.data as ZoneData) : null

/** A drop beside an item still lands on its line, or the gaps between items would belong to the list as a whole. */
const LINE_REACH = 8

/** What is scrolled out of a list still has its place, where something else is seen. */
function isInView(element: Element, x: number, y: number): boolean {
  const { left, right, top, bottom } = getVisibleBoundingRectangle(element, new DOMRect(x, y))
  return left <= right && top <= bottom
}

/** Not the pointer: an item that moves only up and down doesn't follow it to the side. */
export const draggedPoint = ({ position, transform }: Pick<DragOperation, 'position' | 'transform'>) => ({
  x: position.initial.x + transform.x,
  y: position.initial.y + transform.y,
})

/**
 * All zones share this detector. Of those under the dragged point the innermost wins, by its priority, then the one
 * whose centre is nearest.
 */
export const underDraggedPoint: CollisionDetector = ({ dragOperation, droppable }) => {
  const { shape } = droppable
  const { element } = droppable as Partial<Pick<Droppable, 'element'>>
  if (!shape || !element) return null
  const { x, y } = draggedPoint(dragOperation)
  const { left, right, top, bottom } = shape.boundingRectangle
  const reach = droppable.data.type === LINE ? LINE_REACH : 0
  if (x < left || x > right || y < top - reach || y > bottom + reach) return null
  // The arrow keys lead through the whole list.
  if (!(dragOperation.activatorEvent instanceof KeyboardEvent) && !isInView(element, x, y)) return null
  return {
    id: droppable.id,
    type: CollisionType.PointerIntersection,
    priority: CollisionPriority.Normal,
    value: -Math.hypot(shape.center.x - x, shape.center.y - y),
  }
}
