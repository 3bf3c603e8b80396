import { useState, useSyncExternalStore } from 'react'

const OPEN_FROM_ROW = ':is(li, [role=listitem], [role=row]) [aria-haspopup][aria-expanded=true]'

const isOpenFromRow = () => document.querySelector(OPEN_FROM_ROW) !== null

function followPopups(onChange: () => void): () => void {
  const changes = new MutationObserver(onChange)
  changes.observe(document.body, { subtree: true, attributes: true, attributeFilter: ['aria-expanded'] })
  return () => changes.disconnect()
}

const isSameOrder = (one: readonly { id: unknown }[], other: readonly { id: unknown }[]) =>
  one.length === other.length && one.every(({ id }, index) => id === other[index]!.id)

/**
 * The rows of a list whose fields are changed in place: while a picker of any row is open all of them stay where they are.
 * A row that moves would take its picker with it, and the next keys would change or open another one.
 */
export function useSteadyRows<Rows extends readonly { id: unknown }[] | undefined>(rows: Rows): Rows {
  const isOpen = useSyncExternalStore(followPopups, isOpenFromRow)
  const [shown, setShown] = useState(rows)
  if (rows === shown || (isOpen && shown && rows && !isSameOrder(shown, rows))) return shown
  setShown(rows)
  return rows
}
