import type { DragDropManager, Droppable } from '@dnd-kit/dom'
import { draggedPoint, itemDataOf, LINE, zoneDataOf } from './zones.ts'

interface Place {
  id: Droppable['id']
  element: Element
}

/** The next place that takes the dragged item in the direction of an arrow key, whatever the size of what lies between. */
export function findNextPlace(manager: DragDropManager, key: string): Place | undefined {
  const { x, y } = draggedPoint(manager.dragOperation)
  const places = findPlaces(manager, key === 'ArrowUp').map((place) => {
    const { left, right, top, bottom } = place.element.getBoundingClientRect()
    const aside = key === 'ArrowLeft' ? x - right : left - x
    return { ...place, isInColumn: left <= x && x <= right, aside, below: (top + bottom) / 2 - y }
  })
  const nearest = places.sort((a, b) => Math.abs(a.below) - Math.abs(b.below))
  if (key === 'ArrowUp') return nearest.find(({ isInColumn, below }) => isInColumn && below < -1)
  if (key === 'ArrowDown') return nearest.find(({ isInColumn, below }) => isInColumn && below > 1)
  if (key !== 'ArrowLeft' && key !== 'ArrowRight') return undefined
  return nearest.filter(({ aside }) => aside > 0).sort((a, b) => Math.round(a.aside - b.aside))[0]
}

/** One for each gap between two items: on the way up the line before an item, else the one after it. */
function findPlaces({ dragOperation, registry }: DragDropManager, isUp: boolean): Place[] {
  const { source } = dragOperation
  const itemId = itemDataOf(source)?.itemId
  const zones = [...registry.droppables].flatMap((zone) => {
    const data = zoneDataOf(zone)
    return data && zone.element && source && zone.accepts(source) ? [{ id: zone.id, element: zone.element, data }] : []
  })
  const withLines = new Set(zones.flatMap(({ data }) => (data.type === LINE ? [data.containerId] : [])))
  return zones.flatMap(({ id, element, data }) => {
    if (data.type !== LINE) return withLines.has(data.containerId) ? [] : [{ id, element }]
    const { previousItemId, nextItemId, edge } = data
    // Where it comes from is one place, too. The item itself may have left it.
    if (nextItemId === itemId && edge === 'before') return [{ id, element: element.parentElement! }]
    const isOwn = previousItemId === itemId || nextItemId === itemId
    const isEnd = (isUp ? nextItemId : previousItemId) === null
    return !isOwn && (isEnd || edge === (isUp ? 'before' : 'after')) ? [{ id, element }] : []
  })
}
