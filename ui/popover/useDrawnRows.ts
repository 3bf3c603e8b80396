import { useState } from 'react'
import type { PopupEndProps } from './PopupEnd.tsx'

const STEP = 100

/**
 * Thousands of options would keep a popup from opening for seconds, so only the first are drawn, up to and beyond the
 * chosen one, and more as their end comes near. `more` is for the popup's end, until all are drawn.
 */
export function useDrawnRows(count: number, chosenIndex: number): { drawn: number; more?: PopupEndProps } {
  const [reached, setReached] = useState(STEP)
  const drawn = Math.max(reached, chosenIndex + STEP)
  if (drawn >= count) return { drawn: count }
  return { drawn, more: { onEndReached: () => setReached(drawn + STEP), endReachedThreshold: 800 } }
}
