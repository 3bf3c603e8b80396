import type { RouterHistory } from '@tanstack/react-router'

/** Until the function that it returns is called, the page stays. What leads away from it meanwhile does so then. */
export function keepPage(history: RouterHistory): () => void {
  let release = () => {}
  const released = new Promise<boolean>((resolve) => (release = () => resolve(false)))
  const unblock = history.block({
    enableBeforeUnload: false,
    blockerFn: ({ currentLocation, nextLocation }) => nextLocation.pathname !== currentLocation.pathname && released,
  })
  return () => {
    unblock()
    release()
  }
}
