import { BrowserWindow } from 'electron'
import { channels } from '~/bridge/index.ts'
import type { IpcContext, IpcRouter } from '../ipc/IpcRouter.ts'
import { goBack, goForward } from './history.ts'
import type { LiveViewWindows } from './LiveViewWindows.ts'
import type { WindowManager } from './WindowManager.ts'

const windowOf = ({ sender }: IpcContext) => BrowserWindow.fromWebContents(sender)

/** Channels that act on the window of the page that asked. */
export function registerWindowChannels(router: IpcRouter, windows: WindowManager, liveViews: LiveViewWindows): void {
  router.handle(channels.app.getState, (context) => windowOf(context)?.isFullScreen() ?? false)
  router.handle(channels.app.goBack, ({ sender }) => goBack(sender))
  router.handle(channels.app.goForward, ({ sender }) => goForward(sender))
  router.handle(channels.app.setTitleBarOverlay, (context, { color, symbolColor, height }) => {
    const window = windowOf(context)
    // The recording bar starts like a main window, but has no buttons to colour, and its window would refuse.
    if (process.platform === 'darwin' || !window || !windows.has(window)) return
    const scaled = height === undefined ? undefined : Math.round(height * context.sender.getZoomFactor())
    window.setTitleBarOverlay({ color, symbolColor, ...(scaled !== undefined && { height: scaled }) })
  })
  router.handle(channels.app.openLiveView, (_, recording, panel) => liveViews.open(recording, panel))
  router.handle(channels.app.reveal, (context, path) => windows.reveal(path, windowOf(context)))
}
