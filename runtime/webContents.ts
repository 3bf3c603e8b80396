/*
 * Drives one page of the application over a DevTools session and offers it with the methods and
 * events of Electron's `WebContents`. The first `loadURL` opens the browser page, and `#prepare`
 * then turns DevTools events into Electron's events and keeps `mainFrame.url` current. What the
 * page itself says arrives through the `PageChannel` in `#receive`, which passes it to the IPC
 * emitters, to `announceNavigation` or to the window. All instances share `all`, which decides
 * whether one counts as destroyed, and `zoomFactors`, which holds the zoom per host.
 */
import { EventEmitter } from 'node:events'
import type { Protocol } from 'devtools-protocol'
import type Electron from 'electron'
import { runningBrowser, type WindowPlace } from './browser.ts'
import type { BrowserPage } from './browserPage.ts'
import { bridgeScript } from './bridgeScript.ts'
import type { DevToolsSession } from './devtools.ts'
import { saveDownload } from './downloads.ts'
import { appEvents } from './events.ts'
import { IpcMain, ipcMain } from './ipcMain.ts'
import { announceNavigation, guardRequests } from './navigation.ts'
import { NavigationHistory } from './navigationHistory.ts'
import { followTheme } from './nativeTheme.ts'
import { PageChannel } from './pageChannel.ts'
import { toAppUrl, toPageUrl } from './pageOrigin.ts'
import type { Session } from './session.ts'
import type { Call, PageMessage } from './wire.ts'

/** What a page tells of its window, for the window to act upon. */
export type WindowMessage = Exclude<PageMessage, { type: 'send' | 'invoke' | 'outside' }>

interface ContentsOptions {
  preload: string | undefined
  session: Session
  place(): WindowPlace
  tellWindow(message: WindowMessage): void
}

/**
 * Membership is the life of a page: the constructor adds it, `destroy` removes it, and
 * `isDestroyed` looks nowhere else.
 */
const all = new Set<WebContents>()
/** The browser zooms all pages of a host together. */
const zoomFactors = new Map<string, number>()
let lastId = 0

/** A page of the application, from before its first request until its window has closed. */
export class WebContents
  extends EventEmitter
  implements
    Pick<
      Electron.WebContents,
      | 'id'
      | 'send'
      | 'getURL'
      | 'isDestroyed'
      | 'loadURL'
      | 'reload'
      | 'focus'
      | 'executeJavaScript'
      | 'getZoomFactor'
      | 'setZoomFactor'
      | 'setZoomMode'
      | 'forcefullyCrashRenderer'
      | 'downloadURL'
    >
{
  static getAllWebContents = () => [...all]
  static fromId = (id: number) => [...all].find((contents) => contents.id === id)

  readonly id = ++lastId
  readonly session: Session
  /** Hears this page alone. */
  readonly ipc = new IpcMain()
  /**
   * One object for the page's whole life, changed in place, so a listener that keeps a
   * `senderFrame` sees later addresses in it too. It must stay below `id`, which it reads.
   */
  readonly mainFrame = { url: '', parent: null, frameTreeNodeId: this.id }
  readonly navigationHistory = new NavigationHistory()
  readonly #options: ContentsOptions
  readonly #channel = new PageChannel({
    told: (message) => this.#receive(message),
    asked: (call) => ipcMain.answerAtOnce(this.#sender(call.url), call),
  })
  /**
   * Undefined until the first `loadURL`. It holds a promise rather than the page, so that commands
   * given while the browser is still opening it wait their turn.
   */
  #page: Promise<BrowserPage> | undefined
  #hostNavigates = false
  #openHandler: Parameters<Electron.WebContents['setWindowOpenHandler']>[0] = () => ({ action: 'deny' })
  #zooms = true

  constructor(options: ContentsOptions) {
    super()
    this.#options = options
    this.session = options.session
    all.add(this)
    // Comes last, so that a listener finds the contents complete and already registered under
    // their id. No page is open yet, and `page` still rejects.
    appEvents.emit('web-contents-created', {}, this)
  }

  /** The page in the browser, once it is there. */
  get page(): Promise<BrowserPage> {
    // Rejects rather than throws, so that `#command` can swallow it like any other failure, while
    // `executeJavaScript` passes it on to its caller.
    return this.#page ?? Promise.reject(new Error('The window has loaded no page yet'))
  }

  /** Whether it has begun to load its first page. */
  get isOpen(): boolean {
    return this.#page !== undefined
  }

  getURL = () => this.mainFrame.url
  isDestroyed = () => !all.has(this)
  /**
   * A factor of 1.5 set for a host is what each of its pages reports, except one whose zoom mode
   * is disabled, which reports 1. A host without an entry gives 1 as well.
   */
  getZoomFactor = () => (this.#zooms && zoomFactors.get(this.#host)) || 1
  forcefullyCrashRenderer = () => this.#command((devTools) => devTools.send('Page.crash'))
  setWindowOpenHandler(handler: Parameters<Electron.WebContents['setWindowOpenHandler']>[0]): void {
    this.#openHandler = handler
  }

  async loadURL(url: string): Promise<void> {
    // Listens before the navigation is asked for, so that a quick load can't finish unheard.
    const loaded = new Promise<void>((resolve) => this.once('did-finish-load', resolve))
    // Set before the browser hears of the address, since `takeHostNavigation` may be asked as soon
    // as the request goes out.
    this.#hostNavigates = true
    if (this.#page) {
      const { session: devTools } = await this.#page
      await devTools.send('Page.navigate', { url: toPageUrl(url) })
    } else {
      // Assigned without waiting first: a second `loadURL` in the meantime then takes the other
      // branch and navigates this page instead of opening another.
      this.#page = runningBrowser().then((browser) =>
        browser.open(toPageUrl(url), this.#options.place(), (page) =>
          this.#prepare(page, new URL(toPageUrl(url)).origin),
        ),
      )
      await this.#page
    }
    // Opening or navigating is only the start; the caller waits on until `did-finish-load`.
    return loaded
  }

  send = (channel: string, ...args: unknown[]) => this.#channel.send({ type: 'send', channel, args })
  tellFocused = (focused: boolean) => this.#channel.send({ type: 'focused', focused })
  reload = () => this.#command((devTools) => devTools.send('Page.reload'))
  focus = () => this.#command((devTools) => devTools.send('Page.bringToFront'))

  async executeJavaScript(expression: string, userGesture = false): Promise<unknown> {
    const { session: devTools } = await this.page
    const { result, exceptionDetails } = await devTools.send('Runtime.evaluate', {
      expression,
      userGesture,
      awaitPromise: true,
      returnByValue: true,
    })
    // What the script throws becomes an error on this side, with the description of the thrown
    // value or, where it has none, the general text of the exception.
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
    return result.value
  }

  setZoomFactor(factor: number): void {
    if (!this.#zooms) return
    zoomFactors.set(this.#host, factor)
    // Pages of the same host follow at once, this one included. Each works out its own factor
    // again, so one with zoom disabled stays at 1.
    for (const contents of all) if (contents.#host === this.#host) contents.#zoom()
  }

  setZoomMode(mode: 'default' | 'disabled'): void {
    this.#zooms = mode === 'default'
    this.#zoom()
  }

  #zoom(): void {
    // The zoom is a style on the root element and goes with the document, which is why `#prepare`
    // applies it again after `Page.domContentEventFired`.
    const expression = `document.documentElement.style.zoom = ${this.getZoomFactor()}`
    this.#command((devTools) => devTools.send('Runtime.evaluate', { expression }))
  }

  get #host(): string {
    // The port is part of the host: pages on `localhost:3000` and `localhost:4000` zoom
    // separately.
    return URL.canParse(this.mainFrame.url) ? new URL(this.mainFrame.url).host : ''
  }

  downloadURL(url: string, { headers = {} }: Electron.DownloadURLOptions = {}): void {
    void saveDownload(this, url, headers)
  }

  /** Whether the host itself has asked for the page's next address, and so needs no telling. Asking forgets it. */
  takeHostNavigation(): boolean {
    // Reads and clears in one go, so one `loadURL` excuses one navigation; asking twice gives
    // true, then false.
    const byHost = this.#hostNavigates
    this.#hostNavigates = false
    return byHost
  }

  /** The page is being replaced by another. */
  leavePage = () => this.#channel.pause()

  /** The window has closed. */
  destroy(): void {
    // `delete` gives false the second time, so `destroyed` is emitted once. The page leaves the
    // set first, and its listeners already find `isDestroyed()` true.
    if (!all.delete(this)) return
    this.#channel.close()
    this.emit('destroyed')
  }

  /** Sends what must hold before the page's first request. */
  #prepare({ session: devTools, targetId }: BrowserPage, origin: string): void {
    this.navigationHistory.follow(devTools)
    devTools.tell('Page.enable')
    devTools.tell('Page.setLifecycleEventsEnabled', { enabled: true })
    this.#channel.connect(devTools)
    const source = bridgeScript(this.#channel.secret, this.#options.preload, origin)
    devTools.tell('Page.addScriptToEvaluateOnNewDocument', { source })
    guardRequests(this, devTools, targetId)
    followTheme(this, devTools)

    devTools
      .on('Page.frameNavigated', ({ frame }) => {
        // Frames inside the page have a parent; without this check their addresses would replace
        // that of the page.
        if (frame.parentId) return
        // The first page of all has begun to load before its requests are watched.
        if (frame.url !== 'about:blank') this.#hostNavigates = false
        // DevTools gives the fragment apart from the address: `/a` and `#b` are joined to `/a#b`.
        this.mainFrame.url = toAppUrl(frame.url + (frame.urlFragment ?? ''))
        this.emit('did-navigate', {}, this.mainFrame.url)
      })
      .on('Page.navigatedWithinDocument', ({ frameId, url }) => {
        // The target id of a page is also the id of its top frame, so this drops what happens in
        // inner frames.
        if (frameId !== targetId) return
        this.mainFrame.url = toAppUrl(url)
        this.emit('did-navigate-in-page', {}, this.mainFrame.url, true)
      })
      .on('Page.domContentEventFired', () => this.getZoomFactor() !== 1 && this.#zoom())
      .on('Page.loadEventFired', () => {
        // The blank page that a window opens with has no address.
        if (!this.mainFrame.url) return
        this.emit('did-finish-load', {})
        this.emit('did-stop-loading', {})
      })
      .on('Page.lifecycleEvent', ({ name, frameId }) => {
        // The browser's own page for a failure isn't the application's.
        const hasFailed = this.mainFrame.url.startsWith('chrome-error:')
        if (name === 'firstContentfulPaint' && frameId === targetId && !hasFailed) this.emit('drawn')
      })
      .on('Page.windowOpen', (attempt) => this.#askAboutWindow(attempt))
      .on('Inspector.targetCrashed', () => {
        this.emit('render-process-gone', {}, { reason: 'crashed', exitCode: 1 })
      })
  }

  #askAboutWindow({ url, windowName, windowFeatures }: Protocol.Page.WindowOpenEvent): void {
    const referrer = { url: this.mainFrame.url, policy: 'default' as const }
    // `join` puts commas between the features, as in `window.open`: `width=300` and `height=200`
    // become `width=300,height=200`.
    const details = { url: toAppUrl(url), frameName: windowName, features: windowFeatures.join(), referrer }
    // The browser has refused the window already; only that answer exists here.
    const { action } = this.#openHandler({ ...details, disposition: 'foreground-tab' })
    // Any other answer expects a window that won't come, so it fails loudly instead of being
    // ignored.
    if (action !== 'deny') throw new Error('The runtime opens no windows for pages')
  }

  #receive({ url, ...message }: PageMessage & { url: string }): void {
    switch (message.type) {
      case 'send':
        // The page's own listeners hear a message before the shared ones, and both hear each
        // message.
        for (const ipc of [this.ipc, ipcMain]) ipc.emit(message.channel, this.#sender(url), ...message.args)
        return
      case 'invoke':
        return void this.#invoke(message.id, url, message)
      case 'outside':
        return void announceNavigation(this, message.link)
      default:
        // Whatever has no case above belongs to the window. A new kind of `PageMessage` lands here
        // too, unless `WindowMessage` excludes it and it gets a case.
        return this.#options.tellWindow(message)
    }
  }

  async #invoke(id: number, url: string, { channel, args }: Call): Promise<void> {
    try {
      // Only the shared `ipcMain` answers calls. The `id` goes back unchanged, with either
      // outcome, for the page to match it to its call.
      const value = await ipcMain.answer(this.#sender(url), { channel, args })
      this.#channel.send({ type: 'answer', id, value })
    } catch (error) {
      // A handler for `save` that throws `new Error('full')` gives "Error invoking remote method
      // 'save': Error: full".
      this.#channel.send({
        type: 'refusal',
        id,
        message: `Error invoking remote method '${channel}': ${String(error)}`,
      })
    }
  }

  #sender(url: string) {
    // More than a getter: it takes over the address that came with the message, so a handler sees
    // where the message was sent from even if no navigation event has told of it yet.
    this.mainFrame.url = toAppUrl(url)
    return { sender: this, senderFrame: this.mainFrame }
  }

  #command(run: (devTools: DevToolsSession) => Promise<unknown>): void {
    // For commands whose caller gets no result: failures vanish here, be it that no page was ever
    // loaded or that the browser refused. What must report its failure has to await `page` itself.
    this.page.then(({ session: devTools }) => run(devTools)).catch(() => {})
  }
}
