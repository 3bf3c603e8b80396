import { scrollersIn } from '../focus/enterList.ts'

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

/** After a navigation a region has the focus itself: keys that scroll are meant for what scrolls in it. */
export function scrollRegion({ key, target, defaultPrevented }: KeyboardEvent): void {
  const place = target as Element
  if (defaultPrevented || !SCROLL_KEYS.has(key) || !place.matches('[data-region]')) return
  // The browser then scrolls what has the focus. A ring around all of a page would say nothing.
  scrollersIn(place)
    .find(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight)
    ?.focus({ preventScroll: true, focusVisible: false })
}
