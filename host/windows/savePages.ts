import { once } from 'node:events'
import { channels } from '~/bridge/index.ts'
import { sendToWindow, type IpcRouter } from '../ipc/IpcRouter.ts'
import type { WindowManager } from './WindowManager.ts'

/** Has all pages save what is being written in them, and settles once they have or are closed. */
export type SavePages = (signal?: AbortSignal) => Promise<void>

export function createPageSaver(router: IpcRouter, windows: WindowManager): SavePages {
  const waiting = new Map<number, () => void>()
  router.handle(channels.app.reportSaved, ({ sender }) => waiting.get(sender.id)?.())
  return async (signal) => {
    const saved = windows.loaded.map((window) => {
      const reported = new Promise<void>((resolve) => waiting.set(window.webContents.id, resolve))
      sendToWindow(window, channels.app.onSaveTexts)
      return Promise.race([reported, once(window, 'closed', { signal })])
    })
    await Promise.all(saved)
  }
}
