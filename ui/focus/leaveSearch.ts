import { ITEM, stopOf } from './moveAmongItems.ts'

/** A search field leads on to what was found below it. */
export function leaveSearch(
  event: Pick<KeyboardEvent, 'key' | 'target' | 'defaultPrevented' | 'preventDefault'>,
): void {
  const field = event.target as Element
  if (event.key !== 'ArrowDown' || event.defaultPrevented || !field.matches('[type=search]')) return
  const entries = field.closest('main, [role$=dialog]')?.querySelectorAll<HTMLElement>(`[data-scroller] :is(${ITEM})`)
  const isBehind = (entry: Element) => (field.compareDocumentPosition(entry) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0
  const stop = [...(entries ?? [])].filter(isBehind).map(stopOf).find(Boolean)
  if (!stop) return
  event.preventDefault()
  stop.focus()
}
