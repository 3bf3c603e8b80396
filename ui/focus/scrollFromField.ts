const FIELD = '[type=search], textarea'
const STEPS: Partial<Record<string, 1 | -1>> = { PageDown: 1, PageUp: -1 }
/** As much of the last page stays in view as when the browser turns it. */
const PAGE = 0.875

const isLongerThanShown = ({ scrollHeight, clientHeight }: Element) => scrollHeight > clientHeight

/** What scrolls around a field, or beside it. */
function findScroller(field: Element): Element | undefined {
  for (let each = field.parentElement; each; each = each.parentElement) {
    const scrollers = each.matches('[data-scroller]') ? [each] : [...each.querySelectorAll('[data-scroller]')]
    const found = scrollers.find(isLongerThanShown)
    if (found || each.matches('[data-region], [role$=dialog]')) return found
  }
  return undefined
}

/** Who writes a message or has searched turns the pages of the conversation or the results without leaving the field. */
export function scrollFromField(event: KeyboardEvent): void {
  const { key, shiftKey, ctrlKey, metaKey, altKey, defaultPrevented } = event
  const field = event.target as Element
  const step = STEPS[key]
  if (!step || shiftKey || ctrlKey || metaKey || altKey || defaultPrevented) return
  // In a text that is longer than its field they move the caret.
  const scroller = field.matches(FIELD) && !isLongerThanShown(field) ? findScroller(field) : undefined
  if (!scroller) return
  event.preventDefault()
  scroller.scrollBy({ top: step * PAGE * scroller.clientHeight })
}
