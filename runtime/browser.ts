import type { ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import type { Readable, Writable } from 'node:stream'
import type { Protocol } from 'devtools-protocol'
import { BrowserPage } from './browserPage.ts'
import { profile, startChromium, type PageServer } from './chromium.ts'
import { DevToolsConnection, type DevToolsSession } from './devtools.ts'
import { START_PAGE } from './pageOrigin.ts'
import { waitForProfile } from './waitForProfile.ts'

export interface WindowPlace {
  left: number
  top: number
  width: number
  height: number
}

type Attached = Protocol.Target.AttachedToTargetEvent
type OpenWindow = (place: WindowPlace) => Promise<unknown>

/** An installed Chromium that shows the application's pages in windows without browser controls. */
export class Browser {
  readonly devTools: DevToolsConnection
  readonly #server: PageServer
  readonly #process: ChildProcess
  readonly #pages = new Map<Protocol.Target.SessionID, BrowserPage>()
  /** The window that Chromium itself opens, until the application's first one takes it. */
  #first: Promise<Attached> | undefined
  #opener: Promise<OpenWindow> | undefined
  #openerId: string | undefined
  /** Takes the page that opens next. Windows open one at a time, so that each finds its own. */
  #takeNext: ((attached: Attached) => void) | undefined
  #lastOpened: Promise<unknown> = Promise.resolve()
  #closing = false
  #tellFirstPage!: (page: BrowserPage) => void
  readonly #firstPage = new Promise<BrowserPage>((resolve) => (this.#tellFirstPage = resolve))

  constructor(server: PageServer) {
    this.#server = server
    this.#process = startChromium(server)
    // The application can't outlive the browser of its windows.
    this.#process.once('exit', () => this.#closing || process.exit(1))
    const [, , , output, input] = this.#process.stdio
    this.devTools = new DevToolsConnection(output as Writable, input as Readable)
    this.#first = this.#openNext(
      async () => {},
      (attached) => attached,
    )
    this.#followPages()
  }

  /** Opens a page in a window of its own. `prepare` sends what must hold before its first request. */
  open(url: string, place: WindowPlace, prepare: (page: BrowserPage) => void): Promise<BrowserPage> {
    const first = this.#first
    this.#first = undefined
    if (first) return first.then((attached) => this.#takeFirst(attached, url, place, prepare))

    // It opens as the others do, so it has to come before this one.
    const opener = this.keepOpen()
    const openWindow = async () => (await opener)(place)
    return this.#openNext(openWindow, (attached) => {
      const page = this.#follow(attached, prepare)
      void this.#load(page.session, url).catch(() => {})
      return page
    })
  }

  /**
   * Chromium ends with its last window, and only a page can open more without browser controls. One stays minimised
   * for both. It comes after the first screen, which it would delay.
   */
  keepOpen(): Promise<OpenWindow> {
    this.#opener ??= this.#openOpener()
    return this.#opener
  }

  /** The first window already loads the start page. */
  #takeFirst(attached: Attached, url: string, place: WindowPlace, prepare: (page: BrowserPage) => void): BrowserPage {
    const page = this.#follow(attached, prepare)
    const { session } = page
    page.setBounds(place).catch(() => {})
    session.on('Page.lifecycleEvent', ({ name }) => {
      if (name === 'firstContentfulPaint') void this.keepOpen()
    })
    // Chromium may drop a request that it has sent while it was still setting up its network.
    session.on('Page.frameNavigated', ({ frame }) => {
      if (frame.unreachableUrl === url) session.tell('Page.navigate', { url })
    })
    void this.#settle(session)
      .catch(() => undefined)
      .then((shown) => {
        if (url !== START_PAGE || shown !== 'about:') session.tell('Page.navigate', { url })
        this.#server.begin()
      })
    return page
  }

  #follow({ sessionId, targetInfo }: Attached, prepare: (page: BrowserPage) => void): BrowserPage {
    const page = new BrowserPage(this.devTools.session(sessionId), this.devTools.browser, targetInfo.targetId)
    this.#pages.set(sessionId, page)
    this.#tellFirstPage(page)
    prepare(page)
    return page
  }

  /** A window that opened with its address would have sent the first request before we could see it. */
  async #load(session: DevToolsSession, url: string): Promise<void> {
    await this.#settle(session)
    await session.send('Page.navigate', { url })
  }

  /** The next page keeps only what the blank one has taken in, and it answers in order. */
  async #settle(session: DevToolsSession): Promise<string> {
    session.tell('Runtime.runIfWaitingForDebugger')
    const { result } = await session.send('Runtime.evaluate', { expression: 'location.protocol' })
    return result.value
  }

  /** Only a page can have it cleared, so this waits for the first. */
  async clearCache(): Promise<void> {
    const page = await this.#firstPage
    await (this.#pages.values().next().value ?? page).session.send('Network.clearBrowserCache')
  }

  /** Opens an ordinary browser window, as the system's browser would. */
  async openBrowserWindow(url: string): Promise<void> {
    await this.keepOpen()
    await this.devTools.browser.send('Target.createTarget', { url, newWindow: true })
  }

  async close(): Promise<void> {
    this.#closing = true
    const exited = once(this.#process, 'exit')
    this.devTools.closeBrowser()
    await exited
  }

  async #openOpener(): Promise<OpenWindow> {
    const target = { url: 'about:blank', newWindow: true, windowState: 'minimized' } as const
    const opener = await this.#openNext(
      () => this.devTools.browser.send('Target.createTarget', target),
      ({ sessionId, targetInfo: { targetId } }) => {
        const session = this.devTools.session(sessionId)
        session.tell('Runtime.runIfWaitingForDebugger')
        return new BrowserPage(session, this.devTools.browser, targetId)
      },
    )
    this.#openerId = opener.targetId
    this.#minimizeOnceShown(opener).catch(() => {})
    return (place) => {
      const features = Object.entries(place).map(([name, value]) => `${name}=${value}`)
      const expression = `window.open('', '_blank', 'popup,noopener,${features.join()}'); 0`
      return opener.session.send('Runtime.evaluate', { expression, userGesture: true })
    }
  }

  /** A window manager may miss that a new window is minimised. Only one that shows draws. */
  async #minimizeOnceShown(page: BrowserPage): Promise<void> {
    const expression = 'new Promise(requestAnimationFrame)'
    await page.session.send('Runtime.evaluate', { expression, awaitPromise: true })
    await page.setBounds({ windowState: 'minimized' })
  }

  #openNext<Taken>(open: () => Promise<unknown>, take: (attached: Attached) => Taken): Promise<Taken> {
    const opened = this.#lastOpened.then(
      () =>
        new Promise<Taken>((resolve, reject) => {
          this.#takeNext = (attached) => resolve(take(attached))
          open().catch(reject)
        }),
    )
    this.#lastOpened = opened.catch(() => {})
    return opened
  }

  #followPages(): void {
    const { browser } = this.devTools
    browser.on('Target.attachedToTarget', (attached) => {
      // The rest are pages of the system's browser.
      const isOurs = attached.targetInfo.openerId === this.#openerId
      const take = isOurs ? this.#takeNext : undefined
      if (!take) return this.#letGo(attached)
      this.#takeNext = undefined
      take(attached)
    })
    browser.on('Target.detachedFromTarget', ({ sessionId }) => {
      this.#pages.get(sessionId)?.emit('closed')
      this.#pages.delete(sessionId)
    })
    const filter = [{ type: 'page' }]
    browser.tell('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true, filter })
  }

  #letGo({ sessionId }: Attached): void {
    const session = this.devTools.session(sessionId)
    session.tell('Runtime.runIfWaitingForDebugger')
    this.devTools.browser.tell('Target.detachFromTarget', { sessionId })
  }
}

let running: Promise<Browser> | undefined

export function startBrowser(server: Promise<PageServer>): void {
  running = Promise.all([server, waitForProfile(profile)]).then(([started]) => new Browser(started))
  running.catch((error: unknown) => {
    console.error(error instanceof Error ? error.message : error)
    process.exit(1)
  })
}

/** The browser of this process. There is none in unit tests, which import single modules of the application. */
export const runningBrowser = (): Promise<Browser> =>
  running ?? Promise.reject(new Error('The application was not started by the runtime'))
