import { controlsIn, isBusy, isInView, isShown, isStop, isUsable } from './controls.ts'
import { goOnIn } from './goOnIn.ts'
import { BUSY, DIALOG, FIELD, LOADING, TEXT } from './keyPlaces.ts'
import { ITEM, stopOf } from './moveAmongItems.ts'

/** What stands one after the other. `data-entry` marks one that isn't in a list for screen readers, or names its record. */
const ENTRY = `${ITEM}, [data-entry]`
const REGION = `main, nav, aside, ${DIALOG}`
/** What lies over the page has a place of its own: once that is closed, one goes on below it. */
const LAYER = `body, ${DIALOG}, [role=menu], [role=listbox]`
/** What holds all of a window or a popup. */
const ROOT = 'body, body > *'
/** What stands where a text is loading. */
const STAND_IN = `${LOADING}, [role=textbox]${BUSY}`
const TOOLS = '[role=toolbar], [role=columnheader]'

/** Where the focus was. */
interface Place {
  control: HTMLElement
  /** Around the control. Once that has gone it is empty, and lies where the control stood. */
  gap: Range
  entry: HTMLElement | null
  layer: Element
  /** Whether it showed the focus: after a press of the mouse it doesn't. */
  hadRing: boolean
  page: string | undefined
  /** Whether the user has pressed elsewhere since. */
  wasLeft?: boolean
  /** What one comes back to: the field in which one was writing, or the button that a field has replaced. */
  before?: Place
}

/** What one comes back to from a control that has the focus after another one. */
function findWayBack(last: Place, control: HTMLElement): Place | undefined {
  if (last.control === control) return last.before
  if (isUsable(last.control)) return last.control.matches(FIELD) ? { ...last, before: undefined } : undefined
  return control.matches(`${FIELD}, ${LOADING}`) ? last : undefined
}

function remember(control: HTMLElement, last: Place | undefined): Place {
  const gap = new Range()
  gap.selectNode(control)
  return {
    control,
    gap,
    entry: control.closest<HTMLElement>(ENTRY),
    layer: control.closest(LAYER)!,
    hadRing: control.matches(':focus-visible'),
    page: currentPage(),
    before: last && findWayBack(last, control),
  }
}

/** What is still there around a place, from the innermost outwards to the region that it was in. */
function surroundingsOf({ gap }: Place): Element[] {
  const found: Element[] = []
  for (let each = gap.startContainer as Element | null; each && !each.matches(ROOT); each = each.parentElement) {
    if (isShown(each)) found.push(each)
    if (each.matches(REGION)) break
  }
  return found
}

/** What a control is called, without the value that it may show beside its unseen name. */
const nameOf = (control: Element) =>
  `${control.tagName} ${control.ariaLabel ?? (control.querySelector('[data-unseen]') ?? control).textContent}`

const recordOf = (entry: HTMLElement | null) =>
  entry && (entry.dataset.entry || (entry.querySelector('a[href]')?.getAttribute('href') ?? entry.textContent))

/** The first behind the gap, which may stand in it by now, or else the last before it. */
const nearest = (elements: readonly HTMLElement[], { gap }: Place) =>
  elements.find((element) => gap.comparePoint(element, 0) > 0) ?? elements.at(-1)

/** The same control of the same record, which was drawn anew or has moved. */
function findSame(place: Place, around: readonly Element[]): HTMLElement | undefined {
  const { control, entry } = place
  const isSame = (other: Element) =>
    nameOf(other) === nameOf(control) &&
    isUsable(other) &&
    recordOf(other.closest<HTMLElement>(ENTRY)) === recordOf(entry)
  const found = control.matches(LOADING) ? [] : controlsIn(around.at(-1)!).filter(isSame)
  // Further away it would take the user from what they are looking at.
  return nearest(
    found.filter((each) => around[0]!.contains(each) || isInView(each)),
    place,
  )
}

/** The row or link of an entry, or else the entry itself: its buttons may act at once. */
function rowOf(entry: HTMLElement): HTMLElement {
  const stop = stopOf(entry)
  if (stop && !stop.matches('button:not([aria-haspopup])')) return stop
  entry.tabIndex = -1
  return entry
}

/** What stands next to a place: of an entry its row, of an editor its text. */
function findNearest(place: Place, around: readonly Element[]): HTMLElement | undefined {
  const isBeside = (control: Element) => control.closest(TOOLS)?.contains(place.gap.startContainer) !== false
  for (const area of around) {
    const control = nearest(
      controlsIn(area).filter((each) => isStop(each) && isBeside(each)),
      place,
    )
    const entry = control?.closest<HTMLElement>(ENTRY)
    // Where letters are commands they would change a record to which nobody has come.
    if (place.entry && entry !== place.entry && entry?.querySelector('[data-key]')) return undefined
    if (control) return entry && control.matches('button') ? rowOf(entry) : control
  }
  return undefined
}

/**
 * Where the keyboard goes on: at the same control, also if it was drawn anew or has moved with its record, else at what
 * stands next to it. Nowhere yet (`null`) while the control is only disabled, and `undefined` if nothing is left there.
 */
function findNext(place: Place): HTMLElement | null | undefined {
  const { control, entry, gap, before } = place
  if (isUsable(control)) return control
  if (isShown(control) && isBusy(control)) return null
  const around = surroundingsOf(place)
  // Whole screens, cards and popups never take each other's place.
  if (around.length === 0) return undefined
  const redrawn = gap.startContainer.childNodes[gap.startOffset]
  const isLoading = (each: Element) => each.matches(LOADING)
  const hasEntryGone = entry !== null && !isShown(entry)
  return (
    findSame(place, around) ??
    (redrawn instanceof HTMLElement ? [redrawn, ...controlsIn(redrawn)].find(isLoading) : undefined) ??
    (before && !hasEntryGone ? findNext(before) : findNearest(place, around))
  )
}

/** On a new page only the link that has led there keeps the focus, if that page shows it too. */
function findCurrentLink(place: Place): HTMLElement | undefined {
  const around = surroundingsOf(place)
  const link = around.length > 0 ? findSame(place, around) : undefined
  return link?.matches('[aria-current=page]') ? link : undefined
}

/** The app says there which page is shown: a window's address changes while the last page is still there. */
const currentPage = () => document.body.dataset.page

/**
 * A control that is disabled, drawn anew with its list or removed with its entry takes the keyboard's place with it: the next
 * keys would go nowhere. For a whole window: finds where one goes on, unless the user has gone elsewhere.
 */
export function returnLostFocus(): () => void {
  const listening = new AbortController()
  const { signal } = listening
  /** Where the focus was last in each open layer, the uppermost first. */
  let places: Place[] = []
  let check: ReturnType<typeof setTimeout> | undefined

  const findPlace = () => places.find(({ layer }) => isShown(layer) && !layer.matches('[data-closed]'))
  // A popup has the focus itself once what had it there has gone.
  const isLost = (place = findPlace()) => {
    const { activeElement } = document
    return activeElement === document.body || (activeElement === place?.layer && activeElement !== place.control)
  }
  const giveBack = () => {
    check = undefined
    const place = findPlace()
    const isNewPage = place?.page !== currentPage()
    if (!isLost(place) || (place?.wasLeft && !isNewPage)) return
    const next = place && (isNewPage ? findCurrentLink(place) : findNext(place))
    const popup = place?.layer.closest<HTMLElement>(DIALOG)
    // On a page the browser still knows where Tab goes on from.
    if (next === null && !popup) return
    const target = next ?? popup ?? document.querySelector('main')
    // In a text that has only now loaded the caret would stand before the first word.
    if (next?.matches(TEXT) && place!.control.matches(STAND_IN)) return goOnIn(next)
    // A ring around all of a page would say nothing.
    target?.focus({ preventScroll: true, focusVisible: next ? place!.hadRing : false })
  }
  // Popups and lists that know better where the focus belongs come first.
  const look = () => {
    if (!signal.aborted && isLost()) check ??= setTimeout(giveBack)
  }
  const changes = new MutationObserver(look)
  changes.observe(document.body, { childList: true, subtree: true, attributeFilter: ['disabled', 'inert'] })

  const follow = ({ target }: FocusEvent) => {
    const control = target as HTMLElement
    // Who hears of it first may have removed it already.
    if (!control.isConnected) return
    const layer = control.closest(LAYER)!
    const last = places.find((place) => place.layer === layer)
    // Who presses a popup may want to select its text.
    if (control === layer && last && !control.matches(':active')) return look()
    places = [remember(control, last), ...places.filter((other) => other !== last && isShown(other.layer))]
  }
  const leave = () => {
    const place = findPlace()
    if (place && isLost(place)) place.wasLeft = true
  }
  const handleLeft = () => {
    // Some fields send the focus away themselves when they are done, and a press of the mouse beside all takes it away.
    if (document.activeElement === document.body && places[0] && isUsable(places[0].control)) leave()
    look()
  }
  document.addEventListener('focusin', follow, { signal })
  document.addEventListener('focusout', () => queueMicrotask(handleLeft), { signal })
  document.addEventListener('pointerdown', leave, { signal, capture: true })
  return () => {
    listening.abort()
    changes.disconnect()
    clearTimeout(check)
  }
}
