/*
 * Runs the real library in a browser with only `fetch` replaced, and searches the bodies it would
 * have sent. The page gets a telling title and address first, since the library reads both by
 * itself.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createAnalyticsClient } from './analyticsClient.ts'

/**
 * The bodies are packed with gzip. The inner `Response` turns whatever kind of body it gets into a
 * stream, and the outer one collects the unpacked stream as text.
 */
const unpack = (packed: BodyInit) =>
  new Response(new Response(packed).body!.pipeThrough(new DecompressionStream('gzip'))).text()

test('what is sent says what happened and to whom, and nothing of the page and its address', async () => {
  const { href } = location
  const { title } = document
  onTestFinished(() => {
    history.replaceState(null, '', href)
    document.title = title
    vi.restoreAllMocks()
    localStorage.clear()
  })
  document.title = 'Confidential'
  history.replaceState(null, '', '/senna/search?q=Confidential&utm_campaign=Confidential')
  let sent = ''
  vi.spyOn(window, 'fetch').mockImplementation(async (_, options) => {
    sent += await unpack(options!.body!)
    return Response.json({})
  })

  const client = createAnalyticsClient({ token: 'token', host: 'https://analytics.example' })
  client.identify('an', { email: 'an@tavrin.example' })
  client.group('workspace', 'senna-id')
  client.capture('search:query_submit', { query_length: 12 })
  // The script loads at the first call and the event goes out some time later, so nothing has been
  // sent when `capture` returns.
  await expect.poll(() => sent).toContain('"query_length":12')
  for (const told of ['"distinct_id":"an"', '"email":"an@tavrin.example"', '"workspace":"senna-id"']) {
    expect(sent).toContain(told)
  }
  expect(sent).not.toMatch(/Confidential|localhost|\/senna/)
})
