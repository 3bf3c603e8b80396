import { EventEmitter } from 'node:events'
import { app, BrowserWindow, nativeTheme, type BrowserWindowConstructorOptions, type IpcMainEvent } from 'electron'
import type { ListenerChannel } from '~/bridge/channel.ts'
import { channels } from '~/bridge/index.ts'
import { sendToWindow, type PayloadArgument } from '../ipc/IpcRouter.ts'
import { isAppUrl } from './appOrigin.ts'
import { guardNavigation } from './guardNavigation.ts'
import { reviveCrashed } from './reviveCrashed.ts'

type WindowSize = Pick<BrowserWindowConstructorOptions, 'width' | 'height' | 'minWidth' | 'minHeight'>

const MAIN_WINDOW: WindowSize = { width: 1280, height: 820, minWidth: 720, minHeight: 520 }

interface WindowManagerOptions {
  baseUrl: string
  /** The bridge script, each page's only access to the host. */
  preload: string
  apiUrl: string
  getAccessToken(): Promise<string | null>
}

/** Main and live-view windows. The overlay and the recording bar aren't among them. */
export class WindowManager extends EventEmitter<{
  closing: [event: Electron.Event, window: BrowserWindow]
  closingLast: [event: Electron.Event]
  lastClosed: []
}> {
  readonly #options: WindowManagerOptions
  /** In opening order. */
  readonly #windows = new Set<BrowserWindow>()
  readonly #loading = new WeakSet<BrowserWindow>()
  /** The one that the user was in last. */
  #front: BrowserWindow | null = null

  constructor(options: WindowManagerOptions) {
    super()
    this.#options = options
    const { apiUrl, getAccessToken } = options
    app.on('web-contents-created', (_, contents) =>
      guardNavigation(contents, { apiUrl, getAccessToken, openWindow: (url) => this.open(url) }),
    )
  }

  get hasWindows(): boolean {
    return this.#windows.size > 0
  }

  /** Whether it is a main or live-view window. */
  has(window: BrowserWindow): boolean {
    return this.#windows.has(window)
  }

  /** Those whose page is there. */
  get loaded(): BrowserWindow[] {
    return [...this.#windows].filter((window) => !this.#loading.has(window))
  }

  /** Whether the user has gone on to another window, in which he also is while he uses another program. */
  isBehind(window: BrowserWindow | null): boolean {
    return this.#front !== null && this.#front !== window
  }

  open(path = '/', size = MAIN_WINDOW): BrowserWindow {
    const url = new URL(path, this.#options.baseUrl).href
    if (!isAppUrl(url)) throw new Error('Rejected navigation outside the app.')

    const window = new BrowserWindow({
      ...size,
      backgroundColor: nativeTheme.shouldUseDarkColors ? '#060709' : '#f5f6f8',
      autoHideMenuBar: true,
      ...(process.platform === 'darwin'
        ? { titleBarStyle: 'hiddenInset' }
        : { titleBarStyle: 'hidden', titleBarOverlay: true }),
      webPreferences: { preload: this.#options.preload, sandbox: true, contextIsolation: true, nodeIntegration: false },
    })
    this.#windows.add(window)
    window.on('enter-full-screen', () => sendToWindow(window, channels.app.onChange, true))
    window.on('leave-full-screen', () => sendToWindow(window, channels.app.onChange, false))
    window.on('focus', () => (this.#front = window))
    window.on('close', (event) => {
      if (this.#windows.size === 1) this.emit('closingLast', event)
      else this.emit('closing', event, window)
    })
    // Windows logs out without a quit. A page has as long as the system takes to ask every application.
    window.on('query-session-end', () => sendToWindow(window, channels.app.onSaveTexts))
    window.on('closed', () => {
      this.#windows.delete(window)
      if (this.#front === window) this.#front = null
      if (!this.hasWindows) this.emit('lastClosed')
    })
    this.#awaitPage(window)
    window.webContents.on('render-process-gone', () => this.#awaitPage(window))
    reviveCrashed(() => window.isDestroyed() || window.webContents.reload())(window.webContents)
    // A load that the next one interrupts fails, which is no fault.
    window.loadURL(url).catch(() => {})
    return window
  }

  /** Brings a window forward and to the path, when one is given. Opens one when there is none. */
  reveal(path?: string, skipped?: BrowserWindow | null): void {
    const focused = BrowserWindow.getFocusedWindow()
    const candidates = [...this.#windows].filter((window) => window !== skipped)
    const target = candidates.find((window) => window === focused) ?? candidates[0]
    if (!target) {
      this.open(path)
      return
    }
    if (target.isMinimized()) target.restore()
    // On macOS a window of an application in the background stays there.
    if (process.platform === 'darwin') app.focus({ steal: true })
    target.focus()
    if (path !== undefined) this.navigate(target, path)
  }

  /** Has the window's page show a path. What is sent before the page's bridge script runs would be lost. */
  navigate(window: BrowserWindow, path: string): void {
    const send = () => sendToWindow(window, channels.app.onNavigate, path)
    if (this.#loading.has(window)) window.webContents.once('did-stop-loading', send)
    else send()
  }

  #awaitPage(window: BrowserWindow): void {
    this.#loading.add(window)
    window.webContents.once('did-stop-loading', () => this.#loading.delete(window))
  }

  /** Sends to every window of the application, the overlay and the recording bar included. */
  broadcast<Payload>(channel: ListenerChannel<Payload>, ...payload: PayloadArgument<NoInfer<Payload>>): void {
    for (const window of BrowserWindow.getAllWindows()) sendToWindow(window, channel, ...payload)
  }

  isAppSender({ senderFrame }: Pick<IpcMainEvent, 'senderFrame'>): boolean {
    return senderFrame !== null && senderFrame.parent === null && isAppUrl(senderFrame.url)
  }
}
