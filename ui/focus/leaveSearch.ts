import { ITEM, stopOf, TO_COME } from './moveAmongItems.ts'

const SEARCH = '[type=search]'

/** The first entry below a search field, or what stands there while they are on their way. */
function findResult(field: Element): HTMLElement | undefined {
  const area = field.closest('main, [role$=dialog]')
  const entries = area?.querySelectorAll<HTMLElement>(`[data-scroller] :is(${ITEM}, ${TO_COME})`) ?? []
  const isBehind = (entry: Element) => (field.compareDocumentPosition(entry) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0
  const stops = [...entries].filter(isBehind).map((entry) => (entry.matches(TO_COME) ? entry : stopOf(entry)))
  return stops.find(Boolean)
}

export const isResultToCome = (field: Element) => field.matches(SEARCH) && findResult(field)?.matches(TO_COME) === true

/** A search field leads on to what was found below it. */
export function leaveSearch(
  event: Pick<KeyboardEvent, 'key' | 'target' | 'defaultPrevented' | 'preventDefault'>,
): void {
  const field = event.target as Element
  if (event.key !== 'ArrowDown' || event.defaultPrevented || !field.matches(SEARCH)) return
  const result = findResult(field)
  if (!result) return
  event.preventDefault()
  result.focus()
}
