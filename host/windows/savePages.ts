import type { BrowserWindow } from 'electron'
import { channels } from '~/bridge/index.ts'
import { sendToWindow, type IpcRouter } from '../ipc/IpcRouter.ts'
import { waitAtMost } from '../waitAtMost.ts'
import type { WindowManager } from './WindowManager.ts'

/** Long enough for a slow line. A page that hangs holds up the user no longer. */
const LIMIT_MS = 5000

/** Has all pages, or that of one window, save what is being written there, and settles once they have or are closed. */
export type SavePages = (only?: BrowserWindow) => Promise<void>

export function createPageSaver(router: IpcRouter, windows: Pick<WindowManager, 'loaded'>): SavePages {
  const waiting = new Map<number, () => void>()
  router.handle(channels.app.reportSaved, ({ sender }) => waiting.get(sender.id)?.())

  const save = (window: BrowserWindow) =>
    new Promise<void>((resolve) => {
      const settle = () => {
        window.off('closed', settle)
        resolve()
      }
      window.on('closed', settle)
      waiting.set(window.webContents.id, settle)
      sendToWindow(window, channels.app.onSaveTexts)
    })
  return async (only) => {
    const asked = windows.loaded.filter((window) => only === undefined || window === only)
    await waitAtMost(LIMIT_MS, Promise.all(asked.map(save)), 'A page did not say that its texts are saved')
  }
}
