import { setTimeout as wait } from 'node:timers/promises'
import type { Page, Request } from 'playwright-core'

/** Failed requests are told with their method and answer. Local builds have no analytics. */
const EXPECTED = /^Failed to load resource|^ANALYTICS_TOKEN is missing/
const QUIET = 150
const LIMIT = 30_000

export interface PageWatch {
  /** What has gone wrong since the last call. */
  takeProblems(): string[]
  /** Waits until the page has loaded all that it asks for, and its fonts. */
  settled(): Promise<void>
}

/** With its fonts there, and nothing left to compute or draw: whether it still waits for what is no request of its own. */
const isPageLoading = () =>
  document.fonts.ready
    .then(() => new Promise<void>((resolve) => requestAnimationFrame(() => requestIdleCallback(() => resolve()))))
    .then(() =>
      Boolean(document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.closest('[role=status][tabindex="0"]')),
    )

export function watchPage(page: Page): PageWatch {
  const problems = new Set<string>()
  const running = new Set<Request>()
  let lastEnd = Date.now()
  const ended = (request: Request) => {
    running.delete(request)
    lastEnd = Date.now()
  }
  page.on('pageerror', (error) => problems.add(`error: ${error.stack ?? error.message}`))
  page.on('console', (message) => {
    if (message.type() !== 'error' || EXPECTED.test(message.text())) return
    problems.add(`console: ${message.text()}`)
  })
  page.on('request', (request) => void running.add(request))
  page.on('requestfinished', ended)
  // What the last page still asked for is never told to have ended.
  page.on('framenavigated', (frame) => frame === page.mainFrame() && running.clear())
  page.on('requestfailed', (request) => {
    ended(request)
    const reason = request.failure()?.errorText
    // Crash reports of local builds have nowhere to go.
    if (reason !== 'net::ERR_ABORTED' && reason !== 'net::ERR_UNSAFE_PORT')
      problems.add(`request: ${request.method()} ${request.url()} ${reason}`)
  })
  page.on('response', async (response) => {
    // It stays open for as long as the page does.
    if (response.headers()['content-type']?.startsWith('text/event-stream')) ended(response.request())
    if (response.status() < 400) return
    const request = `${response.request().method()} ${response.url()}`
    const body = await response.text().catch(() => '')
    problems.add(`request: ${request} ${response.status()} ${body.slice(0, 300)}`)
  })

  return {
    takeProblems() {
      const taken = [...problems]
      problems.clear()
      return taken
    },
    async settled() {
      const end = Date.now() + LIMIT
      let calm = false
      while (!calm && Date.now() < end) {
        await wait(25)
        if (running.size > 0) continue
        const before = lastEnd
        // A page that goes to another meanwhile isn't idle.
        const isLoading = await page.evaluate(isPageLoading).catch(() => true)
        if (isLoading) lastEnd = Date.now()
        calm = running.size === 0 && lastEnd === before && Date.now() - lastEnd > QUIET
      }
      if (!calm) problems.add(`still loading: ${[...running].map((request) => request.url()).join(', ')}`)
    },
  }
}
