import { createContext, use, useCallback, useEffect, useEffectEvent } from 'react'
import { useDroppable } from '@dnd-kit/react'
import type { Draggable } from '@dnd-kit/dom'
import { underDraggedPoint, type ZoneData } from './zones.ts'
import type { Style } from '../scales.ts'

export interface RegisteredList {
  containerId: string
  groupId: string | undefined
  items: readonly unknown[]
}

/** Items are of the page's own type; nothing inside the kit looks into them. */
export interface DndListContextValue {
  getItemId: (item: unknown) => string
  getItemGroupId: ((item: unknown) => string | undefined) | undefined
  canDrag: (item: unknown) => boolean
  /** The same function for the whole life of the root. */
  accepts: (source: Draggable, groupId: string | undefined) => boolean
  sortActive: boolean
  /** Places between items exist only then: they would cost a long list more than its rows. */
  isDragging: boolean
  hasOverlay: boolean
  instructionsId: string
  register: (list: RegisteredList) => () => void
}

export const DndListContext = createContext<DndListContextValue | null>(null)

export function useDndList(): DndListContextValue {
  const list = use(DndListContext)
  if (!list) throw new Error('Parts of a drag-and-drop list must be used within a DndList')
  return list
}

export interface ContainerContextValue extends RegisteredList {
  /** Where each item stands, by its id. */
  positions: ReadonlyMap<string, number>
  lineStyle: Style
}

export const ContainerContext = createContext<ContainerContextValue | null>(null)

/** All that an item at rest needs to know: it isn't drawn again when another one in its list changes. */
export const ContainerIdContext = createContext<string | null>(null)

/** How deep a zone stands in others: a drop goes to the innermost. */
export const DepthContext = createContext(0)

type Zone = { id: string; data: ZoneData; onDropHold?: () => void }

const DROP_HOLD_DELAY = 500

/** A place to drop on. One whose group refuses the dragged item never becomes the target. */
export function useDropZone({ id, data, onDropHold }: Zone) {
  const { accepts } = useDndList()
  const depth = use(DepthContext)
  const { groupId } = data
  const accept = useCallback((source: Draggable) => accepts(source, groupId), [accepts, groupId])
  const zone = useDroppable({
    id,
    data,
    accept: accept as (source: unknown) => boolean,
    collisionDetector: underDraggedPoint,
    collisionPriority: depth,
  })

  const hold = useEffectEvent(() => onDropHold?.())
  const held = Boolean(onDropHold) && zone.isDropTarget
  useEffect(() => {
    if (!held) return
    const timer = setTimeout(hold, DROP_HOLD_DELAY)
    return () => clearTimeout(timer)
  }, [held])

  return zone
}
