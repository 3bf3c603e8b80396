import { isInView } from './controls.ts'
import { DIALOG, FIELD, isFree, LOADING, type KeyPress } from './keyPlaces.ts'
import { ITEM, stopOf } from './moveAmongItems.ts'

/** What is listed before its answer belongs to another text. */
const SEARCH = '[type=search]:not([aria-busy=true])'
const PAGE = `main, ${DIALOG}`
/** What stands above a page's list, or folds a part of it, and has no use for the arrow key that leads there. */
const ABOVE = `:is(${PAGE}) :is([role=tab], a, button:not([role], [aria-haspopup=menu])):not([data-scroller] *, :is(${ITEM}) *),
  main button[aria-expanded]:not([aria-haspopup])`

/** What holds the list into which the arrow key leads from a place: after a navigation a region has the focus itself. */
function findArea(place: Element): Element | null {
  if (place.matches('[data-region], [data-scroller]')) return place
  if (place.matches('[role=columnheader] *')) return place.closest('[role=table]')
  return place.matches(`${SEARCH}, ${ABOVE}`) ? place.closest(PAGE) : null
}

export const scrollersIn = (area: Element) =>
  area.matches('[data-scroller], [role=table]')
    ? [area as HTMLElement]
    : [...area.querySelectorAll<HTMLElement>('[data-scroller]')]

/** Where a list begins in view below a place, or what stands there while its items are on their way. */
function findEntry(place: Element, area: Element): HTMLElement | null {
  const isBelow = (part: Element) => (place.compareDocumentPosition(part) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0
  for (const scroller of scrollersIn(area)) {
    const parts = [...scroller.querySelectorAll<HTMLElement>(`${ITEM}, ${FIELD}, ${LOADING}`)].filter(isBelow)
    const stops = parts.flatMap((part) => (part.matches(FIELD) ? part : (stopOf(part) ?? [])))
    // What begins with a field is read rather than gone through.
    if (stops[0] && !stops[0].matches(FIELD)) return stops.find(isInView) ?? stops[0]
  }
  return area.querySelector(LOADING)
}

/** From a region, its search, the buttons above its list or its columns the arrow key leads into that. */
export function enterList(event: KeyPress): void {
  const place = event.target as Element
  const area = event.key === 'ArrowDown' && isFree(event) ? findArea(place) : null
  const entry = area && findEntry(place, area)
  if (!entry) return
  event.preventDefault()
  entry.focus()
}
