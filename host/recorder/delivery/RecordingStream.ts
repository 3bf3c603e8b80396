/*
 * Sends the audio of a `StreamSource` over a WebSocket that reconnects, and ends with one last
 * message, an end or a checkpoint. On each connection the service first says how many bytes it
 * has; the source adopts that count, and `#pump` sends from there until the buffer is empty and no
 * audio is left, when the last message may go. `#phase` is the shared state: asynchronous work
 * keeps the phase object it began with and gives up if another has taken its place. Nothing sent
 * counts as stored until the service says so, which is why a lost connection simply starts again
 * from the service's count.
 */
import { EventEmitter } from 'node:events'
import type { ApiError } from '~/api/errors.ts'
import { Logger } from '~/bridge/logger.ts'
import type { LogFields } from '~/bridge/logs.ts'
import {
  ReconnectingSocket,
  SOCKET_TIMING,
  type SocketCloseInfo,
  type SocketError,
  type SocketFactory,
} from '../../sockets/ReconnectingSocket.ts'
import type { EndReason } from './SpoolSession.ts'
import {
  classifyStreamError,
  readStreamMessage,
  RecordingReconnectExhaustedError,
  type CompletedMessage,
  type RecordingStreamMessage,
} from './streamMessages.ts'

const CHUNK_BYTES = 65_536
/**
 * Room for eight full chunks in the socket. What is beyond that stays on disk until some has left,
 * so a slow connection doesn't fill the memory.
 */
const BUFFER_BYTES = 524_288
const RECONNECT_ATTEMPTS = 15
const POLL_MS = 30

const log = new Logger('recording-stream')

/** The audio to send. Offsets are local: byte 0 is the first one on disk, and the service's byte `baseOffset`. */
export interface StreamSource {
  readonly baseOffset: number | null
  readonly localStart: number
  /**
   * May grow at any time; it is read anew before each chunk.
   */
  readonly localEnd: number
  /**
   * May give fewer bytes than `max`, as the position moves by what came. Null or nothing ends the
   * run without a timer, until something else asks for one.
   */
  read(offset: number, max: number): Promise<Uint8Array | null>
  /** Adopts the service's byte count as the point to go on from, which may move `baseOffset`. */
  resumeAt(serverBytes: number): Promise<void>
  /**
   * Gets the counts as the service sends them, so the source has to cope with one that is no
   * higher than the last.
   */
  advanceDurable(serverBytes: number): void
}

export type StreamInternalError = SocketError | { kind: 'source-resume' | 'source-read'; error: unknown }
export type StreamConnection = 'connecting' | 'reconnecting' | 'connected'

type FinalMessage = { kind: 'finish'; reason: EndReason } | { kind: 'checkpoint' }

/** Each entry into a phase is a new object: whoever waited compares it, since a name can come back in the meantime. */
type Phase =
  | { name: 'connecting'; status: 'connecting' | 'reconnecting' }
  | { name: 'handshaking' }
  | { name: 'streaming'; sentLocal: number }
  | { name: 'finalizing' }
  | { name: 'failed'; error: unknown }
  | { name: 'closed' }

interface Events {
  connection: [connection: StreamConnection]
  limitReached: []
  checkpointed: []
  completed: [message: CompletedMessage]
  /** The service refused something, and a new connection is tried. */
  error: [error: ApiError]
  fatal: [error: unknown]
  internalError: [error: StreamInternalError]
}

interface Options {
  url: string
  source: StreamSource
  createSocket: SocketFactory
  logFields: LogFields
  timing?: typeof SOCKET_TIMING
}

/** Sends a recording's audio from where the service's copy ends, however often the connection is lost. */
export class RecordingStream extends EventEmitter<Events> {
  readonly #options: Options
  readonly #source: StreamSource
  #socket: ReconnectingSocket
  #phase: Phase = { name: 'connecting', status: 'connecting' }
  /** Stays after it was sent: only the service's answer settles it. */
  #final: FinalMessage | undefined
  /**
   * The highest count heard from the service, kept across connections to tell progress from
   * repetition.
   */
  #serverMark: number | undefined
  /**
   * Only for the log: the service's offset up to which bytes have left the socket's buffer.
   */
  #sentBytes = 0
  #pumping = false
  #pumpAgain = false
  /**
   * Set while a run waits for the buffer to empty, which is also how `onDrain` knows that somebody
   * waits.
   */
  #poll: NodeJS.Timeout | undefined

  constructor(options: Options) {
    super()
    this.#options = options
    this.#source = options.source
    this.#socket = this.#createSocket()
  }

  /**
   * A stream that has failed or closed counts as `connected` here, so `failure` has to be asked
   * first.
   */
  get connection(): StreamConnection {
    return this.#phase.name === 'connecting' ? this.#phase.status : 'connected'
  }

  get failure(): unknown {
    return this.#phase.name === 'failed' ? this.#phase.error : null
  }

  connect(): void {
    this.emit('connection', 'connecting')
    this.#socket.connect()
  }

  notifyAppended(): void {
    void this.#pump()
  }

  /**
   * Replaces a checkpoint, while the first reason given stays. If the checkpoint is already out,
   * its answer no longer matches `#final`; that forces a new connection, on which the end is sent.
   */
  finish(reason: EndReason): void {
    if (this.#final?.kind === 'finish' || this.#phase.name === 'closed') return
    this.#final = { kind: 'finish', reason }
    void this.#pump()
  }

  checkpoint(): void {
    if (this.#final || this.#phase.name === 'closed') return
    this.#final = { kind: 'checkpoint' }
    void this.#pump()
  }

  /** Starts over after a failure. */
  retry(): void {
    // A closed stream stays closed. After a failure the old socket is closed for good, so a new
    // one is made, but `#final` still holds and is sent once the audio is through.
    if (this.#phase.name !== 'failed') return
    this.#enter({ name: 'connecting', status: 'connecting' })
    this.#socket = this.#createSocket()
    this.connect()
  }

  close(): void {
    if (this.#phase.name !== 'closed') this.#leave({ name: 'closed' })
    this.removeAllListeners()
  }

  #createSocket(): ReconnectingSocket {
    const { url, createSocket, timing } = this.#options
    const onExhausted = () => this.#fail(new RecordingReconnectExhaustedError())
    const socket = new ReconnectingSocket(url, createSocket, { attempts: RECONNECT_ATTEMPTS, onExhausted }, timing)
    socket.onMessage((message) => this.#read(message))
    socket.onClose((info) => this.#disconnected(info))
    socket.onError((error) => {
      if (error.kind === 'invalid-server-message') this.#distrust(error.error)
      else this.emit('internalError', error)
    })
    socket.onDrain(() => {
      if (this.#poll) void this.#pump()
    })
    return socket
  }

  /**
   * Returns the phase so that the caller can later compare it with `#phase`. The timer belonged to
   * the phase before and goes with it.
   */
  #enter<Entered extends Phase>(phase: Entered): Entered {
    this.#stopPolling()
    this.#phase = phase
    return phase
  }

  #stopPolling(): void {
    clearTimeout(this.#poll)
    this.#poll = undefined
  }

  #leave(phase: Phase & { name: 'failed' | 'closed' }): void {
    // The phase changes before the socket closes, so that `#disconnected` doesn't take this for a
    // lost connection.
    this.#enter(phase)
    this.#socket.close()
  }

  #read(message: unknown): void {
    if (this.#phase.name === 'failed' || this.#phase.name === 'closed') return
    let known: RecordingStreamMessage | null
    try {
      known = readStreamMessage(message)
    } catch (error) {
      return this.#distrust(error)
    }
    if (known) this.#receive(known)
  }

  /** Everything may wait for this message, and only what is surely stored may leave the disk: the service says it anew. */
  #distrust(error: unknown): void {
    this.emit('internalError', { kind: 'invalid-server-message', error })
    this.#socket.reconnect()
  }

  #receive(message: RecordingStreamMessage): void {
    switch (message.event) {
      case 'start':
        void this.#resume(message)
        break
      case 'uploaded':
        this.#markProgress(message.uploaded_size)
        this.#source.advanceDurable(message.uploaded_size)
        break
      case 'limit-reached':
        this.#info('recording.stream_limit_reached')
        // Overrides even an end that was asked for with another reason. The new phase stops a
        // running `#send` at its next check, and this end is sent only if another `start` follows.
        this.#final = { kind: 'finish', reason: 'limit_reached' }
        this.#enter({ name: 'finalizing' })
        this.emit('limitReached')
        break
      case 'checkpointed':
        this.#checkpointed(message.durable_size)
        break
      case 'completed':
        this.#complete(message)
        break
      case 'error':
        this.#refused(message.error)
        break
      case 'transcript-changed':
        break
      default:
        // Fails type checking when a message gets a new event that has no case here.
        message satisfies never
    }
  }

  async #resume({ start_bytes, is_new_stream }: RecordingStreamMessage & { event: 'start' }): Promise<void> {
    // No audio goes out in this phase, since the offset may still move.
    const phase = this.#enter({ name: 'handshaking' })
    try {
      await this.#source.resumeAt(start_bytes)
    } catch (error) {
      if (phase !== this.#phase) return
      this.emit('internalError', { kind: 'source-resume', error })
      this.#socket.reconnect()
      return
    }
    if (phase !== this.#phase) return
    const { baseOffset } = this.#source
    // `baseOffset` is read only now because `resumeAt` may have changed it. With 1,000 bytes
    // before ours and 1,600 at the service, sending goes on at local byte 600.
    this.#enter({ name: 'streaming', sentLocal: baseOffset === null ? 0 : start_bytes - baseOffset })
    this.#info('recording.stream_connected', { server_bytes: start_bytes, new_stream: is_new_stream })
    this.#markProgress(start_bytes)
    this.emit('connection', 'connected')
    void this.#pump()
  }

  /** Only audio that arrives earns new attempts: a service that accepts and drops us each time doesn't. */
  #markProgress(serverBytes: number): void {
    // The first count only sets the mark. After 0, another 0 changes nothing, while 50 resets the
    // backoff.
    if (this.#serverMark !== undefined && serverBytes <= this.#serverMark) return
    if (this.#serverMark !== undefined) this.#socket.resetBackoff()
    this.#serverMark = serverBytes
  }

  /** One at a time; whatever asks meanwhile is served by one more run. */
  async #pump(): Promise<void> {
    // Set before the check, so that a run in progress sees it and goes round once more. There is
    // no await between the loop's last look and the release of `#pumping`, so no request is lost.
    this.#pumpAgain = true
    if (this.#pumping) return
    this.#pumping = true
    while (this.#pumpAgain) {
      this.#pumpAgain = false
      this.#stopPolling()
      const phase = this.#phase
      try {
        if (phase.name === 'streaming') await this.#send(phase)
      } catch (error) {
        // The failed read belonged to a connection that is gone; `#resume` asks for a new run
        // itself.
        if (phase !== this.#phase) continue
        this.emit('internalError', { kind: 'source-read', error })
        this.#socket.reconnect()
      }
    }
    this.#pumping = false
  }

  async #send(phase: Phase & { name: 'streaming' }): Promise<void> {
    const source = this.#source
    while (phase.sentLocal < source.localEnd) {
      const size = Math.min(CHUNK_BYTES, source.localEnd - phase.sentLocal)
      // With seven full chunks waiting, an eighth just fits: 458,752 + 65,536 = 524,288.
      if (this.#socket.bufferedAmount + size > BUFFER_BYTES) break
      const chunk = await source.read(phase.sentLocal, size)
      // The connection may have changed during the read, and this chunk would then land at the
      // wrong offset. The position moves only once the socket has taken the chunk.
      if (phase !== this.#phase || !chunk?.length || !this.#socket.sendBinary(chunk)) return
      phase.sentLocal += chunk.length
    }
    this.#sentBytes = (source.baseOffset ?? 0) + phase.sentLocal - this.#socket.bufferedAmount
    if (phase.sentLocal < source.localEnd || this.#socket.bufferedAmount > 0) {
      // The socket reports when a frame has left, but not for the answers to pings that it sends by itself.
      this.#poll = setTimeout(() => void this.#pump(), POLL_MS)
      return
    }
    // Reached only with all audio sent and the buffer empty.
    if (this.#final) this.#sendFinal(this.#final)
  }

  #sendFinal(final: FinalMessage): void {
    const message = final.kind === 'finish' ? { event: 'end', reason: final.reason } : { event: 'checkpoint' }
    // If the socket doesn't take it, `#final` stays and follows the audio on the next connection.
    if (!this.#socket.sendJSON(message)) return
    this.#info(`recording.stream_${final.kind}_sent`, { sent_bytes: this.#sentBytes })
    this.#enter({ name: 'finalizing' })
  }

  #checkpointed(durableBytes: number): void {
    const { baseOffset, localEnd } = this.#source
    const asked = this.#phase.name === 'finalizing' && this.#final?.kind === 'checkpoint'
    // The count must cover all audio there is now, not just what was there when it was asked for.
    // With a base of 1,000 and 100 local bytes, 1,100 will do and 1,099 won't.
    if (!asked || durableBytes < (baseOffset ?? 0) + localEnd) {
      return this.#distrust(new Error('The service confirmed a checkpoint that it does not have'))
    }
    this.#source.advanceDurable(durableBytes)
    this.#info('recording.stream_checkpointed', { durable_bytes: durableBytes })
    this.#leave({ name: 'closed' })
    this.emit('checkpointed')
  }

  #complete(message: CompletedMessage): void {
    const { baseOffset, localStart, localEnd } = this.#source
    this.#source.advanceDurable(message.total_size)
    this.#info('recording.stream_completed', {
      total_bytes: message.total_size,
      unmapped_local_bytes: baseOffset === null ? localEnd - localStart : undefined,
    })
    // Closed before the event, so listeners find a stream that sends nothing more.
    this.#leave({ name: 'closed' })
    this.emit('completed', message)
  }

  #refused(error: ApiError): void {
    if (classifyStreamError(error) === 'fatal') {
      this.#fail(error)
      return
    }
    // Listeners run before the reconnect, which lets them discard a refused token before the next
    // socket needs one.
    this.emit('error', error)
    this.#socket.reconnect()
  }

  #disconnected(info: SocketCloseInfo): void {
    const phase = this.#phase
    if (phase.name === 'failed' || phase.name === 'closed') return
    // A first connection that never got as far as `start` remains `connecting`, however many
    // attempts it takes.
    const status = phase.name === 'connecting' ? phase.status : 'reconnecting'
    this.#info('recording.stream_disconnected', {
      phase: phase.name,
      cause: info.kind,
      ...(info.kind === 'closed' && { close_code: info.code, close_reason: info.reason }),
      sent_bytes: this.#sentBytes,
    })
    this.#enter({ name: 'connecting', status })
    this.emit('connection', status)
  }

  #fail(error: unknown): void {
    log.error(error, 'recording.stream_failed', this.#options.logFields)
    // Comes before the event because listeners read `failure` while handling it.
    this.#leave({ name: 'failed', error })
    this.emit('fatal', error)
  }

  #info(message: string, fields?: LogFields): void {
    log.info(message, { ...this.#options.logFields, ...fields })
  }
}
