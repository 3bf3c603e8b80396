import { once } from 'node:events'
import { setTimeout as wait } from 'node:timers/promises'
import { api } from '~/api/endpoints.ts'
import type { ApiClient } from '~/api/client.ts'
import type { Id, Recording } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import { limitRequest } from '../limitRequest.ts'
import { bearerSocket } from '../sockets/bearerSocket.ts'
import { findCreatedRecordings, type CreateAttempt } from '../uploads/findCreatedRecordings.ts'
import { streamUrl, type DeliveryService } from './delivery/RecordingDelivery.ts'
import { readStreamMessage } from './delivery/streamMessages.ts'

/** How long a start waits for what its lost answer may have been about. */
const PATIENCE_MS = 5000
const SOON_MS = 1000
const LATER_MS = 10_000
/** A request that hasn't made anything by then never will. */
const LATEST_MS = 120_000

const log = new Logger('recorder')

interface Options {
  client: ApiClient
  service: DeliveryService
  isInUse: (recordingId: Id) => boolean
  /** Whether a recording may just be made that nobody knows yet. */
  isStarting: () => boolean
}

/** Recordings that a start has made without knowing it, or couldn't take back: nobody would ever end them. */
export class StrayRecordings {
  readonly #options: Options
  #watching = new AbortController()

  constructor(options: Options) {
    this.#options = options
  }

  /** What a request has made whose answer was lost. */
  async find(attempt: CreateAttempt, signal: AbortSignal): Promise<Recording | null> {
    const began = performance.now()
    while (!signal.aborted) {
      const found = await this.#findUnused(attempt).catch(() => null)
      if (found) return found
      if (performance.now() - began > PATIENCE_MS) break
      await wait(SOON_MS)
    }
    this.#removeLater(() => this.#findUnused(attempt))
    return null
  }

  /** Deletes it, as soon as the service can be asked to. */
  remove(recording: Recording): void {
    this.#removeLater(async () => ((await this.#isUnused(recording)) ? recording : null))
  }

  cancel(): void {
    this.#watching.abort()
    this.#watching = new AbortController()
  }

  #removeLater(find: () => Promise<Recording | null>): void {
    void this.#watch(find, this.#watching.signal).catch(() => {})
  }

  async #watch(find: () => Promise<Recording | null>, signal: AbortSignal): Promise<void> {
    const began = performance.now()
    for (;;) {
      await wait(LATER_MS, undefined, { signal, ref: false })
      try {
        const recording = await find()
        if (recording && !signal.aborted && !this.#options.isStarting()) return await this.#delete(recording)
        if (performance.now() - began > LATEST_MS) return
      } catch (error) {
        log.info('Unused recording could not be looked for', { error: String(error) })
      }
    }
  }

  async #delete({ id, workspace_id }: Recording): Promise<void> {
    const path = { workspace_id, recording_id: id }
    await api.deleteRecording({ client: this.#options.client, path, signal: limitRequest(), throwOnError: true })
    log.info('Unused recording removed', { recording_id: id })
  }

  async #findUnused(attempt: CreateAttempt): Promise<Recording | null> {
    for (const made of await findCreatedRecordings(this.#options.client, attempt)) {
      if (await this.#isUnused(made)) return made
    }
    return null
  }

  /** Only the audio's socket tells: the same meeting may be recorded from another computer. */
  async #isUnused(recording: Recording): Promise<boolean> {
    const { apiUrl, auth } = this.#options.service
    const socket = await bearerSocket(auth)(streamUrl(apiUrl, recording))
    try {
      const [data] = await once(socket, 'message', { signal: limitRequest() })
      const message = readStreamMessage(JSON.parse(String(data)))
      return message?.event === 'start' && message.start_bytes === 0 && !this.#options.isInUse(recording.id)
    } finally {
      socket.on('error', () => {})
      socket.terminate()
    }
  }
}
