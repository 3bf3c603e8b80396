import type { BrowserWindow } from 'electron'
import { channels } from '~/bridge/index.ts'
import { sendToWindow, type IpcRouter } from '../ipc/IpcRouter.ts'
import { waitAtMost } from '../waitAtMost.ts'
import type { WindowManager } from './WindowManager.ts'

/** Long enough for a slow line. A page that hangs holds up the user no longer. */
const LIMIT_MS = 5000

/** The result has all pages save what is being written in them, and settles once they have or are closed. */
export function createPageSaver(router: IpcRouter, windows: Pick<WindowManager, 'loaded'>): () => Promise<void> {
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
  return async () => {
    await waitAtMost(LIMIT_MS, Promise.all(windows.loaded.map(save)), 'A page did not say that its texts are saved')
  }
}
