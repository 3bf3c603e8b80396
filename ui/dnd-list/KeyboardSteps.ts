import { KeyboardSensor, type Droppable } from '@dnd-kit/dom'
import { getVisibleBoundingRectangle } from '@dnd-kit/dom/utilities'
import { pressOnceReady } from '../focus/earlyKeys.ts'
import { draggedPoint, itemDataOf, LINE, zoneDataOf } from './zones.ts'

type Direction = Parameters<KeyboardSensor['handleMove']>[0]

interface Place {
  id: Droppable['id']
  element: Element
  /** The same for the two lines between two neighbours, and for those around the dragged item. */
  name: string
  left: number
  right: number
  /** How far its centre is below the dragged point. */
  below: number
  holdsPoint: boolean
}

/** Each press of an arrow key leads to the next place that takes the item, whatever the size of what lies between. */
export class KeyboardSteps extends KeyboardSensor {
  constructor(...args: ConstructorParameters<typeof KeyboardSensor>) {
    super(...args)
    const leave = (event: Event) => this.putBack(event)
    for (const type of ['focusin', 'pointerdown']) this.listeners.bind(document, { type, listener: leave })
    const { handleSourceKeyDown } = this
    this.handleSourceKeyDown = (event, source, ...options) => {
      const isOwn = event.key === ' ' && event.target === (source.handle ?? source.element)
      if (isOwn && !source.disabled && !this.manager.dragOperation.status.idle) {
        // The last item has only just been put down.
        event.preventDefault()
        pressOnceReady(event.key)
      } else handleSourceKeyDown(event, source, ...options)
    }
  }

  /** Who goes on elsewhere would drop it there by a blank. */
  private putBack(event: Event): void {
    const { status, activatorEvent, source } = this.manager.dragOperation
    const isOwn = !status.idle && activatorEvent instanceof KeyboardEvent
    if (isOwn && !source?.element?.contains(event.target as Node)) this.handleEnd(event, true)
  }

  /** Until it is put down no key opens anything over it, or closes what is around it. */
  protected override handleKeyDown(...args: Parameters<KeyboardSensor['handleKeyDown']>): void {
    const [event] = args
    event.stopPropagation()
    if (event.key === 'Escape' || this.manager.dragOperation.status.dragging) return super.handleKeyDown(...args)
    // The places to drop on are still being drawn.
    event.preventDefault()
    pressOnceReady(event.key)
  }

  protected override handleMove(direction: Direction, event: KeyboardEvent): void {
    event.preventDefault()
    const { x, y } = draggedPoint(this.manager.dragOperation)
    const places = this.findPlaces(x, y)
    const isVertical = direction === 'up' || direction === 'down'
    const next = isVertical ? findAlong(places, x, direction) : findBeside(places, x, direction)
    if (!next) return
    next.element.scrollIntoView({ block: 'nearest', inline: 'nearest' })
    // The package learns too late that all of them have moved.
    for (const zone of this.manager.registry.droppables) zone.refreshShape()
    const { left, top, width, height } = getVisibleBoundingRectangle(next.element)
    this.manager.actions.move({ event, to: { x: isVertical ? x : left + width / 2, y: top + height / 2 } })
    // The package finds out some frames later, when quick hands have dropped the item already.
    void this.manager.actions.setDropTarget(next.id)
  }

  private findPlaces(x: number, y: number): Place[] {
    const { dragOperation, registry } = this.manager
    const { source } = dragOperation
    if (!source) return []
    const itemId = itemDataOf(source)?.itemId
    const zones = [...registry.droppables].filter((zone) => !zone.disabled && zone.accepts(source))
    // A list with places between its items is none itself.
    const filled = new Set(zones.filter(({ data }) => data.type === LINE).map((zone) => zoneDataOf(zone)?.containerId))
    return zones.flatMap((zone) => {
      const { element } = zone
      const data = zoneDataOf(zone)
      if (!element || !data || (data.type !== LINE && filled.has(data.containerId))) return []
      const { left, right, top, bottom } = element.getBoundingClientRect()
      // The middle of an item of odd height lies between its two halves.
      const holdsPoint = left <= x && x <= right && top - 1 <= y && y <= bottom + 1
      return {
        id: zone.id,
        element,
        name: nameOf(zone, itemId),
        left,
        right,
        below: (top + bottom) / 2 - y,
        holdsPoint,
      }
    })
  }
}

function nameOf(zone: Droppable, itemId: string | undefined): string {
  const data = zoneDataOf(zone)
  if (data?.type !== LINE) return String(zone.id)
  const neighbours = [data.previousItemId, data.nextItemId]
  return neighbours.includes(itemId ?? null) ? 'own' : [data.containerId, ...neighbours].join(' ')
}

const byDistance = (a: Place, b: Place) => Math.abs(a.below) - Math.abs(b.below)

function findAlong(places: Place[], x: number, direction: Direction): Place | undefined {
  const column = places.filter(({ left, right }) => left <= x && x <= right).sort(byDistance)
  const current = column.find(({ holdsPoint }) => holdsPoint)
  return column.find(({ name, below }) => name !== current?.name && (direction === 'up' ? below < 0 : below > 0))
}

function findBeside(places: Place[], x: number, direction: Direction): Place | undefined {
  const gap = ({ left, right }: Place) => Math.round(direction === 'left' ? x - right : left - x)
  return places.filter((place) => gap(place) > 0).sort((a, b) => gap(a) - gap(b) || byDistance(a, b))[0]
}
