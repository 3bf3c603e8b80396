import type { WebContents } from 'electron'

const CRASHES_IN_A_ROW = 3
const PAUSE_MS = 60_000

/**
 * Has something done about each crash of the pages that it is given: at once for the first few, then after a pause,
 * since a page that crashes each time would keep the machine busy.
 */
export function reviveCrashed(revive: () => void): (contents: WebContents) => void {
  let crashes: number[] = []
  return (contents) =>
    contents.on('render-process-gone', (_, { reason }) => {
      if (reason === 'clean-exit') return
      const now = performance.now()
      crashes = [...crashes.filter((time) => now - time < PAUSE_MS), now]
      setTimeout(revive, crashes.length > CRASHES_IN_A_ROW ? PAUSE_MS : 0)
    })
}
