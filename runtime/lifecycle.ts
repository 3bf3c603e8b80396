import { runningBrowser } from './browser.ts'
import { announce, appEvents } from './events.ts'

interface OpenWindow {
  close(): void
}

/** Every window of the application, in the order of their opening. */
export const openWindows = new Set<OpenWindow>()

let quitting = false

export function windowClosed(): void {
  if (openWindows.size > 0) return
  if (quitting) leave()
  else if (!appEvents.emit('window-all-closed')) quit()
}

/** Asks the application, then each window; any of them may call it off. */
export function quit(): void {
  if (quitting || announce(appEvents, 'before-quit')) return
  quitting = true
  if (openWindows.size === 0) leave()
  for (const window of openWindows) window.close()
}

/** A window that stays open ends the attempt, and the next one asks anew. */
export const windowStays = (): void => void (quitting = false)

function leave(): void {
  if (announce(appEvents, 'will-quit')) quitting = false
  else void exit()
}

export async function exit(code = 0): Promise<void> {
  announce(appEvents, 'quit', {}, code)
  await runningBrowser().then(
    (browser) => browser.close(),
    () => {},
  )
  process.exit(code)
}
