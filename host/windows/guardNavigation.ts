import { BrowserWindow, type WebContents } from 'electron'
import { channels } from '~/bridge/index.ts'
import { sendToWindow } from '../ipc/IpcRouter.ts'
import { openInBrowser } from '../links/openInBrowser.ts'
import { isAppUrl } from './appOrigin.ts'
import { isRoute } from './serveAppProtocol.ts'

interface Ways {
  apiUrl: string
  getAccessToken(): Promise<string | null>
  /** Opens a main window at an address of the app. */
  openWindow(url: string): void
}

/** Any other scheme would start whatever program has registered for it. */
const OUTSIDE = ['http:', 'https:', 'mailto:', 'tel:']

/**
 * People also link to files, as in `[Agenda](agenda.pdf)`. There are none, and the page says so at a route of that name:
 * the file's own address would leave the window empty.
 */
function toRoute(address: string): string {
  const url = new URL(address)
  if (!isRoute(address)) url.pathname = url.pathname.replaceAll(/[.%]/g, '-')
  return url.href
}

/** Keeps a page on the app origin. Other addresses go where they belong, or nowhere. */
export function guardNavigation(contents: WebContents, ways: Ways): void {
  const openOutside = (url: string) => {
    if (URL.canParse(url) && OUTSIDE.includes(new URL(url).protocol)) openInBrowser(url)
  }

  async function download(url: string): Promise<void> {
    const token = await ways.getAccessToken().catch(() => null)
    if (!contents.isDestroyed()) {
      contents.downloadURL(url, token ? { headers: { Authorization: `Bearer ${token}` } } : undefined)
    }
  }

  contents.setWindowOpenHandler(({ url }) => {
    if (isAppUrl(url)) ways.openWindow(toRoute(url))
    // The browser has no token for it.
    else if (url.startsWith(`${ways.apiUrl}/api/attachments/`)) void download(url)
    else openOutside(url)
    return { action: 'deny' }
  })

  contents.on('will-frame-navigate', (details) => {
    const { url, isMainFrame } = details
    if (isMainFrame ? isRoute(url) : isAppUrl(url)) return
    details.preventDefault()
    if (!isMainFrame) return
    if (isAppUrl(url)) {
      sendToWindow(BrowserWindow.fromWebContents(contents), channels.app.onNavigate, new URL(toRoute(url)).pathname)
    } else if (url.startsWith(`${ways.apiUrl}/`)) void download(url)
    else openOutside(url)
  })

  contents.on('will-redirect', (details) => {
    if (!isAppUrl(details.url)) details.preventDefault()
  })
}
