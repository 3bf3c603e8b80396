import { app } from 'electron'
import type { WindowManager } from '../windows/WindowManager.ts'

interface DeepLinkOptions {
  scheme: string
  windows: Pick<WindowManager, 'reveal'>
}

/** Makes the operating system open this application for links of the scheme. */
export function registerLinkScheme(scheme: string): void {
  if (app.isPackaged) return void app.setAsDefaultProtocolClient(scheme)
  // An unpackaged run is the runtime's own program, which has to be told what to start, and on which data.
  const script = import.meta.filename
  const settings = process.argv.slice(1, Math.max(1, process.argv.indexOf(script)))
  app.setAsDefaultProtocolClient(scheme, process.execPath, [...settings, script])
}

/** Opens links of the application's own scheme as paths in a window. */
export class DeepLinkHandler {
  readonly #options: DeepLinkOptions

  constructor(options: DeepLinkOptions) {
    this.#options = options
  }

  findInArgv(argv: readonly string[]): string | undefined {
    return argv.find((argument) => argument.startsWith(`${this.#options.scheme}:`))
  }

  /** Ignores a link that isn't a plain path of the application. */
  open(link: string): void {
    const { scheme, windows } = this.#options
    if (!URL.canParse(link)) return
    const url = new URL(link)
    if (url.protocol !== `${scheme}:` || url.username || url.password || url.hash) return
    if (!url.host && !url.pathname) return windows.reveal()

    const target = `/${url.host}${url.pathname}${url.search}`
    if (target.startsWith('//') || target.includes('\\')) return
    windows.reveal(target)
  }
}
