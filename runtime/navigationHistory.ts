/*
 * Answers whether there is a way back or forward at once, from a list of entry ids and a position
 * that are fetched again after each navigation event. A move only asks the browser for an entry;
 * the copy changes when the resulting event brings a new list.
 */
import type Electron from 'electron'
import type { DevToolsSession } from './devtools.ts'

/** Keeps a copy of the browser's list, which the application asks about without waiting. */
export class NavigationHistory implements Pick<
  Electron.NavigationHistory,
  'canGoBack' | 'canGoForward' | 'goBack' | 'goForward'
> {
  #devTools: DevToolsSession | undefined
  #entries: number[] = []
  #current = 0

  follow(devTools: DevToolsSession): void {
    this.#devTools = devTools
    devTools.on('Page.frameNavigated', this.#refresh)
    devTools.on('Page.navigatedWithinDocument', this.#refresh)
  }

  canGoBack = () => this.#current > 0
  /**
   * With three entries at position 2, 2 < 2 is false; before the first refresh 0 < -1 is false
   * too.
   */
  canGoForward = () => this.#current < this.#entries.length - 1
  goBack = () => this.#go(-1)
  goForward = () => this.#go(1)

  #go(step: number): void {
    const entryId = this.#entries[this.#current + step]
    if (entryId !== undefined) this.#devTools?.tell('Page.navigateToHistoryEntry', { entryId })
  }

  #refresh = async (): Promise<void> => {
    const history = await this.#devTools?.send('Page.getNavigationHistory').catch(() => undefined)
    // A failed request leaves the last known list and position in place.
    if (!history) return
    this.#entries = history.entries.map(({ id }) => id)
    this.#current = history.currentIndex
  }
}
