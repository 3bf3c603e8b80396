import { useEffect } from 'react'
import type { DragDropManager } from '@dnd-kit/dom'
import { getVisibleBoundingRectangle } from '@dnd-kit/dom/utilities'
import { useDragDropManager } from '@dnd-kit/react'
import { findNextPlace } from './findNextPlace.ts'

function goTo(manager: DragDropManager, event: KeyboardEvent): void {
  const place = findNextPlace(manager, event.key)
  if (!place) return
  place.element.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  // The package learns of both some frames later, when quick hands have dropped the item already.
  for (const zone of manager.registry.droppables) zone.refreshShape()
  void manager.actions.setDropTarget(place.id)
  const { left, top, width, height } = getVisibleBoundingRectangle(place.element)
  manager.actions.move({ event, to: { x: left + width / 2, y: top + height / 2 } })
}

/**
 * Until an item is put down, keys are for that alone: none opens anything over it, or closes what is around it. A press of
 * the mouse elsewhere puts back what the keyboard has picked up.
 */
export function MoveKeys(): null {
  const manager = useDragDropManager()
  useEffect(() => {
    if (!manager) return
    const { dragOperation, actions } = manager
    const isByKeyboard = () => !dragOperation.status.idle && dragOperation.activatorEvent instanceof KeyboardEvent
    const handleKey = (event: KeyboardEvent) => {
      if (dragOperation.status.idle) return
      event.preventDefault()
      event.stopImmediatePropagation()
      if (event.key === 'Escape') actions.stop({ event, canceled: true })
      else if (isByKeyboard() && [' ', 'Enter', 'Tab'].includes(event.key)) actions.stop({ event })
      else if (isByKeyboard()) goTo(manager, event)
    }
    const handlePress = (event: Event) => isByKeyboard() && actions.stop({ event, canceled: true })
    const listening = new AbortController()
    const options = { capture: true, signal: listening.signal }
    window.addEventListener('keydown', handleKey, options)
    window.addEventListener('pointerdown', handlePress, options)
    return () => listening.abort()
  }, [manager])
  return null
}
