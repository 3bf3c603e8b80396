import type { KeyboardEvent } from 'react'

/**
 * For the link of a row in a tree: to the right it unfolds, to the left it folds, or leads to the row above its level.
 * `expanded` is undefined where there is nothing to unfold.
 */
export function foldByKey(event: KeyboardEvent, expanded: boolean | undefined, toggle: () => void): void {
  const { key, currentTarget: link } = event
  const above = link.closest('li')?.parentElement?.closest('li')?.querySelector('a')
  if (expanded === false ? key === 'ArrowRight' : expanded && key === 'ArrowLeft') toggle()
  else if (key === 'ArrowLeft' && above) above.focus()
  else return
  event.preventDefault()
  event.stopPropagation()
}
