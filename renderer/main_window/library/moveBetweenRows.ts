import type { KeyboardEvent } from 'react'

/**
 * Up and down go through the rows as they stand, and to the right are the actions of a row. To the left of it is the row
 * above its level.
 */
export function moveBetweenRows(event: KeyboardEvent<HTMLElement>): void {
  const { target, currentTarget, key, defaultPrevented } = event
  const row = (target as HTMLElement).closest('li')
  // Some keys open the menu of an action.
  if (defaultPrevented || !row) return
  const links = [...currentTarget.querySelectorAll<HTMLElement>('li > :is(a, button:not([data-side]))')]
  const parts = [...row.querySelectorAll<HTMLElement>(':scope > a, :scope > button[data-side="end"]')]
  const current = links.findIndex((link) => link.parentElement === row)
  const part = parts.indexOf(target as HTMLElement)
  const next = {
    ArrowDown: links[current + 1],
    ArrowUp: links[current - 1],
    ArrowRight: parts[part + 1],
    ArrowLeft: parts[part - 1] ?? row.parentElement?.closest('li')?.querySelector<HTMLElement>(':scope > a'),
  }[key]
  if (!next) return
  event.preventDefault()
  next.focus()
}
