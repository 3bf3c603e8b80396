import { useState, useSyncExternalStore } from 'react'

const IN_USE =
  ':is(li, [role=listitem], [role=row]) [aria-haspopup][aria-expanded=true], [data-menu-open], [data-dragging]'

const isAnyInUse = () => document.querySelector(IN_USE) !== null

function followUse(onChange: () => void): () => void {
  const changes = new MutationObserver(onChange)
  changes.observe(document.body, {
    subtree: true,
    attributes: true,
    attributeFilter: ['aria-expanded', 'data-menu-open', 'data-dragging'],
  })
  return () => changes.disconnect()
}

const isSameOrder = (one: readonly { id: unknown }[], other: readonly { id: unknown }[]) =>
  one.length === other.length && one.every(({ id }, index) => id === other[index]!.id)

/**
 * The rows of a list whose fields are changed in place: while a picker of any row is open, or a row is dragged, all of them
 * stay where they are. A row that moves would take its picker with it, and the next keys would change or open another one;
 * what is dragged would land beside another one than it was brought to.
 */
export function useSteadyRows<Rows extends readonly { id: unknown }[] | undefined>(rows: Rows): Rows {
  const [shown, setShown] = useState(rows)
  // Only other rows have to wait: nothing is drawn again because a menu opens.
  const isInUse = useSyncExternalStore(followUse, () => rows !== shown && isAnyInUse())
  if (rows === shown || (isInUse && shown && rows && !isSameOrder(shown, rows))) return shown
  setShown(rows)
  return rows
}
