import { Fragment, useEffect, useMemo, useRef, useState, type ReactNode } from 'react'
import { DialogOpeningContext } from './requestDialog.ts'

/** False until it first opens, and true from then on: a dialog that nobody has opened yet needs not exist. */
export function useEverOpen(open: boolean): boolean {
  const [everOpen, setEverOpen] = useState(open)
  if (open && !everOpen) setEverOpen(true)
  return open || everOpen
}

export interface DialogOpeningProps {
  open: boolean
  onClose: () => void
  children: ReactNode
}

/**
 * Stands in the popup of a dialog that sends a request, and gives each opening a state of its own. What it was opened for
 * stays: the page under it may meanwhile show another record.
 */
export function DialogOpening({ open, onClose, children }: DialogOpeningProps) {
  // It may open again while its last opening still fades away.
  const [opening, setOpening] = useState({ open, number: 0, children })
  if (open !== opening.open) {
    setOpening(open ? { open, number: opening.number + 1, children } : { ...opening, open })
  }
  return (
    <Fragment key={opening.number}>
      <Closable open={open} onClose={onClose}>
        {opening.children}
      </Closable>
    </Fragment>
  )
}

function Closable({ open, onClose, children }: DialogOpeningProps) {
  const close = useRef<(() => void) | null>(null)
  useEffect(() => {
    close.current = open ? onClose : null
    return () => void (close.current = null)
  })
  const [opening] = useState(() => ({ isOpen: () => close.current !== null, close: () => close.current?.() }))
  const value = useMemo(() => ({ ...opening, open }), [opening, open])
  return <DialogOpeningContext value={value}>{children}</DialogOpeningContext>
}
