import type { TokenSource } from '~/api/client.ts'
import { saveTexts } from '~/ui/field/unsavedText.ts'

/** Browsers refuse more than 64 KiB of requests that outlive their page, all taken together. */
const KEEPALIVE_LIMIT = 60_000
/** A token that the host hands out is good for another minute. */
const TOKEN_REFRESH_MS = 30_000
/** A text is often read before it is sent, and each request asks for a token first. */
const NEXT_REQUEST_MS = 150

const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

const isChange = ({ method }: RequestInit) => method !== undefined && method !== 'GET'

const sizeOf = (body: RequestInit['body']) => (typeof body === 'string' ? new TextEncoder().encode(body).length : 0)

/**
 * Gets requests out that a page sends while it goes. The host can't be asked for a token any more by then, so one is
 * kept ready while there is unsaved text, and the browser is told to complete the request without the page.
 */
export class PageLeave implements TokenSource {
  readonly #tokens: TokenSource
  #ready: string | null = null
  #isLeaving = false
  #holders = 0
  #refresh: ReturnType<typeof setInterval> | undefined
  #outliving = 0
  /** Requests that may be part of a save, each until the next could have followed. */
  #awaited = 0

  constructor(tokens: TokenSource) {
    this.#tokens = tokens
    // Before any field's own listener, which stands further inside or is added later.
    window.addEventListener('pagehide', () => (this.#isLeaving = true), { capture: true })
    window.addEventListener('pageshow', () => (this.#isLeaving = false), { capture: true })
  }

  /** For `UnsavedTextContext`. */
  readonly hold = (): (() => void) => {
    this.#holders += 1
    if (this.#holders === 1) {
      const refresh = () => void this.getAccessToken().catch(() => undefined)
      refresh()
      this.#refresh = setInterval(refresh, TOKEN_REFRESH_MS)
    }
    let isHeld = true
    return () => {
      if (!isHeld) return
      isHeld = false
      this.#holders -= 1
      if (this.#holders === 0) clearInterval(this.#refresh)
    }
  }

  async getAccessToken(): Promise<string | null> {
    if (this.#isLeaving) return this.#ready
    this.#ready = await this.#tokens.getAccessToken()
    return this.#ready
  }

  recoverAccessToken(rejected: string): Promise<string | null> {
    return this.#tokens.recoverAccessToken(rejected)
  }

  handleUnauthenticated(rejected: string): Promise<void> {
    return this.#tokens.handleUnauthenticated(rejected)
  }

  /** Saves what is being written, and settles once nothing is on its way any more. */
  readonly saveTexts = async (): Promise<void> => {
    // Of the last letters some fields tell only now.
    const release = this.hold()
    saveTexts()
    await wait(NEXT_REQUEST_MS)
    release()
    while (this.#awaited > 0) await wait(NEXT_REQUEST_MS)
  }

  /** `fetch` for the page's client. A request may ask for `keepalive` at any time, for the page may go before the answer. */
  readonly fetch: typeof fetch = async (input, init = {}) => {
    // What is read while nothing is unsaved holds up nobody who leaves.
    if (!isChange(init) && this.#holders === 0) return this.#send(input, init)
    this.#awaited += 1
    try {
      return await this.#send(input, init)
    } finally {
      setTimeout(() => (this.#awaited -= 1), NEXT_REQUEST_MS)
    }
  }

  async #send(input: RequestInfo | URL, init: RequestInit): Promise<Response> {
    const size = sizeOf(init.body)
    const isGoing = this.#isLeaving || document.visibilityState === 'hidden'
    const mustOutlive = init.keepalive || (isGoing && isChange(init))
    if (!mustOutlive || this.#outliving + size >= KEEPALIVE_LIMIT)
      return fetch(input, { ...init, keepalive: undefined })
    this.#outliving += size
    try {
      return await fetch(input, { ...init, keepalive: true })
    } finally {
      this.#outliving -= size
    }
  }
}
