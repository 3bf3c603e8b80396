/*
 * Holds the application's choice of theme and passes it on to the pages. Setting `themeSource`
 * emits `updated`, on which each page that follows the theme has its colour scheme emulated anew.
 */
import { EventEmitter } from 'node:events'
import type Electron from 'electron'
import type { DevToolsSession } from './devtools.ts'
import { options } from './options.ts'

class NativeTheme extends EventEmitter implements Pick<Electron.NativeTheme, 'themeSource' | 'shouldUseDarkColors'> {
  #source: Electron.NativeTheme['themeSource'] = 'system'

  get themeSource() {
    return this.#source
  }
  set themeSource(source) {
    this.#source = source
    this.emit('updated')
  }
  get shouldUseDarkColors(): boolean {
    return this.#source === 'system' ? options.dark : this.#source === 'dark'
  }
}

/**
 * Each open page adds a listener, and 0 lifts the limit of ten above which Node warns of a leak.
 */
export const nativeTheme = new NativeTheme().setMaxListeners(0)

/** Keeps a page's `prefers-color-scheme` with the theme until its window closes. */
export function followTheme(contents: EventEmitter, devTools: DevToolsSession): void {
  const apply = () => {
    const value = nativeTheme.shouldUseDarkColors ? 'dark' : 'light'
    devTools.tell('Emulation.setEmulatedMedia', { features: [{ name: 'prefers-color-scheme', value }] })
  }
  // `updated` comes only when the source is set, so a new page needs the present theme at once.
  apply()
  nativeTheme.on('updated', apply)
  // The theme outlives the pages. Without this it would hold on to the session of each closed one
  // and keep sending to it.
  contents.once('destroyed', () => nativeTheme.off('updated', apply))
}
