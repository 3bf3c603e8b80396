/*
 * Runs the reconnecting socket against a real WebSocket server on a loopback port, with the waits
 * cut to milliseconds. Sockets are opened through `open`, which writes everything their listeners
 * hear into one array, in order, while `connected` counts what reaches the server. Tests swap the
 * server's upgrade handler or the socket factory to bring about silence, refusals and late
 * answers.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import { bearerSocket } from './bearerSocket.ts'
import { ReconnectingSocket, type AttemptLimit, type SocketFactory } from './ReconnectingSocket.ts'

const WAIT = { timeout: 4000 }

let http: Server
let server: WebSocketServer
let url: string
const sockets: ReconnectingSocket[] = []

beforeEach(async () => {
  http = createServer()
  server = new WebSocketServer({ server: http })
  // Port 0 lets the system pick a free one, which is read back for the URL.
  await new Promise<void>((listening) => http.listen(0, '127.0.0.1', listening))
  url = `ws://127.0.0.1:${(http.address() as AddressInfo).port}/`
})

afterEach(() => {
  // Closing for good comes first: a socket that was still alive when the server cuts its clients
  // would plan a reconnect.
  for (const socket of sockets.splice(0)) socket.close()
  for (const client of server.clients) client.terminate()
  http.closeAllConnections()
  http.close()
})

interface Options {
  create?: SocketFactory
  limit?: AttemptLimit
  silenceMs?: number
}

function open({ create, limit, silenceMs = 60_000 }: Options = {}) {
  // The default silence of a minute keeps heartbeat timeouts out of the tests that don't ask for
  // them.
  const timing = { backoffBaseMs: 5, backoffCapMs: 20, heartbeatMs: 50, silenceMs }
  const socket = new ReconnectingSocket(url, create ?? ((address) => new WebSocket(address)), limit, timing)
  const heard: unknown[] = []
  socket.onOpen(() => heard.push('open'))
  socket.onMessage((message) => heard.push(message))
  socket.onClose((info) => heard.push(info.kind))
  socket.onError(({ kind }) => heard.push(kind))
  sockets.push(socket)
  socket.connect()
  return { socket, heard }
}

const connections = (count: number) => vi.waitFor(() => expect(connected).toBe(count), WAIT)
let connected = 0
// Hooks run in the order they are declared, so the server of this test already exists here.
beforeEach(() => {
  connected = 0
  server.on('connection', () => (connected += 1))
})

test('keeps one connection through pongs, broken and binary messages, and comes back after a drop', async () => {
  server.on('connection', (client) => {
    client.on('message', () => client.send('{"event":"pong"}'))
    for (const frame of ['{"event":"start"}', Buffer.from([1]), 'no json']) client.send(frame)
  })
  const { socket, heard } = open({ silenceMs: 1000 })
  // Does nothing, because an attempt is already under way. A second connection would show in the
  // count below.
  socket.connect()
  // Longer than the 1000 ms of allowed silence. Only the pongs, which answer a ping every 50 ms,
  // keep the line from being replaced, and they never reach the message listeners.
  await wait(1300)
  expect(heard).toEqual(['open', { event: 'start' }, 'invalid-server-message', 'invalid-server-message'])
  expect(connected).toBe(1)

  for (const client of server.clients) client.terminate()
  await connections(2)
  await vi.waitFor(() => expect(heard.slice(4, 6)).toEqual(['closed', 'open']), WAIT)
})

test.each([0, 3_600_000])(
  'a line that falls silent is replaced, also when the clock is set back by %i ms',
  async (ms) => {
    const { socket, heard } = open({ silenceMs: 400 })
    await vi.waitFor(() => expect(socket.isOpen).toBe(true), WAIT)
    const { now } = Date
    // Silence measured by this clock would come out negative for an hour after the larger step,
    // and the dead line would stay.
    vi.spyOn(Date, 'now').mockImplementation(() => now() - ms)
    onTestFinished(() => void vi.restoreAllMocks())
    await connections(2)
    expect(heard.slice(0, 2)).toEqual(['open', 'heartbeat-timeout'])
  },
)

test('an upgrade that is never answered is given up', async () => {
  // Takes away the WebSocket server's own handler. Requests then hang without an answer, and
  // `connected` counts upgrade requests instead of connections.
  http.removeAllListeners('upgrade')
  http.on('upgrade', () => (connected += 1))
  const { heard } = open({ silenceMs: 200 })
  await connections(2)
  // The second attempt has only just begun, so its own 200 ms haven't run out. Closing the first
  // socket in mid-handshake makes it fail, but it is no longer the current one and goes unheard.
  expect(heard).toEqual(['heartbeat-timeout'])
})

test('an attempt that was given up closes the socket it still gets', async () => {
  let deliver = (_: WebSocket) => {}
  const create = vi.fn<SocketFactory>((address) => new WebSocket(address))
  // The first attempt waits for its factory until the test delivers a socket. Later attempts get a
  // real one at once.
  create.mockImplementationOnce(() => new Promise((resolve) => (deliver = resolve)))
  const { heard } = open({ create, silenceMs: 200 })
  await connections(1)
  const late = new WebSocket(url)
  deliver(late)
  // Nothing in the test closes `late`, so this resolves only if the outdated attempt does.
  await new Promise((closed) => late.on('close', closed))
  await vi.waitFor(() => expect(heard).toEqual(['heartbeat-timeout', 'open']), WAIT)
})

test('a limit counts the reconnects since the last progress', async () => {
  const onExhausted = vi.fn<() => void>()
  const { socket, heard } = open({
    create: bearerSocket({ getAccessToken: async () => null, recoverAccessToken: async () => null }),
    limit: { attempts: 3, onExhausted },
  })
  let failures = 0
  socket.onError(() => {
    failures += 1
    // Listeners run before the next reconnect is counted. The second failure therefore sets the
    // count to 0, failures two to four plan reconnects 1, 2 and 3, and the fifth finds the limit
    // reached.
    if (failures === 2) socket.resetBackoff()
  })
  await vi.waitFor(() => expect(onExhausted).toHaveBeenCalledOnce(), WAIT)
  expect(heard).toEqual(Array(5).fill('connection-setup'))
  // Running out of attempts closes the socket for good, so this must not start another one.
  socket.connect()
  await wait(50)
  expect(failures).toBe(5)
})

test('closing ends a connection, an attempt and a planned reconnect without a word', async () => {
  const connecting = open()
  connecting.socket.close()
  const waiting = open({ create: () => Promise.reject(new Error('offline')) })
  // The reconnect is planned after the listeners have returned. Closing from a timeout therefore
  // meets a planned reconnect and not just a failed attempt.
  waiting.socket.onError(() => setTimeout(() => waiting.socket.close()))
  const opened = open()
  await vi.waitFor(() => expect(opened.socket.isOpen).toBe(true), WAIT)
  opened.socket.close()
  // Well beyond the longest backoff of 20 ms, so a reconnect that survived would have been heard.
  await wait(60)
  expect([connecting.heard, waiting.heard, opened.heard]).toEqual([[], ['connection-setup'], ['open']])
  expect(opened.socket.sendJSON({})).toBe(false)
})

test('sends the access token with the upgrade, and another one once it was refused', async () => {
  // The first upgrade gets 503, the second 401, and the third finds the list empty and is let in.
  // Only the 401 may lead to another token.
  const refusals = [503, 401]
  const sent: unknown[] = []
  http.removeAllListeners('upgrade')
  http.on('upgrade', (request, raw, head) => {
    sent.push(request.headers.authorization)
    const status = refusals.shift()
    if (status) raw.end(`HTTP/1.1 ${status} Refused\r\n\r\n`)
    else server.handleUpgrade(request, raw, head, (client) => server.emit('connection', client, request))
  })
  const recoverAccessToken = async (token: string) => `${token}-renewed`
  open({ create: bearerSocket({ getAccessToken: async () => 'a-token', recoverAccessToken }) })
  await connections(1)
  expect(sent).toEqual(['Bearer a-token', 'Bearer a-token', 'Bearer a-token-renewed'])
})
