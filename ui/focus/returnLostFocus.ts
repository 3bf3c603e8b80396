import { controlsIn, isStop, isUsable } from './controls.ts'
import { DIALOG } from './keyPlaces.ts'
import { findNextPlace, findPlaceOnPage, findStandIn, looksTheSame, remember, type Place } from './lostPlace.ts'
import { markReturned, markUnseen } from './strayKeys.ts'

const LONGEST_PATH = 20

/** The app says there which page is shown: a window's address changes while the last page is still there. */
const currentPage = () => document.body.dataset.page

let check: ReturnType<typeof setTimeout> | undefined

/** The next keys are for what gets the focus in a moment. */
export const isFocusReturning = () => check !== undefined && document.activeElement === document.body

/**
 * A control that is disabled during its own request, drawn anew with its list or removed with its entry takes the
 * keyboard's place with it: the next keys would go nowhere. For a whole window: it gets the focus back as soon as it can
 * have it, or else what has taken its place, the next entry, or where the focus came from, unless the user has gone
 * elsewhere. Until then the loading state in its place has it, or the popup or page around it.
 */
export function returnLostFocus(): () => void {
  const listening = new AbortController()
  const { signal } = listening
  /** Where the focus has been on this page, the last place first. */
  let places: Place[] = []
  // The first page, too, begins in its main part.
  let lastPage: string | undefined = ''
  let hasLeft = false
  /** The page scrolls to where the keyboard goes on, but not away from what somebody has scrolled to. */
  let hasScrolled = false
  let standIn: HTMLElement | null = null

  /** What has come into the page since the focus has moved last. */
  let added = new WeakSet<Node>()
  /** Stays so when one comes back before anything else has had the focus: what was there has gone all the same. */
  let hasLeftPage = false
  const isNewPage = () => (hasLeftPage ||= lastPage !== currentPage())
  const isLost = () => {
    const { activeElement } = document
    if (activeElement !== document.body) return activeElement === standIn
    return isNewPage() || (places.length > 0 && !hasLeft)
  }
  const giveBack = () => {
    check = undefined
    if (!isLost()) return
    const target = isNewPage() ? findPlaceOnPage(places[0], lastPage) : findNextPlace(places, added)
    if (target) {
      const [last] = places
      const isSame = target === last?.control
      const isOther = last !== undefined && !isSame && !isNewPage() && !looksTheSame(last, target)
      target.focus({ preventScroll: isSame || hasScrolled, focusVisible: last?.hadRing })
      if (isOther) markUnseen(last.control)
    } else if (document.activeElement === document.body) {
      standIn = findStandIn(places, target === null)
      // A ring around all of a page would say nothing.
      standIn?.focus({ preventScroll: true, focusVisible: false })
    }
  }
  // Popups and lists that know better where the focus belongs come first.
  const look = () => {
    if (signal.aborted || check || !isLost()) return
    check = setTimeout(giveBack)
  }
  const changes = new MutationObserver((records) => {
    for (const { addedNodes } of records) addedNodes.forEach((node) => added.add(node))
    look()
  })
  const attributeFilter = ['disabled', 'inert']
  changes.observe(document.body, { childList: true, subtree: true, attributes: true, attributeFilter })

  /** A dialog takes the focus when something in it has gone, and some time later, when something else may have it. */
  const isTakenByDialog = (target: Element) =>
    target.matches(DIALOG) && places[0] !== undefined && !hasLeft && target.contains(places[0].gap.startContainer)
  /** Where one was when a dialog opened, if on no control of the page. */
  let pageBehind: HTMLElement | undefined
  /** A dialog that closes would lead to the first control of the page, and not to the page. */
  const leadBackToPage = ({ target, relatedTarget }: FocusEvent): boolean => {
    const last = relatedTarget as HTMLElement | null
    if ((target as Element).closest(DIALOG)) {
      if (last?.matches('main')) pageBehind = last
      return false
    }
    const page = pageBehind
    pageBehind = undefined
    if (!page || controlsIn(page).find(isStop) !== target) return false
    page.focus({ preventScroll: true, focusVisible: false })
    return true
  }
  const follow = (event: FocusEvent) => {
    const { target } = event
    // Who hears of it first may have removed it already.
    if (!(target as Element).isConnected || leadBackToPage(event)) return
    if (isTakenByDialog(target as Element)) standIn = target as HTMLElement
    if (target === standIn) return look()
    standIn = null
    hasLeft = false
    const others = places.filter(({ control }) => control !== target)
    if (others.length < places.length) markReturned(places[0]!.control)
    places = [remember(target as HTMLElement), ...(isNewPage() ? [] : others)].slice(0, LONGEST_PATH)
    lastPage = currentPage()
    hasLeftPage = false
    added = new WeakSet()
  }
  const handleLeft = () => {
    // Some fields send the focus away themselves when they are done.
    if (document.activeElement === document.body && places[0] && isUsable(places[0].control)) hasLeft = true
    look()
  }
  const handlePress = ({ target }: PointerEvent) => {
    // Who presses what has the focus already stays there.
    hasLeft = document.activeElement === document.body || !document.activeElement?.contains(target as Node)
    standIn = null
  }
  document.addEventListener('keydown', () => (hasScrolled = false), { signal, capture: true })
  document.addEventListener('wheel', () => (hasScrolled = true), { signal, capture: true, passive: true })
  document.addEventListener('focusin', follow, { signal })
  document.addEventListener('focusout', () => queueMicrotask(handleLeft), { signal })
  document.addEventListener('pointerdown', handlePress, { signal, capture: true })
  return () => {
    listening.abort()
    changes.disconnect()
    clearTimeout(check)
    check = undefined
  }
}
