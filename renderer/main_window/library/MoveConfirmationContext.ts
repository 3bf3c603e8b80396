import { createContext } from 'react'

export interface PendingMove {
  title: string
  confirm: () => void
}

/** Asks before a move. Drops the question while another one is open. */
export const MoveConfirmationContext = createContext<((move: PendingMove) => void) | null>(null)
