import { EventEmitter } from 'node:events'
import type { Protocol } from 'devtools-protocol'
import type Electron from 'electron'
import { runningBrowser } from './browser.ts'
import { options } from './options.ts'
import { toPageUrl } from './pageOrigin.ts'
import { handleScheme } from './pageServer.ts'

type HeaderListener = (
  details: Electron.OnBeforeSendHeadersListenerDetails,
  callback: (response: Electron.BeforeSendResponse) => void,
) => void
type PermissionCheck = NonNullable<Parameters<Electron.Session['setPermissionCheckHandler']>[0]>

/**
 * Holds back requests for images alone: the application changes no others, and each held request takes its time.
 */
class WebRequest implements Pick<Electron.WebRequest, 'onBeforeSendHeaders'> {
  #urls: string[] = []
  #listener: HeaderListener | undefined

  onBeforeSendHeaders(
    ...args: [filter: Electron.WebRequestFilter, HeaderListener | null] | [HeaderListener | null]
  ): void {
    const [filter, listener] = args.length === 2 ? args : [undefined, args[0]]
    this.#urls = filter?.urls ?? ['*']
    this.#listener = listener ?? undefined
  }

  get patterns(): Protocol.Fetch.RequestPattern[] {
    return this.#listener ? this.#urls.map((urlPattern) => ({ urlPattern, resourceType: 'Image' })) : []
  }

  /** The headers that the listener wants for a request; `undefined` leaves them as they are. */
  headersFor(details: Electron.OnBeforeSendHeadersListenerDetails): Promise<Electron.BeforeSendResponse> {
    return new Promise((resolve) => (this.#listener ? this.#listener(details, resolve) : resolve({})))
  }
}

/** Chromium asks nobody before it refuses, so the application's answers are given to it beforehand. */
const PERMISSIONS: [Parameters<PermissionCheck>[1], Protocol.Browser.PermissionDescriptor][] = [
  ['clipboard-read', { name: 'clipboard-read' }],
  ['clipboard-sanitized-write', { name: 'clipboard-write' }],
  ['geolocation', { name: 'geolocation' }],
  ['media', { name: 'camera' }],
  ['media', { name: 'microphone' }],
  ['midi', { name: 'midi' }],
  ['notifications', { name: 'notifications' }],
]

export class Session
  extends EventEmitter
  implements
    Pick<
      Electron.Session,
      'setPermissionRequestHandler' | 'setDisplayMediaRequestHandler' | 'resolveProxy' | 'clearCache'
    >
{
  readonly webRequest = new WebRequest()
  readonly #responders = new Map<string, Parameters<Electron.Protocol['handle']>[1]>()
  readonly protocol: Pick<Electron.Protocol, 'handle'> = {
    handle: (scheme, responder) => void this.#responders.set(`${scheme}:`, responder),
  }

  /** What the session itself serves at a page's address, in the network's place. */
  respond = (url: string) => this.#responders.get(new URL(url).protocol)?.(new Request(url))

  clearCache = async () => (await runningBrowser()).clearCache()
  resolveProxy = async () => (options.proxy ? `PROXY ${options.proxy}` : 'DIRECT')

  /** Chromium has no question to hand on: what isn't allowed beforehand is refused. */
  setPermissionRequestHandler(): void {}

  /** Nor does it ask what a page may capture: its command line says so. */
  setDisplayMediaRequestHandler(): void {}

  setPermissionCheckHandler(check: PermissionCheck | null): void {
    const origin = 'app://tavrin/'
    const details = { requestingUrl: origin, securityOrigin: origin, isMainFrame: true }
    const allowed = PERMISSIONS.map(([name]) => check?.(null, name, origin, details) ?? true)
    void runningBrowser().then(({ devTools }) =>
      PERMISSIONS.forEach(([, permission], index) =>
        devTools.browser.send('Browser.setPermission', {
          permission,
          setting: allowed[index] ? 'granted' : 'denied',
          origin: new URL(toPageUrl(origin)).origin,
        }),
      ),
    )
  }
}

let privilegesFixed = false
export const fixPrivileges = (): void => void (privilegesFixed = true)

export const protocol = {
  registerSchemesAsPrivileged(_schemes) {
    if (privilegesFixed) {
      throw new Error('protocol.registerSchemesAsPrivileged should be called before app is ready')
    }
  },
  handle: handleScheme,
} satisfies Partial<Electron.Protocol>

const partitions = new Map<string, Session>()

export const session = {
  defaultSession: Object.assign(new Session(), { protocol }),
  /** Shares the browser's profile with the others. */
  fromPartition(name: string): Session {
    const partition = partitions.get(name) ?? new Session()
    partitions.set(name, partition)
    return partition
  },
}
