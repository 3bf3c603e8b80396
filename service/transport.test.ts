/*
 * Starts the service and a headless Chromium page once, then has the page send real requests, so
 * that the tests cover the browser's own transport and not just the route handlers. Both tests
 * share the service, browser and page, and the titles that one test stores stay there for what
 * runs after it. Faults are added on the service side, and their outcome is checked twice: in what
 * the page gets and in the stored data.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { chromium, type Browser, type Page } from 'playwright-core'
import { findBrowser } from '~/runtime/findBrowser.ts'
import { startService, type Service } from './index.ts'

let service: Service
let browser: Browser
let page: Page
beforeAll(async () => {
  service = await startService()
  browser = await chromium.launch({ executablePath: findBrowser() })
  // The page has to load from the service even when Chromium doesn't accept its certificate.
  page = await browser.newPage({ ignoreHTTPSErrors: true })
  // Visiting the service gives the page its origin, without which the relative paths in the
  // fetches below wouldn't resolve to it.
  await page.goto(`${service.url}/.well-known/oauth-authorization-server`)
})
afterAll(async () => {
  await browser.close()
  await service.close()
})

const headers = () => ({ authorization: `Bearer ${service.tokens.issue('linh').access_token}` })

test('a page’s requests are answered beside many open streams, which end with the page', async () => {
  const statuses = await page.evaluate(async (headers) => {
    // A fetch resolves when the response headers arrive, and the body isn't read here, so the
    // event streams are still open when `tasks` is asked.
    const ask = async (path: string) => (await fetch(`/api/workspaces/senna/${path}`, { headers })).status
    const streams = await Promise.all(Array.from({ length: 20 }, () => ask('files/doc-tone/events')))
    // Twenty equal statuses collapse into one, so [200, 200] means that all the streams and then
    // `tasks` succeeded; one differing stream would make the array longer.
    return [...new Set(streams), await ask('tasks')]
  }, headers())
  expect(statuses).toEqual([200, 200])
  expect(service.events.countOf('file/doc-tone')).toBe(20)
  // Reloading ends the page's streams, but the service learns of it a little later, hence the
  // polling.
  await page.reload()
  await expect.poll(() => service.events.countOf('file/doc-tone')).toBe(0)
})

test('a cut request and a lost answer fail in the page, which can ask again', async () => {
  const rename = (title: string) =>
    page.evaluate(
      async ({ headers, body }) => {
        const options = { method: 'PATCH', headers: { ...headers, 'content-type': 'application/json' }, body }
        return fetch('/api/workspaces/senna/tasks/pd-1', options).then(
          ({ status }) => status,
          ({ message }: Error) => message,
        )
      },
      { headers: headers(), body: JSON.stringify({ title }) },
    )
  const titleNow = () => service.data.tasks.find(({ id }) => id === 'pd-1')!.title
  service.faults.add('updateTask', { close: true })
  expect(await rename('Cut')).toBe('Failed to fetch')
  // Both faults look the same in the page. Only the stored title tells them apart: unchanged after
  // the cut, changed after the lost answer.
  expect(titleNow()).not.toBe('Cut')
  service.faults.add('/api/workspaces', { loseAnswer: true })
  expect(await rename('Served')).toBe('Failed to fetch')
  expect(titleNow()).toBe('Served')
  expect(await rename('Answered')).toBe(200)
})
