import { useEffect, useState } from 'react'
import { useLocation } from '@tanstack/react-router'

const kept = new Map<string, unknown>()

/** A state that a page has again when one goes back to it. Another visit of the same page begins anew. */
export function useVisitState<State>(name: string, initial: State) {
  const visit = useLocation({ select: ({ state }) => state.__TSR_key })
  const key = `${name} ${visit}`
  const [state, setState] = useState(() => (kept.has(key) ? (kept.get(key) as State) : initial))
  useEffect(() => void kept.set(key, state), [key, state])
  return [state, setState] as const
}
