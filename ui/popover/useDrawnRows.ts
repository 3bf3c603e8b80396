import { useState } from 'react'
import type { PopupEndProps } from './PopupEnd.tsx'

const STEP = 100

/**
 * Thousands of options would keep a popup from opening for seconds, so only the first are drawn, up to and beyond the
 * chosen one, and more as their end comes near. Past the last of them the list's own `end` holds.
 */
export function useDrawnRows(count: number, chosenIndex: number, end: PopupEndProps) {
  const [reached, setReached] = useState(STEP)
  const drawn = Math.max(reached, chosenIndex + STEP)
  if (drawn >= count) return { drawn: count, end }
  return { drawn, end: { onEndReached: () => setReached(drawn + STEP), endReachedThreshold: 800 } }
}
