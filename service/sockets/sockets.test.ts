/*
 * Drives one running service through real WebSocket connections, for recording streams,
 * notifications and refused upgrades. `open` connects a user and collects what the server says,
 * and `stream` does so for a recording made by `createRecording`. The service is shared by all
 * tests, so each stream test makes its own recording and the ordered disturbances are reset in
 * between.
 */
import { once } from 'node:events'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { hostApi } from '~/api/endpoints.ts'
import { startService, type Service } from '../index.ts'
import { clientOf } from '../testing.ts'

let service: Service
beforeAll(async () => {
  service = await startService()
})
// An order that a test didn't use up would otherwise hit the next test's stream.
afterEach(() => {
  service.streams.orders = {}
})
afterAll(() => service.close())

function open(path: string, user = 'linh') {
  const socket = new WebSocket(`wss://localhost:${service.port}/api/workspaces/senna${path}`, {
    ca: service.certificate.cert,
    headers: { authorization: `Bearer ${service.tokens.issue(user).access_token}` },
  })
  // The listener is attached in the same turn as the socket is made, so even the first message is
  // kept, in order of arrival.
  const heard: Record<string, unknown>[] = []
  socket.on('message', (text) => heard.push(JSON.parse(String(text)) as Record<string, unknown>))
  // Without a listener, Node throws an emitted `error`, which would break the run before the
  // test's own expectation decides.
  socket.on('error', () => {})
  // Looks through everything heard so far, so an event that came earlier counts as well. Waiting
  // twice for the same event therefore doesn't wait for a second one.
  const hear = (event: string) =>
    vi.waitFor(() => expect(heard.map((message) => message.event)).toContain(event), 10_000)
  // Starts listening now, so that a close that happens before the test awaits it isn't missed.
  const closed = once(socket, 'close')
  return { socket, heard, hear, closed }
}

async function createRecording(): Promise<string> {
  const { data } = await hostApi.createRecording({
    client: clientOf(service, 'linh'),
    path: { workspace_id: 'senna' },
    body: {
      input: { type: 'record' },
      source: 'desktop_record',
      title: 'Captured',
      project_id: null,
      language: 'auto',
      expected_speaker_count: null,
      transcription_terms: [],
      summary_template_id: null,
      permissions: [],
      recap_recipients: 'owner',
      participants: [],
      linked_entity_ids: [],
      external_calendar_event: null,
    },
  })
  // A recording that isn't live would be answered with `completed` at once and take no audio.
  expect(data!.is_live).toBe(true)
  return data!.id
}

const stream = (id: string) => open(`/recordings/${id}/stream?sample_rate=24000`)
/**
 * The pattern repeats every 251 bytes: byte 0 is 0 and byte 600 is 98, so audio resumed at the
 * wrong place wouldn't compare equal.
 */
const audio = Buffer.from(Array.from({ length: 1000 }, (_, index) => index % 251))

test('a stream goes on where the stored audio ends, and a finished recording says so', async () => {
  const id = await createRecording()
  service.streams.orders = { closeAt: 600 }
  const first = stream(id)
  await first.hear('start')
  first.socket.send(audio)
  await first.closed
  expect(service.streams.received(id)).toEqual(audio.subarray(0, 600))

  const second = stream(id)
  await second.hear('start')
  expect(second.heard[0]).toEqual({ event: 'start', start_bytes: 600, is_new_stream: false })
  // Sends only the 400 bytes after `start_bytes`; the file is opened for appending, so the two
  // parts join to 1000.
  second.socket.send(audio.subarray(600))
  await second.hear('uploaded')
  second.socket.send('{"event":"checkpoint"}')
  await second.hear('checkpointed')
  second.socket.send('{"event":"end","reason":"user_stopped"}')
  await second.hear('completed')
  expect(service.streams.received(id)).toEqual(audio)
  second.socket.close()
  // The producer's entry lasts until its socket closes; a connection that came sooner would be
  // refused as a conflict.
  await second.closed

  const late = stream(id)
  await late.hear('completed')
  expect(late.heard).toMatchObject([
    { event: 'start', start_bytes: 1000 },
    { event: 'completed', total_size: 1000, recording: { id, is_live: false } },
  ])
  late.socket.close()
})

test('a second producer is refused while the first one streams', async () => {
  const id = await createRecording()
  const first = stream(id)
  await first.hear('start')
  const second = stream(id)
  await second.hear('error')
  expect(second.heard[0]).toMatchObject({ error: { business_code: 'recording_stream_producer_conflict' } })
  service.streams.reachLimit(id)
  await first.hear('completed')
  // No audio was sent, so no `uploaded` message can come between these three.
  expect(first.heard.map(({ event }) => event)).toEqual(['start', 'limit-reached', 'completed'])
  for (const { socket } of [first, second]) socket.close()
})

test('a start that reports other bytes than are stored holds as many from then on', async () => {
  const id = await createRecording()
  service.streams.orders = { startBytes: 10 }
  const { socket, heard, hear } = stream(id)
  await hear('start')
  expect(heard[0]).toMatchObject({ start_bytes: 10 })
  socket.send(audio.subarray(0, 5))
  await hear('uploaded')
  // The ten zeros come from extending the empty file, and the five bytes follow them.
  expect(service.streams.received(id)).toEqual(Buffer.concat([Buffer.alloc(10), audio.subarray(0, 5)]))
  socket.close()
})

test('notifications reach their user alone, and marks come back', async () => {
  const [linh, marcus] = [open('/in-app-notifications/ws'), open('/in-app-notifications/ws', 'marcus')]
  // Both have to be connected before the notification is made, or Marcus hearing nothing would
  // prove nothing.
  await Promise.all([linh, marcus].map(({ socket }) => once(socket, 'open')))
  const { id } = service.notifications.notify('senna', 'linh', {
    type: 'task_assigned',
    task_id: 'pd-1',
    task_title: 'A',
  })
  await linh.hear('notification-created')
  linh.socket.send(JSON.stringify({ event: 'mark-read', ids: [id] }))
  // Messages on a connection keep their order, so each `pong` marks a point: Linh's mark was sent
  // before her ping, and a notification sent to Marcus earlier would stand before his `pong`.
  for (const { socket } of [linh, marcus]) socket.send('{"event":"ping"}')
  await Promise.all([linh.hear('pong'), marcus.hear('pong')])
  expect(service.data.notifications.find((row) => row.id === id)).toMatchObject({ has_read: true, has_seen: false })
  expect(marcus.heard).toEqual([{ event: 'pong' }])
  for (const { socket } of [linh, marcus]) socket.close()
})

test('an upgrade needs a member’s token, and can be made to fail', async () => {
  const statusOf = async (path: string, user?: string) => {
    const { socket } = open(path, user)
    // Emitted by `ws` when the server answers the handshake with an ordinary HTTP response; the
    // request comes first in its arguments and is skipped.
    const [, response] = await once(socket, 'unexpected-response')
    return (response as { statusCode: number }).statusCode
  }
  expect(await statusOf('/in-app-notifications/ws', 'minh')).toBe(404)
  expect(await statusOf('/in-app-notifications/ws', 'nobody')).toBe(401)
  // The user and path are good here, so the 503 can only come from the fault, which is named by
  // its key in `Endpoints`.
  service.faults.add('notificationSocket', { error: { status: 503 } })
  expect(await statusOf('/in-app-notifications/ws')).toBe(503)
})
