import type { KeyboardEvent } from 'react'
import { isInView } from '../focus/controls.ts'

const controlsOf = (row: HTMLElement) => [...row.querySelectorAll<HTMLElement>('a[href], button')]

/**
 * However many controls a row has, the Tab key stops at it once, and at those that ask for it by `data-tab-stop`. The row
 * is called by its first cell.
 */
export function joinTabStops(row: HTMLElement): void {
  if (row.tabIndex !== 0) return
  for (const control of controlsOf(row)) if (!control.hasAttribute('data-tab-stop')) control.tabIndex = -1
  row.ariaLabelledByElements = [...row.querySelectorAll('[role=cell]')].slice(0, 1)
}

/** From the columns one goes down to the rows, such as those that have just been sorted. */
export function enterRows(event: KeyboardEvent<HTMLElement>): void {
  if (event.key !== 'ArrowDown') return
  const rows = [...event.currentTarget.parentElement!.querySelectorAll<HTMLElement>('[role=row][tabindex="0"]')]
  const row = rows.find(isInView) ?? rows[0]
  if (!row) return
  event.preventDefault()
  row.focus()
}

/** Where the window is narrower than the table, a row that a key has led to counts as in view without its name. */
export function showRowStart({ target, currentTarget: row }: KeyboardEvent<HTMLElement>): void {
  if (target === row) row.scrollIntoView({ block: 'nearest', inline: 'start' })
}
