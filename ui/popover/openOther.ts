import { DIALOG } from '../focus/keyPlaces.ts'
import { ITEM } from '../focus/moveAmongItems.ts'

/** What a menu or list lays over the page while it is open. A dialog's backdrop, which is marked too, isn't that. */
const COVER = '[data-base-ui-inert]:not([data-open])'
/**
 * A popover lays nothing over the page: beside it buttons and fields work at once, but rows don't open. A hint, which is no
 * dialog, stays open and changes nothing.
 */
const ROW_BESIDE = `body:has(${DIALOG}[data-open]) [data-base-ui-inert] :is(${ITEM}):not(nav *)`

/**
 * While a menu or list is open a press beside it only closes it, so that nobody follows a link by that. But who presses the
 * button of another one wants to see it at once. For a whole window.
 */
export function openOther(): () => void {
  const listening = new AbortController()
  const { signal } = listening
  let other: HTMLElement | null | undefined
  let isRowBeside = false
  const find = ({ target, clientX, clientY }: PointerEvent) => {
    const isCovered = (target as Element).matches(COVER)
    const pressed = isCovered && document.elementsFromPoint(clientX, clientY).find((each) => !each.matches(COVER))
    other = pressed ? pressed.closest<HTMLElement>('[aria-haspopup]:not(:disabled)') : undefined
    isRowBeside = (target as Element).closest(`button, input, ${ROW_BESIDE}`)?.matches(ROW_BESIDE) ?? false
  }
  const open = (event: MouseEvent) => {
    const button = other
    other = undefined
    // The first one closes with the same press.
    if (button) setTimeout(() => button.click())
    if (isRowBeside) event.preventDefault()
    isRowBeside = false
  }
  window.addEventListener('pointerdown', find, { signal, capture: true })
  window.addEventListener('click', open, { signal, capture: true })
  return () => listening.abort()
}
