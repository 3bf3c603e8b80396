import { useEffect, useSyncExternalStore } from 'react'

const listeners = new Set<() => void>()
let users = 0

function change(by: number): void {
  users += by
  for (const listener of listeners) listener()
}

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** For controls at the lower edge of a page that are needed at once: hints over it stay away meanwhile. */
export function useHintRoom(): void {
  useEffect(() => {
    change(1)
    return () => change(-1)
  }, [])
}

export const useIsHintRoomTaken = () => useSyncExternalStore(subscribe, () => users > 0)
