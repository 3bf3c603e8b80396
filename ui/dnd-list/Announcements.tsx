/*
 * Puts the course of a drag into words for a screen reader. A monitor on the surrounding drag and
 * drop provider stores one sentence at the start, at a change of target and at the end, and the
 * polite live region speaks whatever is stored. The hidden span carries the keyboard instructions
 * under an id that the caller chooses, so that other elements can refer to them.
 */
import { useMemo, useState } from 'react'
import type { DragEndEvent, DragOverEvent, DragStartEvent } from '@dnd-kit/dom'
import { useDragDropMonitor } from '@dnd-kit/react'
import { msg } from '@lingui/core/macro'
import type { Translate } from '../format/format.ts'
import { UnseenText } from '../text/UnseenText.tsx'
import { useKitText } from '../useKitText.ts'
import { itemDataOf, LINE, zoneDataOf } from './zones.ts'

const LONGEST_NAME = 80

/**
 * Without an `aria-label` an element is called by all the text in it, hence the cut at the end. No
 * element gives an empty name.
 */
function nameOf(element: Element | null | undefined): string {
  const name = element?.getAttribute('aria-label') ?? element?.textContent ?? ''
  return name.trim().slice(0, LONGEST_NAME)
}

type Operation = DragOverEvent['operation']

function moving(t: Translate, { source }: Operation): string {
  const name = nameOf(source?.element)
  return t(msg`Moving ${name}.`)
}

function placeOf(t: Translate, operation: Operation): string {
  const { target } = operation
  const zone = zoneDataOf(target)
  if (!target || !zone) return t(msg`Not over a place to drop.`)
  if (zone.type !== LINE) {
    const place = nameOf(target.element)
    return t(msg`Into ${place}.`)
  }
  const itemId = itemDataOf(operation.source)?.itemId
  // A line on either side of the item itself would leave it where it is. With A above B, the line
  // between them has A as its previous item, so this says "Moving A." and names no new place.
  if (zone.previousItemId === itemId || zone.nextItemId === itemId) return moving(t, operation)
  // A line stands beside its item, and belongs to its upper or its lower edge.
  const item = nameOf(target.element?.parentElement?.firstElementChild)
  return zone.edge === 'before' ? t(msg`Before ${item}.`) : t(msg`After ${item}.`)
}

/** Tells a screen reader how items are moved, and where one is on its way. */
export function Announcements({ instructionsId }: { instructionsId: string }) {
  const t = useKitText()
  const [text, setText] = useState('')
  // Each sentence renders this again; the handlers stay the same ones until `t` changes.
  const handlers = useMemo(
    () => ({
      onDragStart: ({ operation }: DragStartEvent) => setText(moving(t, operation)),
      onDragOver: ({ operation }: DragOverEvent) => setText(placeOf(t, operation)),
      onDragEnd: ({ operation, canceled }: DragEndEvent) =>
        setText(canceled || !operation.target ? t(msg`Put back.`) : t(msg`Dropped.`)),
    }),
    [t],
  )
  useDragDropMonitor(handlers)
  return (
    <>
      <span id={instructionsId} hidden>
        {t(msg`Press Space to pick up, the arrow keys to move, Space to drop, and Escape to put back.`)}
      </span>
      <UnseenText aria-live="polite">{text}</UnseenText>
    </>
  )
}
