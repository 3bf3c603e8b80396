import { BUTTON, controlsIn, isBusy, isInView, isShown, isStop, isUsable } from './controls.ts'
import { DIALOG, FIELD } from './keyPlaces.ts'
import { ITEM, stopOf } from './moveAmongItems.ts'
import { TO_COME } from './toCome.ts'

/** What stands one after the other. `data-entry` marks one that isn't in a list for screen readers. */
const ENTRY = `${ITEM}, [data-entry]`
/** A text whose editor is on its way. */
const READ_ONLY_YET = '[role=textbox][aria-disabled=true]'
const REGION = `main, nav, aside, ${DIALOG}`
/** What holds all of a window or a popup. */
const ROOT = 'body, body > *'

/** Where the focus was. */
export interface Place {
  control: HTMLElement
  /** Around the control. Once that has gone it is empty, and lies where the control stood. */
  gap: Range
  entry: Element | null
  /** Whether it showed the focus: after a press of the mouse it doesn't. */
  hadRing: boolean
}

export function remember(control: HTMLElement): Place {
  const gap = new Range()
  gap.selectNode(control)
  return { control, gap, entry: control.closest(ENTRY), hadRing: control.matches(':focus-visible') }
}

const buttonsIn = (element: Element) => [...element.querySelectorAll<HTMLElement>(BUTTON)].filter(isUsable)

/** What a control is called, without the value that it may show beside its unseen name. */
const labelOf = (control: Element) =>
  control.getAttribute('href') ?? control.ariaLabel ?? (control.querySelector('[data-unseen]') ?? control).textContent

const nameOf = (control: Element) => `${control.tagName} ${labelOf(control)}`

/** What a control shares with the one that takes its place when a list is read again, or with those of other entries. */
const namesakesIn = (elements: readonly Element[], { control }: Place): HTMLElement[] =>
  elements
    .flatMap((element) => [element as HTMLElement, ...controlsIn(element)])
    .filter((each) => nameOf(each) === nameOf(control) && isUsable(each))

/** What is still there around a place, from the innermost outwards, without what holds all of a window or a popup. */
function surroundingsOf({ gap }: Place): Element[] {
  const found: Element[] = []
  for (let each: Node | null = gap.startContainer; each instanceof Element; each = each.parentElement) {
    if (each.matches(ROOT)) break
    if (isShown(each)) found.push(each)
  }
  return found
}

/** The first behind the gap, which may stand in it by now, or else the last before it. */
const nearest = <Each extends Element>(elements: readonly Each[], { gap }: Place): Each | undefined =>
  elements.find((element) => gap.comparePoint(element, 0) > 0) ?? elements.at(-1)

const linkOf = (entry: Element | null) => entry?.querySelector('a[href]')?.getAttribute('href')
const entriesWith = (link: string, area: Element) =>
  [...area.querySelectorAll(`:is(${ENTRY}) a[href="${CSS.escape(link)}"]`)].map((a) => a.closest<HTMLElement>(ENTRY)!)

/** Whether somebody who looks at a control sees what was there before, although it was drawn anew or has moved. */
export function looksTheSame(place: Place, control: Element): boolean {
  const entry = control.closest(ENTRY)
  if (!place.entry || !entry) return nameOf(control) === nameOf(place.control)
  return linkOf(place.entry) ? linkOf(entry) === linkOf(place.entry) : entry.textContent === place.entry.textContent
}

/** The same control of the same record, which has moved to another list. */
function findMoved(place: Place, around: readonly Element[]): HTMLElement | undefined {
  const link = linkOf(place.entry)
  const region = around.find((element) => element.matches(REGION)) ?? around.at(-1)
  if (!link || !region) return undefined
  // Further away it would take the user from what they are looking at.
  return namesakesIn(entriesWith(link, region), place).find((each) => around[0]!.contains(each) || isInView(each))
}

/** What stands in another entry where the control stood in its own. */
function findCounterpart({ control, entry }: Place, other: HTMLElement): HTMLElement | undefined {
  // Some entries are a stop themselves, and have but a button that does something at once.
  const stop = control === stopOf(entry as HTMLElement) ? stopOf(other) : undefined
  if (stop && isUsable(stop)) return stop
  const own = [...entry!.querySelectorAll(BUTTON)]
  const others = buttonsIn(other)
  return others.at(own.indexOf(control) - own.length) ?? others.at(-1)
}

/** The same control of another entry, or what stands in its place there if the whole entry has gone. */
function findNext(place: Place, around: readonly Element[]): HTMLElement | undefined {
  const { entry, gap, control } = place
  if (!entry) return undefined
  const hasGone = !entry.isConnected || !isShown(entry)
  for (const element of around) {
    // Who has written in one entry doesn't want to write in the next, and two entries may have the same title.
    const namesake = !control.matches(FIELD) && control !== entry && nearest(namesakesIn([element], place), place)
    if (namesake) return namesake
    const others = [...element.querySelectorAll<HTMLElement>(ENTRY)].filter(
      (each) => !each.contains(gap.startContainer) && buttonsIn(each).length > 0,
    )
    const next = nearest(others, place)
    const successor = next ? findCounterpart(place, next) : nearest(buttonsIn(element), place)
    if (hasGone && successor) return successor
    if (next || element.matches(REGION)) return undefined
  }
  return undefined
}

/** The first stop of what was on its way: of an editor its text, of a table its first row. */
const findArrived = (content: Element): HTMLElement | undefined =>
  [content as HTMLElement, ...controlsIn(content)].find(
    (each) =>
      each.matches('[contenteditable], :not([tabindex="-1"])') &&
      isUsable(each) &&
      !each.closest('[role=toolbar], [role=columnheader]'),
  )

const findPopup = (around: readonly Element[]) => around.find((element) => element.matches(DIALOG))

/** Where one goes on from what has turned out to be empty: in a popup anywhere behind it, on a page in the next list. */
function findStopBehind({ gap }: Place, around: readonly Element[]): HTMLElement | undefined {
  const isBehind = (element: Element) => gap.comparePoint(element, 0) > 0
  const popup = findPopup(around)
  if (popup) return controlsIn(popup).find((control) => isStop(control) && isBehind(control))
  const entries = around.at(-1)?.querySelectorAll<HTMLElement>(`${ITEM}, ${TO_COME}`) ?? []
  return [...entries]
    .filter(isBehind)
    .map(stopOf)
    .find((stop) => stop && isUsable(stop))
}

/** What stands where the place's content did. Whole screens, cards and popups never take each other's place. */
function findRedrawn({ gap }: Place): Element | undefined {
  const { startContainer, startOffset } = gap
  const redrawn = startContainer.childNodes[startOffset]
  return redrawn instanceof Element && !(startContainer as Element).matches(ROOT) ? redrawn : undefined
}

/** What says there that something is on its way. */
const findLoading = (redrawn: Element | undefined): HTMLElement | undefined =>
  redrawn && [redrawn as HTMLElement, ...controlsIn(redrawn)].find((each) => each.matches(TO_COME))

/**
 * Who has the focus after a control: itself, what was drawn anew in its place, or the same control of the next entry.
 * Nobody yet (`null`) while it is disabled or its list is being read, and `undefined` if it has gone for good.
 */
function findSuccessor(place: Place): HTMLElement | null | undefined {
  const { control } = place
  if (isUsable(control)) return control
  if (isShown(control)) return isBusy(control) ? null : undefined
  const around = surroundingsOf(place)
  if (around.length === 0) return undefined
  const redrawn = findRedrawn(place)
  const loading = findLoading(redrawn)
  if (control.matches(`[role=status], ${READ_ONLY_YET}`)) {
    const arrived = redrawn && findArrived(redrawn)
    return arrived ?? (!redrawn || loading ? null : findStopBehind(place, around))
  }
  const successor = findMoved(place, around) ?? (redrawn && namesakesIn([redrawn], place)[0])
  if (successor) return successor
  return loading && buttonsIn(redrawn!).length === 0 ? null : findNext(place, around)
}

/** What has replaced a button by its press. A form that was sent leads back instead. */
function findReplacement(place: Place, added: WeakSet<Node>): Element[] {
  const replacement: Element[] = []
  let next = place.control.matches(BUTTON) && !place.control.closest('form') ? findRedrawn(place) : null
  for (; next && added.has(next); next = next.nextElementSibling) replacement.push(next)
  return replacement
}

/** The link to the page that one has come to by it. */
const findCurrentLink = (place: Place): HTMLElement | undefined =>
  namesakesIn(surroundingsOf(place).slice(0, 1), place).find((each) => each.matches('a[aria-current=page]'))

/** Back on the list above a page: the entry that leads there, if it is in view. */
function findWayBack(from = ''): HTMLElement | undefined {
  if (!from.startsWith(`${location.pathname}/`)) return undefined
  const page = document.querySelector('main')
  return page
    ? entriesWith(from, page)
        .map(stopOf)
        .find((stop) => stop && isInView(stop))
    : undefined
}

/** For what has gone for good: the button or link nearest to it. */
function findNearest(place: Place): HTMLElement | undefined {
  for (const element of surroundingsOf(place)) {
    const button = nearest(buttonsIn(element), place)
    if (button) return button
    if (element.matches(REGION)) break
  }
  return undefined
}

/**
 * Where the keyboard goes on from the places that it had, the last one first. `added` has come into the page since. Nowhere
 * yet (`null`) while that is still on its way.
 */
export function findNextPlace(places: readonly Place[], added: WeakSet<Node>): HTMLElement | null | undefined {
  let replacement: Element[] = []
  const arrived = () => replacement.map(findArrived).find(Boolean)
  // What is behind a popup waits until that has closed.
  const popup = places[0] && findPopup(surroundingsOf(places[0]))
  for (const place of places) {
    if (popup && !popup.contains(place.gap.startContainer)) continue
    const successor = findSuccessor(place)
    if (successor === undefined) {
      if (replacement.length === 0) replacement = findReplacement(place, added)
    } else if (!successor || replacement.some((each) => each.contains(successor))) return successor
    else return arrived() ?? successor
  }
  return arrived() ?? places.map(findNearest).find(Boolean)
}

/** The same on a new page, whose top is the place for whoever came by none of its links. */
export const findPlaceOnPage = (last: Place | undefined, lastPage?: string) =>
  (last && findCurrentLink(last)) ?? findWayBack(lastPage)

/** Who has the focus while nothing else is there to have it, or until that comes. */
export function findStandIn(places: readonly Place[], isToCome: boolean): HTMLElement | null {
  // A question that has just been answered stands before the dialog that has asked it.
  const around = places.map(surroundingsOf).find((elements) => elements.length > 0)
  const popup = around && findPopup(around)
  if (popup) return popup as HTMLElement
  // While a control is busy the browser still knows where Tab goes on from.
  if (!isToCome) return document.querySelector('main')
  const gone = places.filter(({ control }) => !isShown(control))
  return gone.map((place) => findLoading(findRedrawn(place))).find(Boolean) ?? null
}
