import type { KeyboardEvent } from 'react'
import { isPlain } from '../focus/keyPlaces.ts'
import { moveAmongItems } from '../focus/moveAmongItems.ts'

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

/**
 * A closed list in a row opens by Enter alone. By the arrow keys one goes on to the next row, as from all else in it: who
 * has just chosen there would choose once more.
 */
export function leavePicker(event: KeyboardEvent<HTMLElement>): void {
  const isPicker = (event.target as Element).matches('button[role=combobox][aria-expanded=false]')
  if (!isPicker || !isPlain(event) || !['ArrowDown', 'ArrowUp'].includes(event.key)) return
  moveAmongItems(event)
  event.stopPropagation()
}

/** Where the window is narrower than the table, a row that a key has led to counts as in view without its name. */
export function showRowStart({ target, currentTarget: row }: KeyboardEvent<HTMLElement>): void {
  if (target === row) row.scrollIntoView({ block: 'nearest', inline: 'start' })
}
