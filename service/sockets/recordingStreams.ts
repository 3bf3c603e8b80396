/*
 * Takes audio from one producer at a time for a recording and appends it to that recording's file.
 * A connection passes the checks in `accept`, then `#start` announces how many bytes are stored;
 * from there binary messages go to `#store` and text messages to `#receive`. An `end` message and
 * `reachLimit` meet in `#complete`, which changes the row, starts the transcription and reports
 * the result. The map of producers ties this together: an entry lasts from `#start` until the
 * socket closes, and so does the open file.
 */
import { closeSync, existsSync, fstatSync, ftruncateSync, openSync, readFileSync, writeSync } from 'node:fs'
import path from 'node:path'
import type { RawData, WebSocket } from 'ws'
import type { ApiError } from '~/api/errors.ts'
import type { Id, Recording } from '~/api/records.ts'
import type { RecordingRow } from '../data.ts'
import type { Surroundings } from '../rest/handler.ts'
import { startTranscription } from '../invented/transcription.ts'
import { canSee } from '../views/access.ts'
import { viewRecording } from '../views/recordings.ts'
import { isMember } from '../views/workspaces.ts'
import { byId } from '../views/viewer.ts'
import type { Connection } from './upgrade.ts'

/**
 * Turns a file size into `duration`: 96,000 stored bytes give 2. It is twice the sample rate of
 * 24000 that `accept` demands, so the two have to change together.
 */
const BYTES_PER_SECOND = 48_000
/** How often a producer hears how much of its audio is stored. */
const REPORT_INTERVAL = 50

export type StreamMessage =
  | { event: 'start'; start_bytes: number; is_new_stream: boolean }
  | { event: 'uploaded'; uploaded_size: number }
  | { event: 'transcript-changed' | 'limit-reached' | 'pong' }
  | { event: 'checkpointed'; durable_size: number }
  | { event: 'completed'; total_size: number; recording: Recording }
  | { event: 'error'; error: ApiError }

type ClientMessage = { event: 'ping' | 'checkpoint' } | { event: 'end'; reason: string }

interface Producer {
  connection: Connection
  recording: RecordingRow
  /**
   * Descriptor opened in `accept` and closed by the `close` listener in `#start`; it must not be
   * used after that.
   */
  file: number
  /**
   * Set only while an `uploaded` message is waiting to be sent, which keeps `#store` from starting
   * a second timer.
   */
  report?: NodeJS.Timeout
}

/** What tests order of the next streams. */
export interface StreamOrders {
  /** Cut the connection when this many bytes of the recording are stored; once. */
  closeAt?: number
  /** Report this in the next `start`, and hold as many bytes from then on; once. */
  startBytes?: number
  ignorePings?: boolean
  ignoreCheckpoints?: boolean
  /** How many connections to refuse because someone else is recording. */
  conflicts?: number
}

/** The audio socket of recordings. The bytes received are kept in a file for each recording. */
export class RecordingStreams {
  readonly path = /^\/api\/workspaces\/(?<workspace_id>[^/]+)\/recordings\/(?<recording_id>[^/]+)\/stream$/
  orders: StreamOrders = {}
  readonly #producers = new Map<Id, Producer>()
  readonly #folder: string
  readonly #later: Surroundings['later']
  readonly #changed: () => void

  constructor(folder: string, later: Surroundings['later'], changed: () => void) {
    this.#folder = folder
    this.#later = later
    this.#changed = changed
  }

  /** All audio that is stored of a recording. */
  received(recordingId: Id): Buffer {
    const file = this.fileOf(recordingId)
    return existsSync(file) ? readFileSync(file) : Buffer.alloc(0)
  }

  /** Cuts the producer's connection. */
  disconnect(recordingId: Id): void {
    // Ends without a closing handshake. The entry and the file are released by the `close`
    // listener, not here.
    this.#producers.get(recordingId)?.connection.socket.terminate()
  }

  /** Says something to the producer: any message of the protocol, on demand. */
  send(recordingId: Id, message: StreamMessage): void {
    const producer = this.#producers.get(recordingId)
    if (producer) say(producer.connection.socket, message)
  }

  /** The recording is as long as the service allows: it takes no more audio and completes it. */
  reachLimit(recordingId: Id): void {
    const producer = this.#producers.get(recordingId)
    if (!producer) return
    // Has to be said before `#complete`, which sends `completed`: the producer hears the cause
    // first.
    say(producer.connection.socket, { event: 'limit-reached' })
    this.#complete(producer, 'limit_reached')
  }

  accept(connection: Connection): void {
    const {
      socket,
      path: { recording_id },
      query,
    } = connection
    const fail = (error: ApiError) => say(socket, { event: 'error', error })
    const recording = byId(connection.data.recordings, recording_id!)
    // A recording that doesn't exist and one that the user can't see get the same answer, so the
    // reply doesn't tell them apart.
    if (!recording || !canSee(connection, recording)) return fail(NOT_FOUND)
    if (query.get('sample_rate') !== '24000') return fail(refusal('recording_sample_rate_unsupported'))
    // A real producer is looked for first, so an ordered conflict is used up only by a connection
    // that would otherwise have been let in.
    if (this.#producers.has(recording.id) || this.#isConflictOrdered()) {
      return fail(refusal('recording_stream_producer_conflict'))
    }
    // `a+` creates the file if there is none, keeps what it holds and writes at its end. It is
    // opened after the last refusal, so a refused connection leaves no descriptor behind.
    this.#start({ connection, recording, file: openSync(this.fileOf(recording.id), 'a+') })
  }

  #isConflictOrdered(): boolean {
    if (!this.orders.conflicts) return false
    this.orders.conflicts -= 1
    return true
  }

  #start(producer: Producer): void {
    const { connection, recording, file } = producer
    const { socket } = connection
    this.#producers.set(recording.id, producer)
    // The timer is cleared before the descriptor closes, and removing the entry is what lets the
    // next producer in.
    socket.on('close', () => {
      clearTimeout(producer.report)
      closeSync(file)
      this.#producers.delete(recording.id)
    })
    const { startBytes } = this.orders
    // Shortens the file or fills it up with zero bytes, so an order of 10 on an empty file leaves
    // ten zeros. An order of 0 empties it, hence the comparison with `undefined`.
    if (startBytes !== undefined) ftruncateSync(file, startBytes)
    delete this.orders.startBytes
    // Measured after the truncation, so the number announced is the position at which the next
    // audio lands.
    const start_bytes = sizeOf(file)
    say(socket, { event: 'start', start_bytes, is_new_stream: start_bytes === 0 })
    // A finished recording gets no message listener: whatever its client sends is ignored, and the
    // socket stays open until one side closes it.
    if (!recording.is_live) return this.#reportCompleted(producer)
    socket.on('message', (data, isBinary) =>
      isBinary ? this.#store(producer, data) : this.#receive(producer, JSON.parse(String(data)) as ClientMessage),
    )
  }

  #store(producer: Producer, data: RawData): void {
    const { connection, recording, file } = producer
    const { socket, data: stored } = connection
    // Audio that is still under way when the recording completes or the connection is cut is
    // dropped without an answer.
    if (!recording.is_live || socket.readyState !== socket.OPEN) return
    // Asked again for each chunk, because the recording or the membership can go while the stream
    // is open.
    if (!byId(stored.recordings, recording.id) || !isMember(connection, recording.workspace_id)) {
      return say(socket, { event: 'error', error: NOT_FOUND })
    }
    const audio = data as Buffer
    const { closeAt = Infinity } = this.orders
    // Without an order the room is infinite and the whole chunk is written. With `closeAt` 600, an
    // empty file and 1000 bytes, 600 are written and the connection is cut. If the file is already
    // longer, the room is negative and nothing is written.
    const room = closeAt - sizeOf(file)
    writeSync(file, audio.subarray(0, Math.max(0, Math.min(room, audio.length))))
    // A chunk that fills the room exactly cuts the connection too. The order is removed first, so
    // the next connection can go on.
    if (audio.length >= room) {
      delete this.orders.closeAt
      return socket.terminate()
    }
    // Chunks that arrive while a report waits share it. The size is read when the timer fires, so
    // it counts them all.
    producer.report ??= setTimeout(() => {
      delete producer.report
      // Its file has closed with the connection.
      if (socket.readyState === socket.OPEN) say(socket, { event: 'uploaded', uploaded_size: sizeOf(file) })
    }, REPORT_INTERVAL)
  }

  #receive(producer: Producer, message: ClientMessage): void {
    const { socket } = producer.connection
    switch (message.event) {
      case 'ping':
        return this.orders.ignorePings ? undefined : say(socket, { event: 'pong' })
      case 'checkpoint':
        if (this.orders.ignoreCheckpoints) return undefined
        return say(socket, { event: 'checkpointed', durable_size: sizeOf(producer.file) })
      case 'end':
        return this.#complete(producer, message.reason)
      default:
        // Makes the compiler complain when an event has no case. At run time an unknown event does
        // nothing.
        message satisfies never
    }
  }

  #complete(producer: Producer, reason: string): void {
    const { connection, recording, file } = producer
    // Changes the row in place before anything else: `#store` stops taking audio, and the
    // transcription and the `completed` message are given the finished row.
    Object.assign(recording, {
      is_live: false,
      duration: sizeOf(file) / BYTES_PER_SECOND,
      end_reason: reason,
      updated_at: new Date().toISOString(),
    } satisfies Partial<RecordingRow>)
    startTranscription({ data: connection.data, later: this.#later }, recording)
    this.#changed()
    this.#reportCompleted(producer)
  }

  #reportCompleted({ connection, recording, file }: Producer): void {
    say(connection.socket, {
      event: 'completed',
      total_size: sizeOf(file),
      recording: viewRecording(connection, recording),
    })
  }

  /** Where the recording's audio is, once there is any. */
  fileOf(recordingId: Id): string {
    // Encoding turns a slash in the id into `%2F`, so the id stays a single file name inside the
    // folder.
    return path.join(this.#folder, `${encodeURIComponent(recordingId)}.pcm`)
  }
}

const NOT_FOUND: ApiError = { code: 'not_found', resource: 'recording', message: 'No such recording.' }
const sizeOf = (file: number) => fstatSync(file).size
const say = (socket: WebSocket, message: StreamMessage) => socket.send(JSON.stringify(message))
const refusal = (business_code: string): ApiError => ({ code: 'business', business_code, message: business_code })
