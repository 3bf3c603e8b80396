import { controlsIn, isStop } from './controls.ts'

/**
 * Ends typing as the Tab key does: after `blur()` alone the keyboard would be nowhere. It passes by links: a second Enter
 * would leave the page.
 */
export function leaveField(field: HTMLElement): void {
  const area = field.closest('[role$=dialog]') ?? document
  const isNext = (other: Element) => field.compareDocumentPosition(other) === Node.DOCUMENT_POSITION_FOLLOWING
  const next = controlsIn(area).find((other) => isNext(other) && !other.matches('a') && isStop(other))
  field.blur()
  next?.focus()
}
