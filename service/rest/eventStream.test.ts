/*
 * Runs a real service whose file event handler is swapped for a plain subscription to one channel,
 * and checks what its listeners receive. The tests publish straight into that channel, while
 * listen opens the stream through the API client and gathers its text in the background. The
 * service, its faults and the spy on leaving are shared, so they are reset before each test.
 * Assertions poll, because events arrive some time after they are published.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { api } from '~/api/endpoints.ts'
import { startService, type Service } from '../index.ts'
import { clientOf } from '../testing.ts'
import { handlers } from './handlers.ts'

const { streamFileEvents } = handlers
const left = vi.fn<() => void>()
let service: Service
beforeAll(async () => {
  // The real handler is kept above and put back at the end, since handlers is one shared object.
  handlers.streamFileEvents = ({ events }) =>
    events.subscribe('channel', { first: [{ data: { type: 'hello' } }], onLeave: left })
  service = await startService()
})
beforeEach(() => {
  left.mockClear()
  service.faults.clear()
})
// A listener that leaves late would otherwise be counted by the spy in the next test.
afterEach(() => vi.waitUntil(() => service.events.countOf('channel') === 0))
afterAll(async () => {
  handlers.streamFileEvents = streamFileEvents
  await service.close()
})

/** Reads as the pages do: `heard` grows, `ended` tells how it ended. */
async function listen() {
  const leaving = new AbortController()
  const { data } = await api.streamFileEvents({
    client: clientOf(service, 'linh'),
    path: { workspace_id: 'senna', file_id: 'doc-tone' },
    signal: leaving.signal,
    parseAs: 'stream',
  })
  const decoder = new TextDecoder()
  let heard = ''
  const read = async () => {
    // Streaming mode keeps the bytes of a character that is split between two chunks.
    for await (const text of data!) heard += decoder.decode(text, { stream: true })
  }
  // Both outcomes become words, so a cut stream never surfaces as an unhandled rejection.
  const ended = read().then(
    () => 'complete',
    () => 'broken',
  )
  const hear = (text: string) => expect.poll(() => heard).toContain(text)
  return { ended, hear, heard: () => heard, leave: () => leaving.abort() }
}

const say = (type: string) => service.events.publish('channel', { event: 'news', id: 7, data: { type } })

test('everyone who listens hears what is published, until they leave or it ends', async () => {
  const [one, two] = await Promise.all([listen(), listen()])
  await Promise.all([one.hear('hello'), two.hear('hello')])
  say('first')
  await two.hear('event: news\nid: 7\ndata: {"type":"first"}\n\n')
  one.leave()
  // The abort has to reach the service before more is published.
  await expect.poll(() => left.mock.calls.length).toBe(1)
  say('last')
  service.events.end('channel')
  expect(await two.ended).toBe('complete')
  expect(two.heard()).toContain('last')
  expect(one.heard()).not.toContain('last')
})

test('a stream is held, cut, ended or answered with another event where a test says so', async () => {
  const { arrived, release } = service.faults.hold('streamFileEvents', 'second')
  const held = await listen()
  say('first')
  say('second')
  // That the second event is missing proves something only once it has arrived at the hold.
  await arrived
  await held.hear('first')
  expect(held.heard()).not.toContain('second')
  release()
  await held.hear('second')
  service.events.cut('channel')
  expect(await held.ended).toBe('broken')

  // Places count from zero: hello is 0, so the fault replaces the event published next.
  service.faults.add('streamFileEvents', { at: 1, send: { event: 'error', data: 'Busy' }, end: true })
  const ended = await listen()
  say('first')
  expect(await ended.ended).toBe('complete')
  expect(ended.heard()).toContain('event: error\ndata: "Busy"')
  expect(ended.heard()).not.toContain('first')

  service.faults.add('streamFileEvents', { at: 'first', close: true })
  const cut = await listen()
  await cut.hear('hello')
  say('first')
  expect(await cut.ended).toBe('broken')
})
