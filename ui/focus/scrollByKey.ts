import { scrollersIn } from './enterList.ts'
import { DIALOG, isPlain } from './keyPlaces.ts'

const SCROLL_KEYS = new Set(['PageDown', 'PageUp', ' ', 'Home', 'End', 'ArrowDown', 'ArrowUp'])
const WRITTEN_IN = '[type=search], textarea'
const STEPS: Partial<Record<string, 1 | -1>> = { PageDown: 1, PageUp: -1 }
/** As much of the last page stays in view as when the browser turns it. */
const PAGE = 0.875

const isLongerThanShown = ({ scrollHeight, clientHeight }: Element) => scrollHeight > clientHeight

/** What scrolls in, around or beside a place. */
function findScroller(place: Element): HTMLElement | undefined {
  for (let each: Element | null = place; each; each = each.parentElement) {
    const found: HTMLElement | undefined = scrollersIn(each).find(isLongerThanShown)
    if (found || each.matches(`[data-region], ${DIALOG}`)) return found
  }
  return undefined
}

/**
 * After a navigation a region has the focus itself: keys that scroll are meant for what scrolls in it. And who writes a
 * message or has searched turns the pages of the conversation or the results without leaving the field.
 */
export function scrollByKey(event: KeyboardEvent): void {
  const { key, shiftKey, defaultPrevented } = event
  const place = event.target as Element
  if (defaultPrevented) return
  if (place.matches('[data-region]') && SCROLL_KEYS.has(key)) {
    // The browser then scrolls what has the focus. A ring around all of a page would say nothing.
    findScroller(place)?.focus({ preventScroll: true, focusVisible: false })
  }
  const step = place.matches(WRITTEN_IN) && isPlain(event) && !shiftKey ? STEPS[key] : undefined
  // In a text that is longer than its field they move the caret.
  const scroller = step && !isLongerThanShown(place) ? findScroller(place) : undefined
  if (!scroller) return
  event.preventDefault()
  scroller.scrollBy({ top: step! * PAGE * scroller.clientHeight })
}
