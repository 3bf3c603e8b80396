interface Place {
  control: HTMLElement
  /** From the innermost outwards, without what holds all of a window or a popup. */
  around: Element[]
  name: string
  /** Whether it showed the focus: after a press of the mouse it doesn't. */
  hadRing: boolean
}

const CONTROL = 'a[href], button, input, textarea, select, [tabindex]'

const isShown = (element: Element) => element.checkVisibility()
const isUsable = (element: Element) => isShown(element) && !element.matches(':disabled')

/** What a control shares with the one that takes its place when a list is read again. */
const nameOf = (control: HTMLElement) =>
  [control.tagName, control.getAttribute('href') ?? control.ariaLabel ?? control.textContent].join(' ')

function remember(control: HTMLElement): Place {
  const around: Element[] = []
  for (let each = control.parentElement; each && !each.matches('body, body > *'); each = each.parentElement) {
    around.push(each)
  }
  return { control, around, name: nameOf(control), hadRing: control.matches(':focus-visible') }
}

function findAgain({ control, around, name }: Place, kind: string): HTMLElement | undefined {
  // A page that was left may stay, hidden.
  if (isShown(control)) return isUsable(control) ? control : undefined
  const candidates = around.find(isShown)?.querySelectorAll<HTMLElement>(kind) ?? []
  return [...candidates].find((each) => nameOf(each) === name && isUsable(each))
}

/**
 * A control that is disabled during its own request, or drawn anew with its list, takes the keyboard's place with it: the
 * next keys would go nowhere. For a whole window: it, or its successor, gets the focus back as soon as it can have it,
 * unless the user has gone elsewhere. Until then the popup or page around it has it.
 */
export function returnLostFocus(): () => void {
  const listening = new AbortController()
  let place: Place | undefined
  let address = location.pathname
  let standIn: Element | null | undefined
  let check: ReturnType<typeof setTimeout> | undefined

  const isLost = () =>
    (document.activeElement === document.body || document.activeElement === standIn) &&
    (place !== undefined || address !== location.pathname)
  const giveBack = () => {
    check = undefined
    if (!isLost()) return
    const isNewPage = address !== location.pathname
    const successor = place && findAgain(place, isNewPage ? 'a[aria-current=page]' : CONTROL)
    if (!successor && document.activeElement === document.body) {
      const popup = place?.around.find((element) => element.matches('[role$=dialog]') && isShown(element))
      standIn = popup ?? (isNewPage ? document.querySelector('main') : null)
    }
    // A ring around all of a page would say nothing.
    const target = (successor ?? standIn) as HTMLElement | null | undefined
    if (target !== document.activeElement)
      target?.focus({ preventScroll: true, focusVisible: Boolean(successor && place?.hadRing) })
  }
  // Popups and lists that know better where the focus belongs come first.
  const look = () => void (isLost() && (check ??= setTimeout(giveBack)))
  const changes = new MutationObserver(look)
  changes.observe(document.body, { childList: true, subtree: true, attributes: true, attributeFilter: ['disabled'] })

  const follow = ({ target }: FocusEvent) => {
    if (target === standIn) return
    standIn = undefined
    place = remember(target as HTMLElement)
    address = location.pathname
  }
  const handleLeft = () => {
    // Some fields send the focus away themselves when they are done.
    if (place && isUsable(place.control) && document.activeElement === document.body) place = undefined
    look()
  }
  const { signal } = listening
  document.addEventListener('focusin', follow, { signal })
  document.addEventListener('focusout', () => queueMicrotask(handleLeft), { signal })
  document.addEventListener('pointerdown', () => (place = undefined), { signal, capture: true })
  return () => {
    listening.abort()
    changes.disconnect()
    clearTimeout(check)
  }
}
