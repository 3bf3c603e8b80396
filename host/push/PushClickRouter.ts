import { Notification, pushNotifications } from 'electron'
import { openInBrowser } from '../links/openInBrowser.ts'
import type { WindowManager } from '../windows/WindowManager.ts'

interface Options {
  windows: Pick<WindowManager, 'reveal'>
  /** Links of this origin open inside the application. */
  workspaceAppUrl: string
}

/** What the service adds to a push notification, as far as it is there. */
interface PushPayload {
  body?: { delivery_id?: unknown; url?: unknown }
}

/** The link of the notification whose click has launched the application. */
export function findLaunchLink(launchInfo: unknown): string | undefined {
  // The system hands over either the payload or a record that holds it.
  const { userInfo, body } = (launchInfo ?? {}) as PushPayload & { userInfo?: PushPayload }
  const url = (userInfo?.body ?? body)?.url
  return typeof url === 'string' ? url : undefined
}

/** Opens the links of clicked push notifications. */
export class PushClickRouter {
  readonly #options: Options
  /** By the notification's identifier. */
  readonly #links = new Map<string, string>()
  /** Kept, since what is collected as garbage hears no click. */
  #shown: Notification[] = []

  constructor(options: Options) {
    this.#options = options
  }

  start(): void {
    pushNotifications.on('received-apns-notification', (_, { body }: PushPayload) => {
      if (typeof body?.delivery_id === 'string' && typeof body.url === 'string') {
        this.#links.set(body.delivery_id, body.url)
      }
      void this.#hearClicks()
    })
    void this.#hearClicks()
  }

  open(link: string): void {
    const { windows, workspaceAppUrl } = this.#options
    if (!URL.canParse(link, workspaceAppUrl)) return
    const url = new URL(link, workspaceAppUrl)
    // Any other scheme would start whatever program has registered for it.
    if (url.protocol !== 'https:' && url.protocol !== 'http:') return
    if (url.origin !== new URL(workspaceAppUrl).origin) return openInBrowser(url.href)
    const path = `${url.pathname}${url.search}${url.hash}`
    // To a page this would be an address on another host.
    if (!path.startsWith('//')) windows.reveal(path)
  }

  /** The system shows the notifications itself; only its list of them gives something to listen on. */
  async #hearClicks(): Promise<void> {
    const shown = await Notification.getHistory()
    for (const notification of this.#shown) notification.removeAllListeners('click')
    this.#shown = shown
    for (const notification of shown) {
      notification.on('click', () => {
        const link = this.#links.get(notification.id)
        if (link !== undefined) this.open(link)
      })
    }
  }
}
