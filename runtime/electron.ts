/**
 * Stands in for the `electron` module where its binary can't be installed: the names that the application uses, on an
 * installed Chromium. It is there so that the whole client runs, not to be a product.
 */
export { app } from './app.ts'
export { BrowserWindow } from './browserWindow.ts'
export { dialog } from './dialog.ts'
export { ipcMain } from './ipcMain.ts'
export { Menu } from './menu.ts'
export { nativeTheme } from './nativeTheme.ts'
export { net } from './net.ts'
export { safeStorage } from './safeStorage.ts'
export { screen } from './screen.ts'
export { protocol, session } from './session.ts'
export { shell } from './shell.ts'
export {
  autoUpdater,
  crashReporter,
  desktopCapturer,
  Notification,
  powerMonitor,
  pushNotifications,
  systemPreferences,
} from './system.ts'
export { WebContents as webContents } from './webContents.ts'
