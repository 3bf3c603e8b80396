import { controlsIn, isStop } from './controls.ts'
import { DIALOG } from './keyPlaces.ts'

/** Behind an open popup: the control leads on from there to what follows the popup's button, and closes it. */
const POPUP_END = '[data-base-ui-focus-guard]'

/**
 * Ends typing as the Tab key does: after `blur()` alone the keyboard would be nowhere. It passes by links: a second Enter
 * would leave the page.
 */
export function leaveField(field: HTMLElement): void {
  const area = field.closest(DIALOG) ?? document
  const isNext = (other: Element) => field.compareDocumentPosition(other) === Node.DOCUMENT_POSITION_FOLLOWING
  const next = controlsIn(area).find(
    (other) => isNext(other) && !other.matches('a') && (isStop(other) || other.matches(POPUP_END)),
  )
  if (next) next.focus()
  else field.blur()
}
