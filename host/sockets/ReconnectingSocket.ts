import { EventEmitter } from 'node:events'
import { WebSocket, type RawData } from 'ws'

export type SocketCloseInfo =
  | { kind: 'closed'; code: number; reason: string }
  /** The owner asked for a new connection. */
  | { kind: 'replaced' }
  /** The line fell silent, or never answered at all. */
  | { kind: 'heartbeat-timeout' }

export interface SocketError {
  kind: 'connection-setup' | 'invalid-server-message'
  error: unknown
}

export type SocketFactory = (url: string) => WebSocket | Promise<WebSocket>

export interface AttemptLimit {
  /** Reconnects in a row, not counting the first connection. */
  attempts: number
  onExhausted(): void
}

export const SOCKET_TIMING = {
  backoffBaseMs: 500,
  backoffCapMs: 10_000,
  heartbeatMs: 10_000,
  /** How long the line may say nothing, while connecting and afterwards. */
  silenceMs: 25_000,
}

const NORMAL_CLOSE = 1000
const PING = { event: 'ping' }

interface Events {
  message: [message: unknown]
  open: []
  close: [info: SocketCloseInfo]
  /** Not called `error`: an emitter throws that one when nobody listens. */
  failure: [error: SocketError]
  drain: []
}

/**
 * A WebSocket for JSON messages that comes back after every drop, at growing and random intervals. An open connection
 * doesn't shorten them: the owner calls `resetBackoff` once the connection has proved useful.
 */
export class ReconnectingSocket {
  readonly #url: string
  readonly #createSocket: SocketFactory
  readonly #limit: AttemptLimit | undefined
  readonly #timing: typeof SOCKET_TIMING
  readonly #events = new EventEmitter<Events>()

  #socket: WebSocket | undefined
  #connecting = false
  #closed = false
  #attempts = 0
  /** Raised to void whatever an earlier attempt still brings. */
  #generation = 0
  /** By the clock that only goes forward: the computer's can be set back. */
  #lastMessageAt = 0
  #reconnectTimer: NodeJS.Timeout | undefined
  #connectTimer: NodeJS.Timeout | undefined
  #heartbeat: NodeJS.Timeout | undefined

  constructor(url: string, createSocket: SocketFactory, limit?: AttemptLimit, timing = SOCKET_TIMING) {
    this.#url = url
    this.#createSocket = createSocket
    this.#limit = limit
    this.#timing = timing
  }

  onMessage = (listener: (message: unknown) => void) => this.#on('message', listener)
  onOpen = (listener: () => void) => this.#on('open', listener)
  onClose = (listener: (info: SocketCloseInfo) => void) => this.#on('close', listener)
  onError = (listener: (error: SocketError) => void) => this.#on('failure', listener)
  /** A frame has left for the network. */
  onDrain = (listener: () => void) => this.#on('drain', listener)

  get isOpen(): boolean {
    return this.#socket?.readyState === WebSocket.OPEN
  }

  /** Bytes that haven't left for the network yet. */
  get bufferedAmount(): number {
    return this.#socket?.bufferedAmount ?? 0
  }

  connect(): void {
    if (this.#connecting || this.#closed || this.#socket || this.#reconnectTimer) return
    this.#connecting = true
    this.#generation += 1
    this.#connectTimer = setTimeout(() => this.#replace({ kind: 'heartbeat-timeout' }), this.#timing.silenceMs)
    void this.#open(this.#generation)
  }

  resetBackoff(): void {
    this.#attempts = 0
  }

  reconnect(): void {
    this.#replace({ kind: 'replaced' })
  }

  sendJSON(value: unknown): boolean {
    return this.#send(JSON.stringify(value))
  }

  sendBinary(bytes: Uint8Array): boolean {
    return this.#send(bytes)
  }

  /** For good. */
  close(): void {
    this.#closed = true
    clearTimeout(this.#reconnectTimer)
    this.#reconnectTimer = undefined
    this.#tearDown()
  }

  #on<Name extends keyof Events>(name: Name, listener: (...args: Events[Name]) => void): () => void {
    const events: EventEmitter = this.#events
    events.on(name, listener)
    return () => void events.off(name, listener)
  }

  #send(data: string | Uint8Array): boolean {
    const socket = this.#socket
    if (!socket || !this.isOpen) return false
    socket.send(data, () => {
      if (socket === this.#socket) this.#events.emit('drain')
    })
    return true
  }

  async #open(generation: number): Promise<void> {
    let socket: WebSocket
    try {
      socket = await this.#createSocket(this.#url)
    } catch (error) {
      if (generation !== this.#generation) return
      this.#endAttempt()
      this.#events.emit('failure', { kind: 'connection-setup', error })
      this.#scheduleReconnect()
      return
    }
    // Every failure of a socket ends in its `close`, which is where it is dealt with. Also one that was given up fails.
    socket.on('error', (error) => {
      if (socket === this.#socket && this.#connecting) this.#events.emit('failure', { kind: 'connection-setup', error })
    })
    if (generation === this.#generation) this.#follow(socket)
    else socket.close(NORMAL_CLOSE)
  }

  #follow(socket: WebSocket): void {
    this.#socket = socket
    const whileCurrent =
      <Args extends unknown[]>(listener: (...args: Args) => void) =>
      (...args: Args) => {
        if (socket === this.#socket) listener(...args)
      }
    socket.on(
      'open',
      whileCurrent(() => {
        this.#endAttempt()
        this.#startHeartbeat()
        this.#events.emit('open')
      }),
    )
    socket.on(
      'message',
      whileCurrent((data: RawData, isBinary: boolean) => this.#receive(data, isBinary)),
    )
    socket.on(
      'close',
      whileCurrent((code: number, reason: Buffer) => {
        this.#socket = undefined
        this.#endAttempt()
        clearInterval(this.#heartbeat)
        this.#events.emit('close', { kind: 'closed', code, reason: reason.toString() })
        this.#scheduleReconnect()
      }),
    )
  }

  #receive(data: RawData, isBinary: boolean): void {
    this.#lastMessageAt = performance.now()
    let message: unknown
    try {
      if (isBinary) throw new TypeError('WebSocket received a non-text server message')
      message = JSON.parse(data.toString())
    } catch (error) {
      this.#events.emit('failure', { kind: 'invalid-server-message', error })
      return
    }
    if (!isPong(message)) this.#events.emit('message', message)
  }

  #startHeartbeat(): void {
    this.#lastMessageAt = performance.now()
    this.#heartbeat = setInterval(() => {
      if (performance.now() - this.#lastMessageAt > this.#timing.silenceMs) this.#replace({ kind: 'heartbeat-timeout' })
      else this.sendJSON(PING)
    }, this.#timing.heartbeatMs)
  }

  #scheduleReconnect(): void {
    if (this.#closed || this.#reconnectTimer) return
    if (this.#limit && this.#attempts >= this.#limit.attempts) {
      this.close()
      this.#limit.onExhausted()
      return
    }
    this.#attempts += 1
    const { backoffBaseMs, backoffCapMs } = this.#timing
    const bound = Math.min(backoffCapMs, backoffBaseMs * 2 ** (this.#attempts - 1))
    this.#reconnectTimer = setTimeout(() => {
      this.#reconnectTimer = undefined
      this.connect()
    }, Math.random() * bound)
  }

  #replace(info: SocketCloseInfo): void {
    if (this.#closed) return
    this.#tearDown()
    this.#events.emit('close', info)
    this.#scheduleReconnect()
  }

  #tearDown(): void {
    clearInterval(this.#heartbeat)
    this.#generation += 1
    this.#endAttempt()
    const socket = this.#socket
    this.#socket = undefined
    socket?.close(NORMAL_CLOSE)
  }

  #endAttempt(): void {
    this.#connecting = false
    clearTimeout(this.#connectTimer)
  }
}

const isPong = (message: unknown): boolean =>
  typeof message === 'object' && message !== null && 'event' in message && message.event === 'pong'
