import { EventEmitter } from 'node:events'
import { isApiError } from '~/api/errors.ts'
import type { Id, Recording } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { DeliveryConnection } from '~/bridge/recorder.ts'
import { SerialQueue } from '../../SerialQueue.ts'
import { bearerSocket, type SocketTokens } from '../../sockets/bearerSocket.ts'
import type { SOCKET_TIMING } from '../../sockets/ReconnectingSocket.ts'
import { SAMPLE_RATE, wholeFrames } from '../audioFormat.ts'
import { RecordingStream, type StreamSource } from './RecordingStream.ts'
import type { SpoolAudioFile } from './SpoolAudioFile.ts'
import { removeFolder, setFolderAside } from './spoolFolders.ts'
import { writeSession, type EndReason, type SpoolSession } from './SpoolSession.ts'
import { RecordingReconnectExhaustedError, type CompletedMessage } from './streamMessages.ts'

/** How long a recording that could go on waits for its earlier audio to be sent, which then follows with the new. */
const PATIENCE_MS = 5000

const log = new Logger('recording-delivery')

export interface DeliveryService {
  apiUrl: string
  auth: SocketTokens
  timing?: typeof SOCKET_TIMING
}

interface Events {
  /** Something that the recorder publishes has changed. */
  change: []
  limitReached: []
  checkpointed: []
  completed: [message: CompletedMessage]
  /** The service says that there is no such recording for this user. */
  missing: []
  /** The service couldn't be reached for so long that the stream has given up. */
  unreachable: []
  /** Once: the audio or what belongs to it couldn't be stored. A stream that gave up is `failure` instead. */
  failed: [error: unknown]
}

/** Brings one recording's audio from its folder to the service, and knows how much of it has arrived. */
export class RecordingDelivery extends EventEmitter<Events> implements StreamSource {
  readonly audio: SpoolAudioFile
  readonly #folder: string
  readonly #createSocket: ReturnType<typeof bearerSocket>
  readonly #stream: RecordingStream
  readonly #sessionQueue = new SerialQueue()
  #session: SpoolSession
  /** The service's stored byte count. */
  #durable: number
  /** What the service can have of the audio ends here: it was there before this run, or has been read to be sent. */
  #offered: number
  #finishing: Promise<void> | undefined
  #checkpointing: Promise<void> | undefined
  #patience: NodeJS.Timeout | undefined
  #late = false
  #closing: Promise<void> | undefined
  #removing: Promise<void> | undefined
  #failed = false

  constructor(folder: string, session: SpoolSession, audio: SpoolAudioFile, service: DeliveryService) {
    super()
    this.#folder = folder
    this.#session = session
    this.audio = audio
    this.#durable = session.baseOffset ?? 0
    this.#offered = audio.length
    this.#createSocket = bearerSocket(service.auth, () => this.emit('missing'))
    this.#stream = new RecordingStream({
      url: streamUrl(service.apiUrl, session.recording),
      source: this,
      createSocket: this.#createSocket,
      logFields: { recording_id: session.recording.id },
      timing: service.timing,
    })
    this.#followStream()
    audio.on('appended', () => this.#stream.notifyAppended())
    audio.on('error', (error) => this.#fail(error))
  }

  get recording(): Recording {
    return this.#session.recording
  }

  /** Who captured it. */
  get userId(): Id | undefined {
    return this.#session.userId ?? this.recording.created_by?.id
  }

  get connection(): DeliveryConnection {
    return this.failure ? 'failed' : this.#stream.connection
  }

  get failure(): unknown {
    return this.#stream.failure
  }

  get unreachable(): boolean {
    return this.failure instanceof RecordingReconnectExhaustedError
  }

  /** The stored reason, which also tells the next run that the recording is over. */
  get endReason(): EndReason | null {
    return this.#session.endReason
  }

  get saving(): boolean {
    return Boolean(this.#finishing ?? this.#checkpointing ?? this.endReason)
  }

  /** Whether an interrupted capture isn't saved soon, whose recording may go on all the same. */
  get heldUp(): boolean {
    return this.#checkpointing !== undefined && (this.#late || Boolean(this.failure))
  }

  get empty(): boolean {
    return this.audio.length === 0
  }

  /** From 0 to 1. */
  get progress(): number {
    if (this.localEnd === 0) return 1
    return Math.min(1, Math.max(0, (this.#durable - (this.baseOffset ?? 0)) / this.localEnd))
  }

  /** How much of the audio the service hasn't stored. */
  get missingBytes(): number {
    const { baseOffset, localEnd } = this
    if (baseOffset === null) return localEnd
    return Math.min(localEnd, Math.max(0, baseOffset + localEnd - this.#durable))
  }

  get baseOffset(): number | null {
    return this.#session.baseOffset
  }

  readonly localStart = 0

  /** Half a frame waits for its other half: sent alone, it would turn all audio after it into noise. */
  get localEnd(): number {
    return wholeFrames(this.audio.length)
  }

  async read(offset: number, max: number): Promise<Uint8Array | null> {
    if (offset >= this.localEnd) return null
    const bytes = await this.audio.read(offset, max)
    this.#offered = Math.max(this.#offered, offset + bytes.length)
    return bytes
  }

  async resumeAt(serverBytes: number): Promise<void> {
    const { baseOffset, localEnd } = this
    const base = mapStart(serverBytes, baseOffset, this.#offered)
    if (base !== baseOffset) {
      await this.#updateSession((session) => ({ ...session, baseOffset: base }))
      if (baseOffset !== null) {
        log.info('recording.stream_recovered', {
          recording_id: this.recording.id,
          server_bytes: serverBytes,
          previous_start_bytes: baseOffset,
          previous_end_bytes: baseOffset + localEnd,
          discarded_local_bytes: serverBytes - base,
        })
      }
    }
    this.#durable = serverBytes
    this.emit('change')
  }

  advanceDurable(serverBytes: number): void {
    if (serverBytes <= this.#durable) return
    this.#durable = serverBytes
    // Nobody is shown the progress of a running capture, whose bytes are confirmed many times a second.
    if (this.saving) this.emit('change')
  }

  start(): void {
    this.#stream.connect()
  }

  retry(): void {
    this.#stream.retry()
  }

  /** The recording is over: sends what is left, then the reason. Settles once that is asked for, and never fails. */
  finish(reason: EndReason): Promise<void> {
    this.#finishing ??= this.#finish(reason).catch((error) => this.#fail(error))
    this.emit('change')
    return this.#finishing
  }

  /** Brings the audio to safety and leaves the recording live. */
  checkpoint(): Promise<void> {
    this.#patience ??= setTimeout(() => {
      this.#late = true
      this.emit('change')
    }, PATIENCE_MS)
    this.#checkpointing ??= this.audio.seal().then(
      () => this.#stream.checkpoint(),
      (error) => this.#fail(error),
    )
    this.emit('change')
    return this.#checkpointing
  }

  /** The folder stays, for the next sign-in. */
  close(): Promise<void> {
    this.#closing ??= this.#close()
    return this.#closing
  }

  remove(): Promise<void> {
    this.#removing ??= this.close().then(() => removeFolder(this.#folder))
    return this.#removing
  }

  /** Completes when the recording can get a new delivery, which finds what this one has left. */
  async makeWay(): Promise<void> {
    await this.close()
    await this.#removing
  }

  /** Instead of `remove`, when the service will never have all of the audio. Returns the folder that has it then. */
  async setAside(): Promise<string> {
    await this.close()
    return setFolderAside(this.#folder)
  }

  #followStream(): void {
    const recording_id = this.recording.id
    const stream = this.#stream
    stream.on('connection', () => this.emit('change'))
    stream.on('fatal', (error) => {
      // Nor does its recording wait while it is tried again.
      if (this.#checkpointing) this.#late = true
      this.emit('change')
      if (isApiError(error) && error.code === 'not_found') this.emit('missing')
      if (this.unreachable) this.emit('unreachable')
    })
    stream.on('limitReached', () => this.emit('limitReached'))
    stream.on('completed', (message) => this.emit('completed', message))
    stream.on('checkpointed', () => this.emit('checkpointed'))
    stream.on('error', (error) => {
      log.error(error, 'Recording stream rejected', { recording_id })
      if (error.code === 'unauthenticated') this.#createSocket.refuseToken()
    })
    stream.on('internalError', ({ kind, error }) => log.error(error, 'Recording socket failed', { kind, recording_id }))
  }

  async #finish(reason: EndReason): Promise<void> {
    const sealed = await Promise.allSettled([this.audio.seal()])
    // Stored even when the audio's last write failed: what is on disk is still the whole recording.
    // What is stored needs no room on a disk that may be full until this audio has left it.
    if (!this.endReason) await this.#updateSession((session) => ({ ...session, endReason: reason }))
    if (sealed[0].status === 'rejected') throw sealed[0].reason
    this.#stream.finish(this.endReason ?? reason)
    this.emit('change')
  }

  async #close(): Promise<void> {
    clearTimeout(this.#patience)
    this.#stream.close()
    try {
      await Promise.all([this.#finishing, this.#checkpointing])
      await this.#sessionQueue.settle()
      await this.audio.close()
    } finally {
      this.removeAllListeners()
    }
  }

  #updateSession(update: (session: SpoolSession) => SpoolSession): Promise<void> {
    return this.#sessionQueue.run(async () => {
      const session = update(this.#session)
      await writeSession(this.#folder, session)
      this.#session = session
    })
  }

  #fail(error: unknown): void {
    if (this.#failed) return
    this.#failed = true
    this.emit('failed', error)
  }
}

/** The service's offset of local byte 0, given that it holds `serverBytes` of the recording. */
function mapStart(serverBytes: number, baseOffset: number | null, offered: number): number {
  // It has less than the audio before ours: everything here is sent again.
  if (baseOffset === null || serverBytes < baseOffset) return wholeFrames(serverBytes)
  // It has more than we know of, such as seconds that a power failure took from the disk: what is new goes behind it.
  if (serverBytes > baseOffset + offered) return wholeFrames(serverBytes - offered)
  return baseOffset
}

function streamUrl(apiUrl: string, recording: Recording): string {
  const [workspace, id] = [recording.workspace_id, recording.id].map(encodeURIComponent)
  const url = new URL(`/api/workspaces/${workspace}/recordings/${id}/stream`, apiUrl)
  url.protocol = url.protocol === 'https:' ? 'wss:' : 'ws:'
  url.searchParams.set('sample_rate', String(SAMPLE_RATE))
  return url.href
}
