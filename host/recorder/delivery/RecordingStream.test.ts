/*
 * Drives a real `RecordingStream` against a WebSocket server on this machine and checks what
 * reaches the wire and which events come out. The server by itself only notes what each connection
 * brings in `heard`; the test plays the service, speaking through `say` and `start`. The usual
 * order is `open`, then `connected(n)` until the nth connection is there, then `start`, since the
 * stream sends nothing before it has been told an offset. Server and notes are new for each test,
 * and the cleanup closes whichever stream `open` made last.
 */
import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import type { ApiErrorCode } from '~/api/errors.ts'
import { RecordingStream, type StreamSource } from './RecordingStream.ts'
import type { RecordingStreamMessage } from './streamMessages.ts'
import { eventually, QUICK } from '../testing.ts'

let server: WebSocketServer
let stream: RecordingStream
/** What each connection has said: the bytes it brought, and its messages. */
let heard: (number | string)[][]

beforeEach(async () => {
  server = new WebSocketServer({ host: '127.0.0.1', port: 0 })
  // Port 0 lets the system choose a free port, which `open` can read only once the server is
  // listening.
  await once(server, 'listening')
  heard = []
  server.on('connection', (socket) => {
    const said: (number | string)[] = []
    heard.push(said)
    socket.on('message', (data, isBinary) => {
      const { length } = data as Buffer
      // Binary frames in a row are added up, so the tests don't depend on the chunk size:
      // 2,000,000 bytes come as 31 frames of at most 65,536 and are noted as one number.
      if (isBinary) said.push(typeof said.at(-1) === 'number' ? (said.pop() as number) + length : length)
      else said.push(String(data))
    })
  })
})
afterEach(() => {
  // The stream goes first: it would take the terminated sockets for lost connections and connect
  // again.
  stream.close()
  for (const socket of server.clients) socket.terminate()
  server.close()
})

const say = (message: RecordingStreamMessage) => {
  for (const socket of server.clients) socket.send(JSON.stringify(message))
}
const start = (start_bytes: number) => say({ event: 'start', start_bytes, is_new_stream: false })
const WAIT = { timeout: 10_000 }
const connected = (count: number) => eventually(() => expect(heard).toHaveLength(count))

function open(bytes: number, source: Partial<StreamSource> = {}) {
  const { port } = server.address() as AddressInfo
  stream = new RecordingStream({
    url: `ws://127.0.0.1:${port}/`,
    source: {
      baseOffset: 0,
      localStart: 0,
      localEnd: bytes,
      // With `baseOffset` 0 the service's offsets and the local ones are the same. The last chunk
      // is cut to what is left.
      read: async (offset, max) => Buffer.alloc(Math.min(max, bytes - offset)),
      resumeAt: async () => {},
      advanceDurable: () => {},
      ...source,
    },
    createSocket: (url) => new WebSocket(url),
    logFields: {},
    timing: { ...QUICK, heartbeatMs: 60_000, silenceMs: 60_000 },
  })
  // An emitter throws when `error` has no listener, and some tests have the service refuse
  // something.
  stream.on('error', () => {})
  stream.connect()
}

const END = '{"event":"end","reason":"user_stopped"}'
const CHECKPOINT = '{"event":"checkpoint"}'

// The checkpoint gives way to the end, and the one asked for afterwards is ignored, so `END` is
// the only last message. Starting at 1,500,000 of 2,000,000 leaves 500,000 bytes to send; starting
// at 2,000,000 leaves just the message.
test('the last message follows all audio, and again after each new connection until it is answered', async () => {
  open(2_000_000)
  stream.checkpoint()
  stream.finish('user_stopped')
  stream.checkpoint()
  await connected(1)
  start(0)
  await expect.poll(() => heard[0], WAIT).toEqual([2_000_000, END])
  for (const socket of server.clients) socket.terminate()
  await connected(2)
  start(1_500_000)
  await expect.poll(() => heard[1], WAIT).toEqual([500_000, END])
  say({ event: 'error', error: { code: 'business', business_code: 'recording_stream_producer_conflict', message: '' } })
  await connected(3)
  start(2_000_000)
  await expect.poll(() => heard[2], WAIT).toEqual([END])
})

test('after the length limit no more audio goes out on the connection, and the recording ends for that reason', async () => {
  open(100)
  const reached = once(stream, 'limitReached')
  await connected(1)
  // This comes before `start`, so nothing has been sent yet. The later `start` sets the stream
  // going again, and the end then carries the service's reason although nobody called `finish`.
  say({ event: 'limit-reached' })
  await reached
  start(0)
  await expect.poll(() => heard[0], WAIT).toEqual([100, '{"event":"end","reason":"limit_reached"}'])
})

test.each<[ApiErrorCode | 'new_code', business_code: string | undefined, fatal: boolean]>([
  ['unauthenticated', undefined, false],
  ['new_code', undefined, false],
  ['not_found', undefined, true],
  ['business', 'recording_finished', true],
])('an error %s (%s) is final: %s', async (code, business_code, fatal) => {
  open(0)
  const failed = vi.fn<(error: unknown) => void>()
  stream.on('fatal', failed)
  await connected(1)
  const error = { code: code as ApiErrorCode, business_code, message: 'No' }
  say({ event: 'error', error })
  // A refusal that isn't final shows itself by a second connection.
  if (!fatal) return connected(2)
  await eventually(() => expect(failed).toHaveBeenCalledWith(error))
  expect(stream.failure).toEqual(error)
})

test.each([
  '{"event":"start","is_new_stream":false}',
  '{"event":"start","start_bytes":-1}',
  '{"event":"uploaded","uploaded_size":"10"}',
  '{"event":"checkpointed","durable_size":100}',
  '{"event":"completed","total_size":100}',
  '{"event":"error"}',
  '{"events":[]}',
  'null',
  '{"event":',
])('%s makes nobody believe that audio has arrived: the stream connects again', async (message) => {
  // The `checkpointed` message in the list covers all 100 bytes and is refused all the same,
  // because no checkpoint has been asked for at that point.
  open(100)
  const settled = vi.fn<() => void>()
  for (const event of ['checkpointed', 'completed', 'fatal'] as const) stream.on(event, settled)
  await connected(1)
  start(0)
  await expect.poll(() => heard[0], WAIT).toEqual([100])
  for (const socket of server.clients) socket.send(message)
  await connected(2)
  expect(settled).not.toHaveBeenCalled()
  stream.checkpoint()
  start(50)
  await expect.poll(() => heard[1], WAIT).toEqual([50, CHECKPOINT])
  // It is not all of it.
  say({ event: 'checkpointed', durable_size: 99 })
  // 99 of 100 bytes is too little even for a checkpoint that was asked for, so the stream connects
  // a third time.
  await connected(3)
  expect(settled).not.toHaveBeenCalled()
})

test('an event of a later service changes nothing', async () => {
  open(100)
  await connected(1)
  start(0)
  say({ event: 'speaker-changed' } as never)
  stream.checkpoint()
  // Comparing all of `heard` also proves that the unknown event cost no connection.
  await expect.poll(() => heard, WAIT).toEqual([[100, CHECKPOINT]])
  say({ event: 'checkpointed', durable_size: 100 })
  await once(stream, 'checkpointed')
})

test('gives up after 15 connections without progress, and starts over when asked', async () => {
  server.on('connection', (socket) => {
    socket.send('{"event":"start","start_bytes":0,"is_new_stream":true}')
    setTimeout(() => socket.terminate(), 5)
  })
  open(0)
  const [error] = await once(stream, 'fatal')
  expect(error).toMatchObject({ name: 'RecordingReconnectExhaustedError' })
  // The first connection and 15 more. Each reports 0 bytes, which is no progress, so the attempts
  // are never given back.
  expect(heard).toHaveLength(16)
  // This removes the listener that takes notes too, so the connection after `retry` is counted by
  // the server's clients.
  server.removeAllListeners('connection')
  stream.retry()
  expect(stream.connection).toBe('connecting')
  await eventually(() => expect(server.clients.size).toBe(1))
  stream.checkpoint()
})

test('a connection lost while the audio is read or the offset adopted leaves nothing half done', async () => {
  // The first connection fails while adopting the offset and the second while reading. Only the
  // third gets through, and it has to send all 10 bytes from the start.
  const resumeAt = vi.fn<StreamSource['resumeAt']>().mockRejectedValueOnce(new Error('disk'))
  const read = vi.fn<StreamSource['read']>(async () => Buffer.alloc(10)).mockRejectedValueOnce(new Error('disk'))
  const problems: string[] = []
  open(10, { resumeAt, read })
  stream.on('internalError', ({ kind }) => problems.push(kind))
  await connected(1)
  start(0)
  await connected(2)
  start(0)
  await connected(3)
  stream.checkpoint()
  start(0)
  await expect.poll(() => heard[2], WAIT).toEqual([10, CHECKPOINT])
  expect(problems).toEqual(['source-resume', 'source-read'])
  say({ event: 'checkpointed', durable_size: 10 })
  await once(stream, 'checkpointed')
  await eventually(() => expect(server.clients.size).toBe(0))
})
