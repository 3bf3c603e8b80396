/*
 * Builds the application menu from templates and installs it in one go. Labels and the updater's
 * state are read while building, so a change of language or state shows only once
 * `setApplicationMenu` runs again. Clicks look up the focused window at that moment. On macOS the
 * updater, settings and quit items sit in the application menu, elsewhere in the File menu.
 */
import { app, BrowserWindow, Menu, type MenuItemConstructorOptions } from 'electron'
import { i18n, type MessageDescriptor } from '@lingui/core'
import { msg, t } from '@lingui/core/macro'
import { channels, type UpdateStatus } from '~/bridge/index.ts'
import { sendToWindow } from '../ipc/IpcRouter.ts'
import { goBack, goForward } from '../windows/history.ts'
import type { WindowManager } from '../windows/WindowManager.ts'

/**
 * `enabled` and `state` are read when the menu is built, `check` and `restart` called on a click.
 */
interface Updater {
  readonly enabled: boolean
  readonly state: UpdateStatus
  check(): void
  restart(): void
}

/**
 * `msg` only describes a text. It is translated in `updateItems`, because no language need be
 * active when this module loads. The record type demands a label for each status.
 */
const UPDATE_LABELS: Record<UpdateStatus, MessageDescriptor> = {
  idle: msg`Check for updates`,
  checking: msg`Checking for updates…`,
  downloading: msg`Downloading update…`,
  ready: msg`Restart to update`,
  error: msg`Retry update`,
}

const separator: MenuItemConstructorOptions = { type: 'separator' }

/**
 * Returns a list to spread into a menu, empty when updates are off. In `downloading` the item is
 * greyed out and only informs; in `ready` it can be clicked and restarts.
 */
function updateItems(updater: Updater): MenuItemConstructorOptions[] {
  if (!updater.enabled) return []
  const { state } = updater
  return [
    {
      label: i18n._(UPDATE_LABELS[state]),
      enabled: state === 'idle' || state === 'error' || state === 'ready',
      // Uses the state the label was built from, so a click does what the label says even if the
      // updater has moved on.
      click: () => (state === 'ready' ? updater.restart() : updater.check()),
    },
  ]
}

/**
 * A function, since `t` translates at once and has to run anew for each build.
 */
const settingsItem = (): MenuItemConstructorOptions => ({
  label: t`Settings…`,
  accelerator: 'CmdOrCtrl+,',
  // Without a focused window `sendToWindow` gets null and sends nothing.
  click: () => sendToWindow(BrowserWindow.getFocusedWindow(), channels.app.onOpenSettings),
})

function macApplicationMenu(updater: Updater): MenuItemConstructorOptions {
  return {
    role: 'appMenu',
    submenu: [
      { role: 'about' },
      ...updateItems(updater),
      separator,
      settingsItem(),
      separator,
      { role: 'services' },
      separator,
      { role: 'hide' },
      { role: 'hideOthers' },
      { role: 'unhide' },
      separator,
      { role: 'quit' },
    ],
  }
}

function fileMenu(windows: WindowManager, updater: Updater): MenuItemConstructorOptions {
  const newWindow: MenuItemConstructorOptions = {
    label: t`New Window`,
    accelerator: 'CmdOrCtrl+Shift+N',
    // Wrapped, so that the arguments Electron passes to a click don't end up in `open`.
    click: () => windows.open(),
  }
  return {
    label: t`File`,
    submenu:
      process.platform === 'darwin'
        ? [newWindow, separator, { role: 'close' }]
        : [newWindow, { role: 'about' }, ...updateItems(updater), settingsItem(), separator, { role: 'quit' }],
  }
}

function viewMenu(): MenuItemConstructorOptions {
  // Reloading and the developer tools are offered in unpackaged runs only. The separator belongs
  // to them, so a packaged menu doesn't start with one.
  const developerItems: MenuItemConstructorOptions[] = app.isPackaged
    ? []
    : [{ role: 'reload' }, { role: 'forceReload' }, { role: 'toggleDevTools' }, separator]
  return {
    role: 'viewMenu',
    submenu: [
      ...developerItems,
      { role: 'resetZoom' },
      { role: 'zoomIn' },
      // On Windows the key of the plus sign counts as this one without Shift.
      { role: 'zoomIn', accelerator: 'CmdOrCtrl+=', visible: false },
      { role: 'zoomOut' },
      separator,
      { role: 'togglefullscreen' },
    ],
  }
}

function goMenu(): MenuItemConstructorOptions {
  // Makes a click handler from a move through the history. The window is looked up on the click,
  // as the focus changes after the menu is built.
  const inFocusedPage = (move: typeof goBack) => () => {
    const window = BrowserWindow.getFocusedWindow()
    if (window) move(window.webContents)
  }
  return {
    label: t`Go`,
    submenu: [
      { label: t`Back`, accelerator: 'CmdOrCtrl+[', click: inFocusedPage(goBack) },
      { label: t`Forward`, accelerator: 'CmdOrCtrl+]', click: inFocusedPage(goForward) },
    ],
  }
}

/** Builds the menu in the active language and for the updater's present state. */
export function setApplicationMenu(windows: WindowManager, updater: Updater): void {
  // Replaces the whole previous menu, so repeated calls don't add up.
  Menu.setApplicationMenu(
    Menu.buildFromTemplate([
      ...(process.platform === 'darwin' ? [macApplicationMenu(updater)] : []),
      fileMenu(windows, updater),
      { role: 'editMenu' },
      viewMenu(),
      goMenu(),
      { role: 'windowMenu' },
    ]),
  )
}
