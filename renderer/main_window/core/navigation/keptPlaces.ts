import type { AnyRouter, ParsedLocation } from '@tanstack/react-router'
import { ITEM, stopOf } from '~/ui/focus/moveAmongItems.ts'

/** Where the user was on a page when they left it. */
interface Place {
  scrolled: { top: number; left: number }[]
  /** The link that led away and, in case its item has gone by then, those of its neighbours. */
  links: string[]
}

/** What a page shows may come late, in ms. */
const PATIENCE = 5000

/** Differs also between visits of the same address. */
const visitOf = ({ state }: ParsedLocation) => state.__TSR_key ?? ''

const findScrollers = () => [...document.querySelectorAll('main [data-keep-place]')]

/** The last of an item's links is its name. */
const findLink = (href: string) =>
  [...document.querySelectorAll<HTMLElement>(`main a[href="${CSS.escape(href)}"]`)].at(-1)

function readPlace(href: string): Place {
  const item = findLink(href)?.closest('li, [role=listitem], [role=row]')
  const neighbours = [item?.nextElementSibling, item?.previousElementSibling]
  return {
    scrolled: findScrollers().map(({ scrollTop: top, scrollLeft: left }) => ({ top, left })),
    links: [href, ...neighbours.flatMap((each) => each?.querySelector('a[href]')?.getAttribute('href') ?? [])],
  }
}

/** False as long as something that belongs there is missing. */
function goTo({ scrolled, links }: Place): boolean {
  const scrollers = findScrollers()
  for (const [index, place] of scrolled.entries()) scrollers[index]?.scrollTo(place)
  const link = links.map(findLink).find(Boolean)
  const target = stopOf(link?.closest<HTMLElement>(ITEM) ?? undefined) ?? link
  if (!target || scrolled.some(({ top }, index) => Math.abs((scrollers[index]?.scrollTop ?? 0) - top) > 1)) return false
  // Who has pressed the window's button to come here may want to press it again, and who comes back to a chat, to write.
  if (document.activeElement?.matches('body, main, main :not(textarea)')) target.focus({ preventScroll: true })
  return true
}

/** Goes there as soon as the page has what it needs, unless the user has begun to do something else. */
function returnTo(place: Place): () => void {
  const observer = new MutationObserver(() => goTo(place) && stop())
  const timer = setTimeout(() => stop(), PATIENCE)
  const actions = ['wheel', 'pointerdown', 'keydown']
  const stop = () => {
    observer.disconnect()
    clearTimeout(timer)
    for (const action of actions) window.removeEventListener(action, stop, true)
  }
  for (const action of actions) window.addEventListener(action, stop, true)
  observer.observe(document.body, { childList: true, subtree: true })
  return stop
}

/** Who goes up to a list comes to the item from which they come. */
const placeAbove = ({ pathname, href }: ParsedLocation, above: ParsedLocation): Place | undefined =>
  pathname.startsWith(`${above.pathname}/`) ? { scrolled: [], links: [href] } : undefined

/** Back and forward lead to where the user was on a page, not to its beginning. */
export function keepPlaces(router: AnyRouter): void {
  const places = new Map<string, Place>()
  let stop = () => {}
  router.subscribe('onBeforeLoad', ({ fromLocation, toLocation }) => {
    stop()
    if (fromLocation) places.set(visitOf(fromLocation), readPlace(toLocation.href))
  })
  // What the router draws next is the page.
  router.subscribe('onBeforeRouteMount', ({ toLocation, fromLocation }) => {
    if (!fromLocation || visitOf(fromLocation) === visitOf(toLocation)) return
    const place = places.get(visitOf(toLocation)) ?? placeAbove(fromLocation, toLocation)
    if (place) stop = returnTo(place)
  })
}
