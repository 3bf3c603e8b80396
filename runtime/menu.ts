import type Electron from 'electron'
import { quit } from './lifecycle.ts'
import { options } from './options.ts'
import { ask } from './questions.ts'
import type { Keys } from './wire.ts'

type Template = Electron.MenuItemConstructorOptions
type Role = NonNullable<Template['role']>
type Window = Electron.BrowserWindow

/** The roles that do something here. Editing, zooming and reloading are Chromium's own, with their usual keys. */
const ROLES: Partial<Record<Role, { accelerator?: string; run(window: Window | undefined): void }>> = {
  quit: { accelerator: 'CmdOrCtrl+Q', run: quit },
  close: { accelerator: 'CmdOrCtrl+W', run: (window) => window?.close() },
  minimize: { accelerator: 'CmdOrCtrl+M', run: (window) => window?.minimize() },
  reload: { run: (window) => window?.webContents.reload() },
  togglefullscreen: { run: (window) => window?.setFullScreen(!window.isFullScreen()) },
  resetZoom: { run: (window) => window?.webContents.setZoomFactor(1) },
  zoomIn: { run: (window) => window?.webContents.setZoomFactor(window.webContents.getZoomFactor() * 1.2) },
  zoomOut: { run: (window) => window?.webContents.setZoomFactor(window.webContents.getZoomFactor() / 1.2) },
}

export class MenuItem {
  readonly label: string
  readonly role: Role | undefined
  readonly type: NonNullable<Template['type']>
  readonly accelerator: string | null
  readonly submenu: Menu | undefined
  readonly visible: boolean
  readonly enabled: boolean
  readonly #click: Template['click']

  constructor({ label, role, type, accelerator, submenu, visible = true, enabled = true, click }: Template) {
    this.role = role
    this.label = label ?? role ?? ''
    this.submenu = Array.isArray(submenu) ? Menu.buildFromTemplate(submenu) : (submenu as Menu | undefined)
    this.type = type ?? (submenu ? 'submenu' : 'normal')
    this.accelerator = accelerator ?? (role && ROLES[role]?.accelerator) ?? null
    this.visible = visible
    this.enabled = enabled
    this.#click = click
  }

  click = (event: Electron.KeyboardEvent, window: Window | undefined): void => {
    if (!this.enabled) return
    if (this.role) ROLES[this.role]?.run(window)
    else this.#click?.(this as unknown as Electron.MenuItem, window, event)
  }
}

let applicationMenu: Menu | null = null

export class Menu {
  static buildFromTemplate = (template: Template[]) => new Menu(template.map((options) => new MenuItem(options)))
  static setApplicationMenu = (menu: Menu | null) => void (applicationMenu = menu)
  static getApplicationMenu = () => applicationMenu

  readonly items: MenuItem[]

  constructor(items: MenuItem[] = []) {
    this.items = items
  }

  /** What can be clicked, those of the menus below included. */
  get choices(): MenuItem[] {
    return this.items.flatMap((item) =>
      item.submenu ? item.submenu.choices : item.visible && item.type !== 'separator' ? item : [],
    )
  }

  popup({ window, callback }: Electron.PopupOptions = {}): void {
    const { choices } = this
    const buttons = [...choices.map(({ label }) => label), 'Cancel']
    void ask({ message: options.name, buttons, cancelId: choices.length }).then(({ button }) => {
      choices[button]?.click({}, window as Window | undefined)
      callback?.()
    })
  }
}

function matches(accelerator: string, keys: Keys): boolean {
  const parts = accelerator.split('+').map((part) => part.toLowerCase())
  const command = options.platform === 'darwin' ? 'meta' : 'ctrl'
  const modifiers = parts.slice(0, -1).map((part) => (/^(cmd|command)orc/.test(part) ? command : part))
  const has = (...names: string[]) => names.some((name) => modifiers.includes(name))
  return (
    parts.at(-1) === keys.key.toLowerCase() &&
    keys.ctrlKey === has('ctrl', 'control') &&
    keys.metaKey === has('meta', 'cmd', 'command', 'super') &&
    keys.altKey === has('alt', 'option') &&
    keys.shiftKey === has('shift')
  )
}

/** Runs the item of the application menu whose keys a page was given and didn't use. */
export function runShortcut(keys: Keys, window: unknown): void {
  const item = applicationMenu?.choices.find(({ accelerator }) => accelerator && matches(accelerator, keys))
  item?.click({ triggeredByAccelerator: true }, window as Window)
}
