/*
 * Connects the pages to the preferences store: they read and set values over IPC, and each change
 * goes back to the windows and into the native theme. The store must be loaded before this runs,
 * since its theme is read right away.
 */
import { BrowserWindow, nativeTheme } from 'electron'
import { channels } from '~/bridge/index.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import type { WindowManager } from '../windows/WindowManager.ts'
import type { PreferencesFileStore } from './PreferencesFileStore.ts'

export function registerPreferenceChannels(
  router: IpcRouter,
  preferences: PreferencesFileStore,
  windows: WindowManager,
): void {
  // Answered synchronously, so the asking page waits for the values.
  router.handleSync(channels.preferences.initial, () => preferences.get())
  router.handle(channels.preferences.setLanguage, (_, language) => preferences.setLanguage(language))
  router.handle(channels.preferences.setTheme, (_, theme) => preferences.setTheme(theme))
  router.handle(channels.preferences.setOpenAtLogin, (_, openAtLogin) => preferences.setOpenAtLogin(openAtLogin))
  router.handle(channels.preferences.setLastWorkspaceId, async ({ sender }, id) => {
    // What a window in the background has only now loaded isn't where the user is, and meetings are recorded there.
    if (!windows.isBehind(BrowserWindow.fromWebContents(sender))) await preferences.setLastWorkspaceId(id)
  })
  router.handle(channels.preferences.setMeetingDetection, (_, offered) => preferences.setMeetingDetection(offered))

  // Applied once here, because `change` tells only of later changes.
  nativeTheme.themeSource = preferences.get().theme
  preferences.on('change', (changed) => {
    nativeTheme.themeSource = changed.theme
    // The window that asked for the change gets it this way too, as the setters answer without the
    // new values.
    windows.broadcast(channels.preferences.onChange, changed)
  })
}
