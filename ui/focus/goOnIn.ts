import type { MouseEvent } from 'react'
import { BUTTON } from './controls.ts'
import { FIELD, TEXT } from './keyPlaces.ts'

/**
 * Goes on at the end of a text: the next letter would replace what was once selected there. It also brings the text into
 * view; until then one stays where one is.
 */
export function goOnIn(text: HTMLElement): void {
  text.focus({ preventScroll: true })
  getSelection()!.modify('move', 'forward', 'documentboundary')
}

/** For a box in which one writes: a press beside its text and its buttons is meant for the text. */
export function goOnFromBox(event: MouseEvent<HTMLElement>): void {
  const { currentTarget: box } = event
  const target = event.target as Element
  // What its buttons open stands elsewhere in the page.
  if (!box.contains(target) || target.closest(`${BUTTON}, ${FIELD}`)) return
  event.preventDefault()
  const text = box.querySelector<HTMLElement>(TEXT)
  if (text && text !== document.activeElement) goOnIn(text)
}
