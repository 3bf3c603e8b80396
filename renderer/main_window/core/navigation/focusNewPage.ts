import type { AnyRouter } from '@tanstack/react-router'

/** What is open over a page keeps the focus. */
const ELSEWHERE = 'main, [role$=dialog], [role=menu], [role=listbox]'

const isOutside = (element: Element | null) => element !== null && !element.closest(ELSEWHERE)

/** A link that is followed, or a button that is busy because it makes the page. */
const OPENER = 'a[href], [aria-disabled=true]'

/**
 * Who follows a link beside the page, or in a menu or popover that gives the focus back to its button, goes on in the page
 * that it leads to.
 */
export function focusNewPage(router: AnyRouter): void {
  // A ring around all of a page would say nothing.
  const enter = () => document.querySelector('main')?.focus({ preventScroll: true, focusVisible: false })
  let arriving = new AbortController()

  router.subscribe('onBeforeLoad', ({ fromLocation, pathChanged }) => {
    arriving.abort()
    if (!fromLocation || !pathChanged) return
    arriving = new AbortController()
    const { signal } = arriving
    const active = document.activeElement
    if (active?.matches(OPENER) && isOutside(active)) enter()
    const stop = () => arriving.abort()
    for (const action of ['keydown', 'pointerdown']) window.addEventListener(action, stop, { signal, capture: true })
    window.addEventListener('focusin', ({ target }) => isOutside(target as Element) && enter(), { signal })
  })
  // What the router draws next is the page. Whatever looks for a lost focus goes by it.
  router.subscribe('onBeforeRouteMount', ({ toLocation }) => {
    document.body.dataset.page = toLocation.pathname
  })
}
