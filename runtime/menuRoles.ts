/*
 * Supplies the label, accelerator and action that a menu item falls back on when its template
 * names a role. The actions receive the window the menu was used with. Without a window they do
 * nothing, except for quitting, which needs none.
 */
import type Electron from 'electron'
import { quit } from './lifecycle.ts'
import { options } from './options.ts'

export type Role = NonNullable<Electron.MenuItemConstructorOptions['role']>
type Window = Electron.BrowserWindow

interface RoleItem {
  label: string
  /**
   * It takes effect only on an item that can be clicked, since shortcuts are gathered from those
   * alone.
   */
  accelerator?: string
  /** Absent where Chromium or the system has nothing for us to call. Chromium keeps its own keys for them. */
  run?(window: Window | undefined): void
}

/**
 * Steps multiply the present factor, so zooming in twice from 1 gives 1.2 and then 1.44, and
 * zooming out divides by the same 1.2. A `by` of 0 is no factor but the sign to return to 1.
 */
const zoom = (by: number) => (window: Window | undefined) =>
  window?.webContents.setZoomFactor(by === 0 ? 1 : window.webContents.getZoomFactor() * by)

/**
 * Roles without an entry are allowed, and the menu then shows the role's name. An entry without
 * `run` gives only its label, so such an item can be chosen only if its template brings a `click`.
 */
export const ROLES: Partial<Record<Role, RoleItem>> = {
  about: { label: `About ${options.name}` },
  quit: { label: 'Quit', accelerator: 'CmdOrCtrl+Q', run: quit },
  close: { label: 'Close', accelerator: 'CmdOrCtrl+W', run: (window) => window?.close() },
  minimize: { label: 'Minimize', accelerator: 'CmdOrCtrl+M', run: (window) => window?.minimize() },
  reload: { label: 'Reload', run: (window) => window?.webContents.reload() },
  forceReload: { label: 'Force Reload', run: (window) => window?.webContents.reload() },
  toggleDevTools: { label: 'Toggle Developer Tools' },
  togglefullscreen: { label: 'Toggle Full Screen', run: (window) => window?.setFullScreen(!window.isFullScreen()) },
  resetZoom: { label: 'Actual Size', run: zoom(0) },
  zoomIn: { label: 'Zoom In', run: zoom(1.2) },
  zoomOut: { label: 'Zoom Out', run: zoom(1 / 1.2) },
  services: { label: 'Services' },
  hide: { label: `Hide ${options.name}` },
  hideOthers: { label: 'Hide Others' },
  unhide: { label: 'Show All' },
  appMenu: { label: options.name },
  fileMenu: { label: 'File' },
  editMenu: { label: 'Edit' },
  viewMenu: { label: 'View' },
  windowMenu: { label: 'Window' },
}
