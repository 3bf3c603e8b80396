import { useLayoutEffect, useState } from 'react'

const LOOK_AGAIN_MS = 300

/** A link that was pressed by mouse keeps the focus, but nobody goes on from there. */
const isSidebarInUse = () => document.querySelector('nav:is(:hover, :has(:focus-visible))') !== null

/**
 * Whether what comes by itself may take room below the sidebar's entries by now: not while somebody is in the sidebar, or
 * what they are about to press would move away.
 */
export function useFreeRoom(isWanted: boolean, isKept = false): boolean {
  const [hasRoom, setHasRoom] = useState(isKept)
  const isWaiting = isWanted && !hasRoom
  useLayoutEffect(() => {
    if (!isWaiting) return
    const look = () => setHasRoom(!isSidebarInUse())
    look()
    const timer = setInterval(look, LOOK_AGAIN_MS)
    return () => clearInterval(timer)
  }, [isWaiting])
  return hasRoom
}
