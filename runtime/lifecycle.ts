import { runningBrowser } from './browser.ts'
import { announce, appEvents } from './events.ts'

interface OpenWindow {
  close(): void
}

/** Every window of the application, in the order of their opening. */
export const openWindows = new Set<OpenWindow>()

/** A page that doesn't answer any more can't keep the application open. */
const CLOSE_LIMIT_MS = 10_000

/** Set from a quit until a window stays, or the end. */
let quitting: NodeJS.Timeout | undefined

export function windowClosed(): void {
  if (openWindows.size > 0) return
  if (quitting) leave()
  else if (!appEvents.emit('window-all-closed')) quit()
}

/** The network ends with the application, and with it what a page sends at its own end. */
export const isQuitting = () => quitting !== undefined

/** Asks the application, then each window; any of them may call it off. */
export function quit(): void {
  if (quitting || announce(appEvents, 'before-quit')) return
  quitting = setTimeout(leave, CLOSE_LIMIT_MS)
  if (openWindows.size === 0) leave()
  for (const window of openWindows) window.close()
}

/** A window that stays open ends the attempt, and the next one asks anew. */
export function windowStays(): void {
  clearTimeout(quitting)
  quitting = undefined
}

function leave(): void {
  clearTimeout(quitting)
  if (announce(appEvents, 'will-quit')) windowStays()
  else void exit()
}

export async function exit(code = 0): Promise<void> {
  announce(appEvents, 'quit', {}, code)
  setTimeout(() => process.exit(code), CLOSE_LIMIT_MS)
  await runningBrowser().then(
    (browser) => browser.close(),
    () => {},
  )
  process.exit(code)
}
