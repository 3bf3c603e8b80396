import type Electron from 'electron'
import { runningBrowser } from './browser.ts'
import { report } from './parent.ts'

export const shell = {
  /** The system's browser is the one that we have; other applications there are none. */
  async openExternal(url: string): Promise<void> {
    report({ type: 'opened', url })
    if (/^https?:/i.test(url)) await (await runningBrowser()).openBrowserWindow(url)
  },
} satisfies Partial<Electron.Shell>
