import { ITEM } from './moveAmongItems.ts'

/** How far all that it stands in is scrolled. */
function scrollOf(item: Element): number {
  let sum = 0
  for (let each = item.parentElement; each; each = each.parentElement) sum += each.scrollTop + each.scrollLeft
  return sum
}

/**
 * For a whole window: where the item of a list that has the focus is taken to another place, as it was changed in a sorted
 * list or others have come above it, the user goes along.
 */
export function keepFocusInView(): () => void {
  const listening = new AbortController()
  let scrolledTo = 0
  const sight = new IntersectionObserver(([entry]) => {
    const { isIntersecting, target } = entry!
    const hasMoved = !isIntersecting && scrollOf(target) === scrolledTo
    if (hasMoved && target.contains(document.activeElement)) target.scrollIntoView({ block: 'nearest' })
    scrolledTo = scrollOf(target)
  })
  const follow = ({ target }: FocusEvent) => {
    const item = (target as Element).closest(ITEM)
    sight.disconnect()
    if (item) sight.observe(item)
  }
  document.addEventListener('focusin', follow, { signal: listening.signal })
  return () => {
    listening.abort()
    sight.disconnect()
  }
}
