import { spawn, type ChildProcess } from 'node:child_process'
import { EventEmitter } from 'node:events'
import path from 'node:path'
import type { Readable, Writable } from 'node:stream'
import type { Protocol } from 'devtools-protocol'
import { DevToolsConnection, type DevToolsSession } from './devtools.ts'
import { findBrowser } from './findBrowser.ts'
import { options, systemFolder } from './options.ts'

const HEADLESS_SCREEN = { width: 1600, height: 1000 }

/** Everything that Chromium does on its own account costs time at start and is none of the application's business. */
const QUIET = [
  '--no-first-run',
  '--no-default-browser-check',
  '--hide-crash-restore-bubble',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-component-extensions-with-background-pages',
  '--disable-default-apps',
  '--disable-extensions',
  '--disable-sync',
  '--disable-search-engine-choice-screen',
  '--disable-features=Translate,MediaRouter,OptimizationHints,AutofillServerCommunication',
  '--password-store=basic',
  '--use-mock-keychain',
]

/** Windows of the application are always in use, even while another one covers them. */
const AWAKE = [
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  '--disable-renderer-backgrounding',
]

export interface PageServer {
  port: number
  /** The Base64 SHA-256 of the certificate's public key. */
  certificateHash: string
}

/** One page of the application, in a window of its own. Emits `closed`. */
export class Page extends EventEmitter<{ closed: [] }> {
  readonly session: DevToolsSession
  readonly #browser: DevToolsSession
  readonly #targetId: string
  readonly #windowId: number

  constructor(session: DevToolsSession, browser: DevToolsSession, targetId: string, windowId: number) {
    super()
    this.session = session
    this.#browser = browser
    this.#targetId = targetId
    this.#windowId = windowId
  }

  async getBounds(): Promise<Required<Protocol.Browser.Bounds>> {
    const { bounds } = await this.#browser.send('Browser.getWindowBounds', { windowId: this.#windowId })
    return bounds as Required<Protocol.Browser.Bounds>
  }

  setBounds = (bounds: Protocol.Browser.Bounds) =>
    this.#browser.send('Browser.setWindowBounds', { windowId: this.#windowId, bounds })

  /** Closes the window without asking its page. */
  close = () => this.#browser.send('Target.closeTarget', { targetId: this.#targetId })
}

interface Opening {
  prepare(session: DevToolsSession, targetId: string): void
  opened(page: Promise<Page>): void
}

/**
 * An installed Chromium that shows the application's pages in windows without browser controls. Such windows come
 * only from a page that opens them, so its first page stays minimised and does just that.
 */
export class Browser {
  readonly process: ChildProcess
  readonly devTools: DevToolsConnection
  readonly #pages = new Map<Protocol.Target.SessionID, Page>()
  #opening: Opening | undefined
  #lastOpened: Promise<unknown> = Promise.resolve()
  #opener: { targetId: string; session: DevToolsSession } | undefined
  readonly #ready: Promise<void>
  #closing = false

  constructor(server: PageServer) {
    const executable = options.browser ?? findBrowser()
    if (!executable) throw new Error('No Chromium was found. Install one, or name it in CHROMIUM_PATH.')
    this.process = spawn(executable, browserArguments(server), {
      stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
      // Ctrl+C in a terminal reaches the host alone, which then closes the browser in good order.
      detached: true,
    })
    // The application can't outlive its windows' browser.
    this.process.once('exit', () => this.#closing || process.exit(1))
    const [, , , output, input] = this.process.stdio
    this.devTools = new DevToolsConnection(output as Writable, input as Readable)
    this.#ready = this.#connect()
  }

  /** Opens a page in a window of its own. `prepare` sends what must hold before its first request. */
  open(url: string, features: Record<string, number>, prepare: Opening['prepare']): Promise<Page> {
    const opening = this.#lastOpened
      .then(() => this.#ready)
      .then(
        () =>
          new Promise<Page>((resolve, reject) => {
            this.#opening = { prepare, opened: resolve }
            const list = Object.entries(features).map(([name, value]) => `${name}=${value}`)
            const call = `window.open(${JSON.stringify(url)}, '_blank', 'popup,noopener,${list.join()}'); 0`
            this.#opener!.session.send('Runtime.evaluate', { expression: call, userGesture: true }).catch(reject)
          }),
      )
    this.#lastOpened = opening.catch(() => {})
    return opening
  }

  /** Opens an ordinary browser window, as the system's browser would. */
  async openBrowserWindow(url: string): Promise<void> {
    await this.#ready
    await this.devTools.browser.send('Target.createTarget', { url, newWindow: true })
  }

  async close(): Promise<void> {
    this.#closing = true
    const exited = new Promise((resolve) => this.process.once('exit', resolve))
    await this.devTools.browser.send('Browser.close').catch(() => this.process.kill())
    await exited
  }

  async #connect(): Promise<void> {
    const { browser } = this.devTools
    await new Promise<void>((resolve, reject) => {
      this.process.once('error', reject)
      browser.on('Target.attachedToTarget', (event) => {
        const session = this.devTools.session(event.sessionId)
        if (this.#opener) return this.#attached(event, session)
        this.#opener = { targetId: event.targetInfo.targetId, session }
        resolve()
      })
      browser.on('Target.detachedFromTarget', ({ sessionId }) => {
        this.#pages.get(sessionId)?.emit('closed')
        this.#pages.delete(sessionId)
      })
      browser
        .send('Target.setAutoAttach', {
          autoAttach: true,
          waitForDebuggerOnStart: true,
          flatten: true,
          filter: [{ type: 'page' }],
        })
        .catch(reject)
    })
    const { targetId } = this.#opener!
    const { windowId } = await browser.send('Browser.getWindowForTarget', { targetId })
    void browser.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } })
  }

  #attached({ sessionId, targetInfo }: Protocol.Target.AttachedToTargetEvent, session: DevToolsSession): void {
    const opening = this.#opening
    if (targetInfo.openerId !== this.#opener?.targetId || !opening) {
      // A page of the system's browser: none of ours.
      void session.send('Runtime.runIfWaitingForDebugger').catch(() => {})
      void this.devTools.browser.send('Target.detachFromTarget', { sessionId }).catch(() => {})
      return
    }
    this.#opening = undefined
    const { targetId } = targetInfo
    opening.prepare(session, targetId)
    opening.opened(
      this.devTools.browser.send('Browser.getWindowForTarget', { targetId }).then(({ windowId }) => {
        const page = new Page(session, this.devTools.browser, targetId, windowId)
        this.#pages.set(sessionId, page)
        return page
      }),
    )
    void session.send('Runtime.runIfWaitingForDebugger')
  }
}

function browserArguments({ port, certificateHash }: PageServer): string[] {
  const screen = `--screen-info={${HEADLESS_SCREEN.width}x${HEADLESS_SCREEN.height}}`
  return [
    '--remote-debugging-pipe',
    ...(options.test ? ['--remote-debugging-port=0'] : []),
    `--user-data-dir=${path.join(systemFolder, 'Browser')}`,
    `--host-resolver-rules=MAP tavrin:443 127.0.0.1:${port}`,
    `--ignore-certificate-errors-spki-list=${certificateHash}`,
    // Chromium's sandbox refuses to run for root, as in containers. `--test-type` keeps its warnings out of the windows.
    ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    '--test-type',
    ...QUIET,
    ...AWAKE,
    ...(options.headless ? ['--headless', screen] : []),
    ...options.browserArguments,
    '--app=data:text/html,',
  ]
}

let running: Promise<Browser> | undefined

export function startBrowser(server: Promise<PageServer>): void {
  running = server.then((started) => new Browser(started))
  // Whoever needs the browser learns of its failure.
  running.catch(() => {})
}

/** The browser of this process. There is none in unit tests, which import single modules of the application. */
export const runningBrowser = (): Promise<Browser> =>
  running ?? Promise.reject(new Error('The application was not started by the runtime'))
