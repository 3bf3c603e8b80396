/** `data-entry` marks one that isn't in a list for screen readers. */
const ENTRY = 'li, [role=listitem], [role=row], [data-entry]'
const CONTROL = 'a[href], button:not(:disabled)'

const controlsOf = (element: Element) => [...element.querySelectorAll<HTMLElement>(CONTROL)]

/**
 * As the `ref` of an element with one or more lists: when a pressed control goes away, mostly because it has removed or
 * finished its entry, its counterpart in the next entry gets the focus. Otherwise the keyboard starts anew at the top of
 * the page.
 */
export function keepFocus(element: HTMLElement | null): (() => void) | undefined {
  if (!element) return undefined
  let last: { control: HTMLElement; fromEnd: number; others: Element[] } | undefined

  const remember = ({ target }: FocusEvent) => {
    const control = target as HTMLElement
    const entry = control.closest(ENTRY)
    const controls = entry && element.contains(entry) ? controlsOf(entry) : [control]
    const others = [...element.querySelectorAll(ENTRY)].filter((other) => !other.contains(control))
    const isNext = (other: Element) => (control.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0
    const firstNext = others.findIndex(isNext)
    const split = firstNext < 0 ? others.length : firstNext
    last = {
      control,
      fromEnd: controls.length - controls.indexOf(control),
      others: [...others.slice(split), ...others.slice(0, split).toReversed()],
    }
  }
  const passOn = () => {
    if (!last || last.control.isConnected) return
    const dialog = document.activeElement?.closest('[role=dialog], [role=alertdialog]')
    // One that the control has opened may go later than it.
    if (dialog && !dialog.contains(element)) return observer.observe(document.body, { childList: true })
    const { control, fromEnd, others } = last
    last = undefined
    if (document.activeElement !== document.body) return
    const next = others.find((entry) => entry.isConnected)
    const controls = controlsOf(next ?? element)
    const namesake = controls.find((other) => other.ariaLabel !== null && other.ariaLabel === control.ariaLabel)
    const counterpart = namesake ?? controls.at(-fromEnd) ?? controls.at(-1)
    counterpart?.focus()
  }

  const observer = new MutationObserver(passOn)
  observer.observe(element, { childList: true, subtree: true })
  element.addEventListener('focusin', remember)
  return () => {
    observer.disconnect()
    element.removeEventListener('focusin', remember)
  }
}
