/*
 * Opens the application menu as a popup over the asking page's window, or does nothing without a
 * menu.
 */
import { BrowserWindow, Menu } from 'electron'
import { channels } from '~/bridge/index.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'

export function registerMenuChannels(router: IpcRouter): void {
  router.handle(channels.app.openMenu, ({ sender }) =>
    Menu.getApplicationMenu()?.popup({ window: BrowserWindow.fromWebContents(sender) ?? undefined }),
  )
}
