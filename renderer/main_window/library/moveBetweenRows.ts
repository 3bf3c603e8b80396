import type { KeyboardEvent } from 'react'

/** Up and down go through the rows as they stand; to the left is the row above the level. */
export function moveBetweenRows(event: KeyboardEvent<HTMLElement>): void {
  const row = (event.target as HTMLElement).closest('li')
  const links = [...event.currentTarget.querySelectorAll<HTMLElement>('li > a')]
  const current = links.findIndex((link) => link.parentElement === row)
  const next = {
    ArrowDown: links[current + 1],
    ArrowUp: links[current - 1],
    ArrowLeft: row?.parentElement?.closest('li')?.querySelector<HTMLElement>(':scope > a'),
  }[event.key]
  if (!next) return
  event.preventDefault()
  next.focus()
}
