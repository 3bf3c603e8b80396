import { BrowserWindow, screen, type BrowserWindowConstructorOptions, type Rectangle } from 'electron'

/** The part of the screen that the user is working on. */
export const workArea = (): Rectangle => screen.getDisplayNearestPoint(screen.getCursorScreenPoint()).workArea

/** A small window that floats above everything, other applications' full screens included. */
export function createCaptureWindow(preload: string, options: BrowserWindowConstructorOptions): BrowserWindow {
  const window = new BrowserWindow({
    frame: false,
    transparent: true,
    hasShadow: false,
    resizable: false,
    minimizable: false,
    maximizable: false,
    fullscreenable: false,
    skipTaskbar: true,
    alwaysOnTop: true,
    ...(process.platform === 'darwin' && { type: 'panel' }),
    ...options,
    webPreferences: { preload, sandbox: true, contextIsolation: true, nodeIntegration: false },
  })
  // Else it would follow the zoom of the main window, whose origin it shares, and no longer fit its content.
  window.webContents.once('did-navigate', () => window.webContents.setZoomMode('disabled'))
  // An empty window in front of everything would do nothing but catch clicks.
  window.webContents.on('render-process-gone', () => window.destroy())
  // Changing the application's process type would take its icon out of the dock for a moment.
  window.setVisibleOnAllWorkspaces(true, { visibleOnFullScreen: true, skipTransformProcessType: true })
  return window
}
