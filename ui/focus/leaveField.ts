const STOPS = 'a[href], button, input, textarea, select, [tabindex], [contenteditable=true]'

/** Whether the Tab key stops at it. */
export const isStop = (element: HTMLElement) =>
  element.getAttribute('tabindex') !== '-1' &&
  !element.matches(':disabled, [aria-hidden=true]') &&
  element.checkVisibility()

/** What may be a stop: asking each is dear on a long page. */
export const controlsIn = (area: ParentNode) => [...area.querySelectorAll<HTMLElement>(STOPS)]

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
