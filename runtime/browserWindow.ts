/*
 * Offers Electron's window interface over a page that Chromium shows in a window of its own. The
 * object exists at once, but the browser's window opens only with the first loadURL; until then,
 * bounds are just remembered. Membership in openWindows decides whether a window is alive, and
 * every way of closing ends in #closed. Commands go out through the page, while focus and size
 * changes come back through #hear and are emitted from here.
 */
import { EventEmitter } from 'node:events'
import type { Protocol } from 'devtools-protocol'
import type Electron from 'electron'
import { runningBrowser } from './browser.ts'
import type { BrowserPage } from './browserPage.ts'
import { announce, appEvents } from './events.ts'
import { isQuitting, openWindows, windowClosed, windowStays } from './lifecycle.ts'
import { runShortcut } from './menu.ts'
import { options } from './options.ts'
import { report } from './parent.ts'
import { screenSize } from './screen.ts'
import { session, type Session } from './session.ts'
import { WebContents, type WindowMessage } from './webContents.ts'

type State = NonNullable<Protocol.Browser.Bounds['windowState']>

const placeOf = ({ x: left, y: top, width, height }: Electron.Rectangle) => ({ left, top, width, height })
const fail = () => {}
const OFFLINE = { offline: true, latency: 0, downloadThroughput: 0, uploadThroughput: 0 }

export class BrowserWindow
  extends EventEmitter
  implements
    Pick<
      Electron.BrowserWindow,
      | 'id'
      | 'loadURL'
      | 'close'
      | 'destroy'
      | 'isDestroyed'
      | 'show'
      | 'showInactive'
      | 'hide'
      | 'isVisible'
      | 'focus'
      | 'blur'
      | 'isFocused'
      | 'minimize'
      | 'isMinimized'
      | 'restore'
      | 'setFullScreen'
      | 'isFullScreen'
      | 'getBounds'
      | 'setBounds'
      | 'setIgnoreMouseEvents'
      | 'setProgressBar'
      | 'setTitleBarOverlay'
      | 'setVisibleOnAllWorkspaces'
    >
{
  static getAllWindows = () => [...openWindows] as BrowserWindow[]
  /**
   * At most one window matches, because #setFocused takes the focus from the others first.
   */
  static getFocusedWindow = () => BrowserWindow.getAllWindows().find((window) => window.isFocused()) ?? null
  static fromWebContents = (contents: unknown) =>
    BrowserWindow.getAllWindows().find((window) => window.webContents === contents) ?? null

  readonly webContents: WebContents
  readonly id: number
  /** What the system alone would show, for tests to look at. */
  readonly shown: { progress?: number; ignoresMouse?: boolean; titleBarOverlay?: Electron.TitleBarOverlayOptions } = {}
  #bounds: Electron.Rectangle
  #state: State = 'normal'
  #visible: boolean
  /** Whether it has the focus once its page is there. */
  readonly #opensFocused: boolean
  #focused = false

  constructor(settings: Electron.BrowserWindowConstructorOptions = {}) {
    super()
    const { width = 800, height = 600, show = true, focusable = true } = settings
    // Centred unless a position is given, but never off the left edge: on a screen 1920 wide, a
    // width of 800 gives 560, and one of 2000 gives 0 instead of -40.
    const x = settings.x ?? Math.max(0, Math.round((screenSize.width - width) / 2))
    const y = settings.y ?? Math.max(0, Math.round((screenSize.height - height) / 2))
    this.#bounds = { x, y, width, height }
    this.#visible = show
    this.#opensFocused = show && focusable
    this.webContents = new WebContents({
      preload: settings.webPreferences?.preload,
      session: (settings.webPreferences?.session as Session | undefined) ?? session.defaultSession,
      // Read when the page opens, so bounds set after construction still count.
      place: () => placeOf(this.#bounds),
      tellWindow: (message) => this.#hear(message),
    })
    this.id = this.webContents.id
    this.webContents.once('drawn', () => report({ type: 'drawn' }))
    // Added before the event, so that its listeners already find the window in getAllWindows and
    // not destroyed.
    openWindows.add(this)
    appEvents.emit('browser-window-created', {}, this)
  }

  loadURL(url: string): Promise<void> {
    const opens = !this.webContents.isOpen
    // Remembered before the new window takes the focus, so that it can be given back if this one
    // should open without it.
    const before = BrowserWindow.getFocusedWindow()
    const loaded = this.webContents.loadURL(url)
    if (opens) {
      this.webContents.page.then((page) => {
        page.once('closed', () => this.#closed())
        // The window may have been destroyed while its page was still opening; the page would
        // otherwise stay without an owner.
        if (this.isDestroyed()) return void page.close()
        if (!this.#visible) this.#place({ windowState: 'minimized' })
        // The browser gives each new window the focus.
        ;(this.#opensFocused ? this : before)?.focus()
      }, fail)
    }
    return loaded
  }

  /** Asks the window's listeners, then the page, either of which may keep it open. */
  close(): void {
    if (announce(this, 'close')) return windowStays()
    if (!this.webContents.isOpen) return this.#closed()
    // A page that hasn't begun to load has nothing to say, and might not hear the question.
    const mayRefuse = this.webContents.getURL() !== ''
    this.#closable()
      .then((page): Promise<unknown> => {
        if (isQuitting()) page.session.tell('Network.emulateNetworkConditions', OFFLINE)
        // `Page.close` lets the page object, while page.close() doesn't ask. Neither marks the
        // window as closed here: that follows from the page's `closed` event, so a refusal leaves
        // everything as it was.
        return mayRefuse ? page.session.send('Page.close') : page.close()
      })
      .catch(fail)
  }

  destroy(): void {
    // Takes effect at once, without waiting for the browser. The page's own `closed` event arrives
    // later and finds nothing left to do.
    this.#closed()
    if (this.webContents.isOpen) {
      this.#closable()
        .then((page) => page.close())
        .catch(fail)
    }
  }

  /** The page, once the browser would stay without it. */
  async #closable(): Promise<BrowserPage> {
    // Chromium ends with its last window, and its exit would end this process as well, so the
    // spare window must exist first.
    await (await runningBrowser()).keepOpen()
    return this.webContents.page
  }

  isDestroyed = () => !openWindows.has(this)

  show(): void {
    this.showInactive()
    this.focus()
  }

  showInactive(): void {
    if (this.#visible) return
    this.#visible = true
    this.#place({ windowState: 'normal' })
  }

  /**
   * Hiding is done by minimising, but #state stays untouched, so a hidden window doesn't report
   * itself as minimised.
   */
  hide(): void {
    if (!this.#visible) return
    this.#visible = false
    this.#place({ windowState: 'minimized' })
  }

  isVisible = () => this.#visible
  focus(): void {
    this.webContents.focus()
    // Headless, the focus is simply declared here; otherwise it changes when the page reports it.
    if (options.headless) this.#setFocused(true)
  }
  blur(): void {
    if (options.headless) this.#setFocused(false)
  }
  isFocused = () => this.#focused

  minimize = () => this.#enter('minimized')
  isMinimized = () => this.#state === 'minimized'
  restore = () => this.#enter('normal')
  setFullScreen = (on: boolean) => this.#enter(on ? 'fullscreen' : 'normal')
  isFullScreen = () => this.#state === 'fullscreen'

  getBounds = () => ({ ...this.#bounds })
  setBounds(bounds: Partial<Electron.Rectangle>): void {
    // Checked before anything is stored, so a bad value such as a width of 800.5 leaves the bounds
    // unchanged.
    if (Object.values(bounds).some((value) => !Number.isInteger(value)))
      throw new TypeError('Error processing argument')
    // Fields that aren't given keep their value: { width: 900 } changes only the width, yet the
    // whole place is sent.
    Object.assign(this.#bounds, bounds)
    this.#place(placeOf(this.#bounds))
  }

  setIgnoreMouseEvents = (ignoresMouse: boolean) => void Object.assign(this.shown, { ignoresMouse })
  setProgressBar = (progress: number) => void Object.assign(this.shown, { progress })
  setTitleBarOverlay = (titleBarOverlay: Electron.TitleBarOverlayOptions) =>
    void Object.assign(this.shown, { titleBarOverlay })
  /** Chromium's windows have no such trait. */
  setVisibleOnAllWorkspaces(): void {}

  #hear(message: WindowMessage): void {
    switch (message.type) {
      case 'ready':
        // Each newly loaded page starts without knowing the focus, so a headless one is told when
        // it reports in.
        return options.headless ? this.webContents.tellFocused(this.#focused) : undefined
      case 'focus':
      case 'blur':
        return this.#setFocused(message.type === 'focus')
      case 'resize':
        return void this.#readBounds()
      case 'shortcut':
        return runShortcut(message.accelerator, this)
      default:
        message satisfies never
    }
  }

  #setFocused(focused: boolean): void {
    // Drops repeated reports. If B gains the focus while A has it, A emits `blur` and then B emits
    // `focus`; the late `blur` from A's page ends here.
    if (focused === this.#focused) return
    // The browser may tell the window that gains the focus first.
    if (focused) for (const window of BrowserWindow.getAllWindows()) window.#setFocused(false)
    this.#focused = focused
    if (options.headless) this.webContents.tellFocused(focused)
    this.emit(focused ? 'focus' : 'blur', {})
    appEvents.emit(`browser-window-${focused ? 'focus' : 'blur'}`, {}, this)
  }

  #enter(state: State): void {
    if (state === this.#state) return
    // The browser changes from one special state to another only by way of the normal one.
    if (this.#state !== 'normal' && state !== 'normal') this.#place({ windowState: 'normal' })
    this.#place({ windowState: state })
    this.#setState(state)
  }

  #setState(state: State): void {
    // The first check sees the old state and the second the new one, so going from full screen to
    // minimised emits only `leave-full-screen`.
    if (this.isFullScreen()) this.emit('leave-full-screen', {})
    this.#state = state
    if (this.isFullScreen()) this.emit('enter-full-screen', {})
  }

  /** The user has changed the window's size, perhaps to one of its states. */
  async #readBounds(): Promise<void> {
    const page = await this.webContents.page
    const { left, top, width, height, windowState } = await page.getBounds()
    this.#bounds = { x: left, y: top, width, height }
    // A hidden window is minimised for the browser, which mustn't be taken for a state that was
    // asked for.
    if (this.#visible && windowState !== this.#state) this.#setState(windowState)
  }

  #place(bounds: Protocol.Browser.Bounds): void {
    if (this.webContents.isOpen) this.webContents.page.then((page) => page.setBounds(bounds)).catch(fail)
  }

  #closed(): void {
    // Both destroy and the page's `closed` event lead here, and only the first finds the window in
    // the set. The rest therefore runs once, with `blur` before `closed`.
    if (!openWindows.delete(this)) return
    this.#setFocused(false)
    this.webContents.destroy()
    this.emit('closed', {})
    windowClosed()
  }
}
