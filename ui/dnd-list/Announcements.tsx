import { useMemo, useState } from 'react'
import type { DragEndEvent, DragOverEvent, DragStartEvent } from '@dnd-kit/dom'
import { useDragDropMonitor } from '@dnd-kit/react'
import * as stylex from '@stylexjs/stylex'
import { itemDataOf, LINE, zoneDataOf } from './zones.ts'

const LONGEST_NAME = 80

function nameOf(element: Element | null | undefined): string {
  const name = element?.getAttribute('aria-label') ?? element?.textContent ?? ''
  return name.trim().slice(0, LONGEST_NAME)
}

type Operation = DragOverEvent['operation']

const moving = ({ source }: Operation) => `Moving ${nameOf(source?.element)}.`

function placeOf(operation: Operation): string {
  const { target } = operation
  const zone = zoneDataOf(target)
  if (!target || !zone) return 'Not over a place to drop.'
  if (zone.type !== LINE) return `Into ${nameOf(target.element)}.`
  const itemId = itemDataOf(operation.source)?.itemId
  if (zone.previousItemId === itemId || zone.nextItemId === itemId) return moving(operation)
  // A line stands beside its item, and belongs to its upper or its lower edge.
  const item = nameOf(target.element?.parentElement?.firstElementChild)
  return String(target.id).endsWith(':before') ? `Before ${item}.` : `After ${item}.`
}

/** Tells a screen reader how items are moved, and where one is on its way. */
export function Announcements({ instructionsId }: { instructionsId: string }) {
  const [text, setText] = useState('')
  const handlers = useMemo(
    () => ({
      onDragStart: ({ operation }: DragStartEvent) => setText(moving(operation)),
      onDragOver: ({ operation }: DragOverEvent) => setText(placeOf(operation)),
      onDragEnd: ({ operation, canceled }: DragEndEvent) =>
        setText(canceled || !operation.target ? 'Put back.' : 'Dropped.'),
    }),
    [],
  )
  useDragDropMonitor(handlers)
  return (
    <>
      <span id={instructionsId} hidden>
        Press Space to pick up, the arrow keys to move, Space to drop, and Escape to put back.
      </span>
      <span aria-live="polite" {...stylex.props(styles.unseen)}>
        {text}
      </span>
    </>
  )
}

const styles = stylex.create({
  unseen: {
    position: 'fixed',
    top: 0,
    left: 0,
    width: 1,
    height: 1,
    overflow: 'hidden',
    clipPath: 'inset(50%)',
    whiteSpace: 'nowrap',
  },
})
