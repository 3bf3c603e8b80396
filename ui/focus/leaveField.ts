// No links: a second Enter would leave the page.
const STOPS = 'button, input, textarea, select, [tabindex], [contenteditable=true]'

const isStop = (element: HTMLElement) =>
  element.getAttribute('tabindex') !== '-1' &&
  !element.matches(':disabled, [aria-hidden=true]') &&
  element.checkVisibility()

/** Ends typing as the Tab key does: after `blur()` alone the keyboard would be nowhere. */
export function leaveField(field: HTMLElement): void {
  const area = field.closest('[role$=dialog]') ?? document
  const isNext = (other: Element) => field.compareDocumentPosition(other) === Node.DOCUMENT_POSITION_FOLLOWING
  const next = [...area.querySelectorAll<HTMLElement>(STOPS)].find((other) => isNext(other) && isStop(other))
  field.blur()
  next?.focus()
}
