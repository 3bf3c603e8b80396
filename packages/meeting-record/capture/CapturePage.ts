import { EventEmitter } from 'node:events'
import path from 'node:path'
import { BrowserWindow, session, type Session } from 'electron'
import { captureError } from '../errors.ts'
import { PAGE_CHANNEL, type PageCalls, type PageMessage } from './messages.ts'

/** Never leaves the machine: the session itself answers. Only a page of such an address may open devices. */
const PAGE_URL = 'https://capture.invalid/'

let captureSession: Session | undefined

/** Apart from the application's pages, which may neither use the microphone nor capture the screen. */
function openSession(): Session {
  if (captureSession) return captureSession
  captureSession = session.fromPartition('meeting-record')
  captureSession.protocol.handle(
    'https',
    () => new Response('<!doctype html>', { headers: { 'content-type': 'text/html' } }),
  )
  captureSession.setDisplayMediaRequestHandler(({ frame }, answer) =>
    // The page's own picture stands in for a screen's, which would need a permission of its own.
    answer(frame && { video: frame, audio: 'loopback' }),
  )
  return captureSession
}

/** The hidden page that captures. */
export class CapturePage extends EventEmitter<{ message: [message: PageMessage]; crashed: [] }> {
  readonly #window = new BrowserWindow({
    show: false,
    width: 200,
    height: 100,
    webPreferences: {
      preload: path.join(import.meta.dirname, 'capture.cjs'),
      session: openSession(),
      sandbox: true,
      contextIsolation: true,
      nodeIntegration: false,
      backgroundThrottling: false,
    },
  })

  readonly #crashed: Promise<never>

  constructor() {
    super()
    const { webContents } = this.#window
    webContents.ipc.on(PAGE_CHANNEL, (_, message: PageMessage) => this.emit('message', message))
    this.#crashed = new Promise((_, reject) => {
      webContents.once('render-process-gone', (_event, { reason }) => {
        reject(captureError('InternalError', `The capturing page is gone (${reason})`))
        this.emit('crashed')
      })
    })
    this.#crashed.catch(() => {})
  }

  load = () => this.#window.loadURL(PAGE_URL)

  /** Counts as the user's doing, without which a page may not capture. */
  call<Name extends keyof PageCalls>(
    name: Name,
    ...args: Parameters<PageCalls[Name]>
  ): Promise<Awaited<ReturnType<PageCalls[Name]>>> {
    const code = `capture.${name}(...${JSON.stringify(args)})`
    // A crashed page leaves its calls without an answer.
    return Promise.race([this.#crashed, this.#window.webContents.executeJavaScript(code, true)])
  }

  close(): void {
    this.removeAllListeners()
    if (!this.#window.isDestroyed()) this.#window.destroy()
  }
}
