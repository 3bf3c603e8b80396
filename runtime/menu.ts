/*
 * Builds menus from Electron's templates and offers their items in two ways: as the buttons of a
 * question when a menu pops up, and by accelerator for the application menu. Both work on
 * `choices`, the flat list of what can be clicked. The application menu is state of the module,
 * and without one there are no shortcuts.
 */
import type Electron from 'electron'
import { ROLES } from './menuRoles.ts'
import { options } from './options.ts'
import { ask } from './questions.ts'

type Template = Electron.MenuItemConstructorOptions
type Window = Electron.BrowserWindow

class MenuItem {
  readonly label: string
  readonly type: NonNullable<Template['type']>
  readonly accelerator: string | null
  readonly submenu: Menu | undefined
  readonly visible: boolean
  readonly enabled: boolean
  readonly #click: Template['click']

  constructor({ label, role, type, accelerator, submenu, visible = true, enabled = true, click }: Template) {
    const standard = role && ROLES[role]
    // The template's own label comes first, then that of the role, then the role's name: `{ role:
    // 'paste' }`, which has no entry in `ROLES`, is labelled `paste`.
    this.label = label ?? standard?.label ?? role ?? ''
    // A nested template is built by the same path, level by level, while a finished `Menu` is
    // taken as it is.
    this.submenu = Array.isArray(submenu) ? Menu.buildFromTemplate(submenu) : (submenu as Menu | undefined)
    this.type = type ?? (submenu ? 'submenu' : 'normal')
    this.accelerator = accelerator ?? standard?.accelerator ?? null
    this.visible = visible
    this.enabled = enabled
    // The template's `click` replaces the role's action. With neither, this stays undefined, which
    // keeps the item out of `choices`.
    this.#click = click ?? (standard?.run && ((_, window) => standard.run!(window as Window | undefined)))
  }

  get canBeClicked(): boolean {
    return this.visible && this.enabled && this.#click !== undefined
  }

  click = (event: Electron.KeyboardEvent, window: Window | undefined): void => {
    if (this.enabled) this.#click?.(this as unknown as Electron.MenuItem, window, event)
  }
}

let applicationMenu: Menu | null = null

export class Menu {
  static buildFromTemplate = (template: Template[]) => new Menu(template.map((item) => new MenuItem(item)))
  static setApplicationMenu = (menu: Menu | null) => void (applicationMenu = menu)
  static getApplicationMenu = () => applicationMenu

  readonly items: MenuItem[]

  constructor(items: MenuItem[] = []) {
    this.items = items
  }

  /** Every item that does something, those of the menus below included. */
  get choices(): MenuItem[] {
    // An item with a submenu is replaced by the choices below it, and an empty submenu leaves
    // nothing.
    return this.items.flatMap((item) => item.submenu?.choices ?? (item.canBeClicked ? item : []))
  }

  popup({ window }: Electron.PopupOptions = {}): void {
    // The getter builds a new array each time, so one is kept for both the labels and the answer:
    // `button` is an index into it. File with Open and Close, followed by Help, gives 0, 1 and 2.
    const { choices } = this
    const { x = 0, y = 0 } = (window as Window | undefined)?.getBounds() ?? {}
    const buttons = choices.map(({ label }) => label)
    // A cancelled menu answers -1, where the array has no item, so nothing is clicked.
    void ask({ message: options.name, buttons, defaultId: 0, cancelId: -1, menuAt: { x, y } }).then(({ button }) => {
      choices[button]?.click({}, window as Window | undefined)
    })
  }
}

export const shortcuts = (): string[] => applicationMenu?.choices.flatMap(({ accelerator }) => accelerator ?? []) ?? []

export function runShortcut(accelerator: string, window: unknown): void {
  // Accelerators are compared as written, so `Ctrl+Q` doesn't find `CmdOrCtrl+Q`. Where two items
  // share one, the first in menu order runs.
  const item = applicationMenu?.choices.find((choice) => choice.accelerator === accelerator)
  item?.click({ triggeredByAccelerator: true }, window as Window)
}
