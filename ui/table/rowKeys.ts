import type { KeyboardEvent } from 'react'

const controlsOf = (row: HTMLElement) => [...row.querySelectorAll<HTMLElement>('a[href], button')]

const stopsOf = (part: Element) => [...part.querySelectorAll<HTMLElement>('[tabindex="0"], [data-tab-stop]')]

/**
 * However many controls a row has, the Tab key stops at it once, and at those that ask for it by `data-tab-stop`. The row
 * is called by its first cell.
 */
export function joinTabStops(row: HTMLElement): void {
  if (row.tabIndex !== 0) return
  for (const control of controlsOf(row)) if (!control.hasAttribute('data-tab-stop')) control.tabIndex = -1
  row.ariaLabelledByElements = [...row.querySelectorAll('[role=cell]')].slice(0, 1)
}

/** The Tab key goes on beyond all rows, and back from a control to its row. */
function leaveRows(event: KeyboardEvent<HTMLElement>): void {
  const { currentTarget: row, target, shiftKey } = event
  if (shiftKey && target !== row) {
    event.preventDefault()
    return row.focus()
  }
  const isNext = (stop: Element) =>
    ((target as Element).compareDocumentPosition(stop) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0
  if (!shiftKey && stopsOf(row).some(isNext)) return
  // The browser goes on from there.
  stopsOf(row.parentElement!)
    .at(shiftKey ? 0 : -1)
    ?.focus({ preventScroll: true })
}

/** Up and down go through the rows, to the right are the controls of a row, and Enter opens what it links to. */
export function moveInTable(event: KeyboardEvent<HTMLElement>): void {
  const { currentTarget: row, target, key, defaultPrevented } = event
  if (event.ctrlKey || event.metaKey || event.altKey) return
  const parts = [row, ...controlsOf(row)]
  const current = parts.indexOf(target as HTMLElement)
  // Some keys open the menu or list of a control, and those pressed in a popup rise to the row as well.
  if (defaultPrevented || current < 0 || row.tabIndex !== 0) return
  if (key === 'Tab') return leaveRows(event)
  if (event.shiftKey) return
  if (key === 'Enter' && current === 0) return parts.find((part) => part.matches('a'))?.click()
  const rows = [...row.parentElement!.querySelectorAll<HTMLElement>(':scope > [role=row][tabindex="0"]')]
  const next = {
    ArrowDown: rows[rows.indexOf(row) + 1],
    ArrowUp: rows[rows.indexOf(row) - 1],
    ArrowRight: parts[current + 1],
    ArrowLeft: parts[current - 1],
  }[key]
  if (!next) return
  event.preventDefault()
  next.focus()
}

/** Where the window is narrower than the table, a row that a key has led to counts as in view without its name. */
export function showRowStart({ target, currentTarget: row }: KeyboardEvent<HTMLElement>): void {
  if (target === row) row.scrollIntoView({ block: 'nearest', inline: 'start' })
}
