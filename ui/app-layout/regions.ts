import { isPlain } from '../focus/keyPlaces.ts'

/** Marks a part of the window that F6 leads to; it takes the focus itself, and Tab goes on inside. */
export const region = { 'data-region': '', tabIndex: -1 } as const

const TOASTS = '[data-toasts]:has([role$=dialog])'

/** Moves the focus to the next part of the window, or with Shift to the one before. */
export function focusNextRegion(event: KeyboardEvent): void {
  if (event.key !== 'F6' || !isPlain(event)) return
  const toasts = document.querySelector(TOASTS)
  // They take the key themselves, and lead back to where it was pressed once they are closed.
  if (toasts && !toasts.contains(document.activeElement)) return
  event.stopImmediatePropagation()
  const regions = [...document.querySelectorAll<HTMLElement>('[data-region]')].filter((each) =>
    each.checkVisibility({ visibilityProperty: true }),
  )
  if (!regions.length) return
  event.preventDefault()
  const current = regions.findLastIndex((each) => each.contains(document.activeElement))
  const next = event.shiftKey ? (current < 0 ? -1 : current - 1) : current + 1
  const region = regions.at(next % regions.length)!
  // Who comes to it by a press beside everything, or with a new page, sees no ring around it.
  region.dataset.region = 'ring'
  for (const end of ['blur', 'pointerdown']) {
    region.addEventListener(end, () => (region.dataset.region = ''), { once: true })
  }
  region.focus()
}
