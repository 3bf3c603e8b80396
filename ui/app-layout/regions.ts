import { hasControl, isInView } from '../focus/lostPlace.ts'
import { ITEM, stopOf, TO_COME } from '../focus/moveAmongItems.ts'

/** Marks a part of the window that F6 leads to; it takes the focus itself, and Tab goes on inside. */
export const region = { 'data-region': '', tabIndex: -1 } as const

/** Moves the focus to the next part of the window, or with Shift to the one before. */
export function focusNextRegion(event: KeyboardEvent): void {
  if (event.key !== 'F6' || event.ctrlKey || event.altKey || event.metaKey) return
  const regions = [...document.querySelectorAll<HTMLElement>('[data-region]')].filter((each) =>
    each.checkVisibility({ visibilityProperty: true }),
  )
  if (!regions.length) return
  event.preventDefault()
  const current = regions.findLastIndex((each) => each.contains(document.activeElement))
  const next = event.shiftKey ? (current < 0 ? -1 : current - 1) : current + 1
  regions.at(next % regions.length)?.focus()
}

const SCROLL_KEYS = new Set(['PageDown', 'PageUp', ' ', 'Home', 'End', 'ArrowDown', 'ArrowUp'])

const FIELD = 'input, textarea, [role=textbox]'

const scrollersOf = (place: HTMLElement) =>
  place.matches('[data-scroller]') ? [place] : [...place.querySelectorAll<HTMLElement>('[data-scroller]')]

/** Where a list begins in view, or will. A page that begins with a field is read rather than gone through. */
function findFirstEntry(scroller: HTMLElement): HTMLElement | undefined {
  const stops = [...scroller.querySelectorAll<HTMLElement>(`${ITEM}, ${FIELD}, ${TO_COME}`)].flatMap((part) =>
    part.matches(FIELD) ? part : (stopOf(part) ?? []),
  )
  return stops[0]?.matches(FIELD) ? undefined : (stops.find(isInView) ?? stops[0])
}

const PLACE = '[data-region], [data-scroller]'
/** Buttons and tabs above a page's list, which have no use for the arrow key that leads there. */
const ABOVE = 'main :is([role=tab], button:not([role], [aria-haspopup=menu])):not([data-scroller] *)'

/** Where the arrow key leads into a list from: a region that has the focus itself, or the page below its buttons. */
const findPlace = (target: HTMLElement) =>
  target.matches(PLACE) ? target : target.matches(ABOVE) ? target.closest('main') : null

/** Whether the list into which the arrow key leads is still on its way. */
export function isEntryToCome(target: HTMLElement): boolean {
  const place = findPlace(target)
  if (!place) return false
  const entry = scrollersOf(place).map(findFirstEntry).find(Boolean) ?? place.querySelector(TO_COME)
  return entry ? entry.matches(TO_COME) : !hasControl(place)
}

/**
 * After a navigation a region has the focus itself. The arrow key then leads into its list, as it does from the buttons above
 * that, and other keys that scroll are meant for what scrolls in it.
 */
export function enterRegion(event: KeyboardEvent): void {
  const { key, defaultPrevented } = event
  const target = event.target as HTMLElement
  const place = findPlace(target)
  if (defaultPrevented || !SCROLL_KEYS.has(key) || !place) return
  const scrollers = scrollersOf(place)
  const entry = key === 'ArrowDown' && scrollers.map(findFirstEntry).find(Boolean)
  if (entry) {
    event.preventDefault()
    return entry.focus()
  }
  if (place !== target) return
  // The browser then scrolls what has the focus. A ring around all of a page would say nothing.
  scrollers
    .find(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight)
    ?.focus({ preventScroll: true, focusVisible: false })
}
