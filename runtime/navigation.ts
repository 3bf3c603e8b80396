/*
 * Pauses a page's document requests, and those that match the session's patterns, and decides how
 * each goes on. Documents are announced to the application, then refused, answered by the session
 * or left to the network. The others only have their headers settled. Chromium holds a paused
 * request until it is continued or fulfilled.
 */
import type { EventEmitter } from 'node:events'
import type { Protocol } from 'devtools-protocol'
import type { DevToolsSession } from './devtools.ts'
import { announce } from './events.ts'
import { toAppUrl } from './pageOrigin.ts'
import type { Session } from './session.ts'

interface Contents extends EventEmitter {
  readonly id: number
  readonly mainFrame: object
  readonly session: Session
  takeHostNavigation(): boolean
  leavePage(): void
}

const detailsOf = ({ mainFrame }: Contents, url: string, isMainFrame: boolean) => ({
  url,
  isMainFrame,
  isSameDocument: false,
  frame: isMainFrame ? mainFrame : null,
})

/** Says whether the application prevents it. */
export function announceNavigation(contents: Contents, url: string, isMainFrame = true): boolean {
  return announce(contents, 'will-frame-navigate', detailsOf(contents, url, isMainFrame))
}

/** Holds the requests that the application decides about: the pages' navigations, and those it adds headers to. */
export function guardRequests(contents: Contents, devTools: DevToolsSession, targetId: string): void {
  const { webRequest } = contents.session

  devTools.on('Fetch.requestPaused', (paused) => {
    const { requestId } = paused
    if (paused.resourceType !== 'Document') {
      void addHeaders(paused)
    } else if (isPrevented(paused)) {
      // The page stays where it is.
      devTools.tell('Fetch.fulfillRequest', { requestId, responseCode: 204 })
    } else {
      // The page is left only once nothing has prevented the navigation, and before the new
      // document gets its answer. A page's target id is also the id of its main frame, so
      // navigations in inner frames don't count.
      if (paused.frameId === targetId) contents.leavePage()
      void letThrough(paused)
    }
  })
  // The patterns are copied here, so those added to the session later don't reach this page. The
  // listener above is already in place when the first request is paused.
  const patterns = [{ urlPattern: '*', resourceType: 'Document' as const }, ...webRequest.patterns]
  devTools.tell('Fetch.enable', { patterns })

  async function letThrough({ requestId, request }: Protocol.Fetch.RequestPausedEvent): Promise<void> {
    const answer = await contents.session.respond(request.url)
    // Without an answer from the session the request goes on to the network unchanged.
    if (!answer) return devTools.tell('Fetch.continueRequest', { requestId })
    // The protocol carries bodies as Base64 text, so the answer is read whole before it is passed
    // on.
    const body = Buffer.from(await answer.arrayBuffer()).toString('base64')
    const responseHeaders = [...answer.headers].map(([name, value]) => ({ name, value }))
    devTools.tell('Fetch.fulfillRequest', { requestId, responseCode: answer.status, responseHeaders, body })
  }

  function isPrevented({ request, frameId, redirectedRequestId }: Protocol.Fetch.RequestPausedEvent): boolean {
    const isMainFrame = frameId === targetId
    // The protocol reports the fragment apart from the address, so it is put back for the
    // application to see.
    const url = toAppUrl(request.url + (request.urlFragment ?? ''))
    // A redirect has its own event and is announced even when the host began the navigation. The
    // values after the details are Electron's older positional arguments: address, in-place and
    // main frame.
    if (redirectedRequestId) {
      return announce(contents, 'will-redirect', detailsOf(contents, url, isMainFrame), url, false, isMainFrame)
    }
    // The host's own navigations go ahead without `will-frame-navigate`. The order matters: a
    // request from an inner frame doesn't reach `takeHostNavigation`.
    if (isMainFrame && contents.takeHostNavigation()) return false
    return announceNavigation(contents, url, isMainFrame)
  }

  async function addHeaders({ requestId, request }: Protocol.Fetch.RequestPausedEvent): Promise<void> {
    // Listeners expect a number as the id, so the digits of the protocol's text are joined:
    // `a-12.0` would give 120.
    const { requestHeaders } = await webRequest.headersFor({
      id: Number(requestId.replace(/\D/g, '')),
      url: request.url,
      method: request.method,
      resourceType: 'image',
      referrer: request.headers.Referer ?? '',
      timestamp: Date.now(),
      requestHeaders: request.headers,
      webContentsId: contents.id,
    })
    // Given headers replace the request's whole set. If there are none, `headers` stays undefined,
    // drops out of the JSON, and Chromium sends its own.
    const headers =
      requestHeaders && Object.entries(requestHeaders).map(([name, value]) => ({ name, value: String(value) }))
    devTools.tell('Fetch.continueRequest', { requestId, headers })
  }
}
