import type { RouterHistory } from '@tanstack/react-router'

/** Until the function that it returns is called, the page stays. Of several ways that were to be gone, the last one is. */
export function keepPage(history: RouterHistory): () => void {
  let giveUp: ((isBlocked: boolean) => void) | undefined
  let release = () => {}
  const released = new Promise<boolean>((resolve) => (release = () => resolve(false)))
  const unblock = history.block({
    enableBeforeUnload: false,
    async blockerFn({ currentLocation, nextLocation, action }) {
      if (nextLocation.pathname === currentLocation.pathname) return false
      // The browser has gone back or forward already, and only the page is behind.
      if (action !== 'PUSH' && action !== 'REPLACE') return released
      giveUp?.(true)
      return Promise.race([released, new Promise<boolean>((resolve) => (giveUp = resolve))])
    },
  })
  return () => {
    unblock()
    release()
  }
}
