import { EventEmitter } from 'node:events'
import { setTimeout as wait } from 'node:timers/promises'
import { t } from '@lingui/core/macro'
import { isUnanswered, type ApiClient } from '~/api/client.ts'
import type { Id, Recording } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { RecorderNotice, SavingRecording } from '~/bridge/recorder.ts'
import { serializeError } from '../../serializeError.ts'
import { SOCKET_TIMING } from '../../sockets/ReconnectingSocket.ts'
import { SAMPLE_RATE, FRAME_BYTES } from '../audioFormat.ts'
import { isGone } from '../findRecording.ts'
import type { RecordingDelivery } from './RecordingDelivery.ts'
import type { RecordingSpool } from './RecordingSpool.ts'
import type { EndReason } from './SpoolSession.ts'

const log = new Logger('recorder')

/** Two seconds: what was on its way when the recording was ended elsewhere is no loss. */
const TOLERATED_BYTES = 2 * SAMPLE_RATE * FRAME_BYTES

/** How long the page takes at most to say that the user has deleted a recording himself. */
const DELETION_MS = 3000

interface Events {
  change: []
  notice: [notice: RecorderNotice]
  limitReached: [delivery: RecordingDelivery]
  completed: [recording: Recording]
  /** The service has nothing of it any more. */
  gone: [recording: Recording]
}

/** Ends the capture of this recording, if it is the one under way. */
type EndCapture = (reason: EndReason, recordingId: Id) => Promise<void>

/** Every recording whose audio is on its way: at most one delivery for each, the running capture's included. */
export class Deliveries extends EventEmitter<Events> {
  readonly #client: ApiClient
  readonly #spool: RecordingSpool
  readonly #endCapture: EndCapture
  /** A minute. */
  readonly #askAgainMs: number
  readonly #byId = new Map<Id, RecordingDelivery>()
  /** Those about which the service is being asked. */
  readonly #missing = new Set<RecordingDelivery>()

  constructor(client: ApiClient, spool: RecordingSpool, endCapture: EndCapture, timing = SOCKET_TIMING) {
    super()
    this.#client = client
    this.#spool = spool
    this.#endCapture = endCapture
    this.#askAgainMs = 6 * timing.backoffCapMs
  }

  get(recordingId: Id): RecordingDelivery | undefined {
    return this.#byId.get(recordingId)
  }

  has(recordingId: Id): boolean {
    return this.#byId.has(recordingId)
  }

  /** Whether the recording has to wait for its delivery before it can go on or be ended. */
  isSaving(recordingId: Id): boolean {
    const delivery = this.#byId.get(recordingId)
    return delivery !== undefined && !delivery.heldUp
  }

  /** Whether any still makes its way by itself. */
  get underWay(): boolean {
    return [...this.#byId.values()].some(({ failure }) => !failure)
  }

  getSaving(): SavingRecording[] {
    return [...this.#byId.values()]
      .filter(({ saving }) => saving)
      .map(({ recording, failure, progress }) =>
        failure
          ? { recording, status: 'failed', error: { type: 'failed', error: serializeError(failure) } }
          : { recording, status: 'saving', progress },
      )
  }

  add(delivery: RecordingDelivery): void {
    const { id } = delivery.recording
    this.#byId.set(id, delivery)
    delivery.on('change', () => this.emit('change'))
    delivery.on('limitReached', () => this.emit('limitReached', delivery))
    delivery.on('checkpointed', () => void this.#release(delivery, 'Checkpointed recording could not be released'))
    delivery.on('completed', async ({ recording }) => {
      const whole = delivery.missingBytes <= TOLERATED_BYTES
      await this.#endCapture('server_completed', id)
      if (whole) await this.#release(delivery, 'Completed recording could not be released')
      else await this.#setAside(delivery, t`The recording ended before all of its audio was saved.`)
      this.emit('completed', recording)
    })
    delivery.on('missing', () => void this.check(delivery))
    delivery.on('unreachable', () => void this.#goOnLater(delivery))
    delivery.on('failed', (error) => void this.#fail(delivery, error))
  }

  /** The line may be back long before the user looks at it again, and what is said meanwhile is to be read. */
  async #goOnLater(delivery: RecordingDelivery): Promise<void> {
    while (delivery.unreachable) {
      await wait(this.#askAgainMs, undefined, { ref: false })
      if (await this.check(delivery)) delivery.retry()
    }
  }

  /**
   * Lets go of a recording that the service has no more: nobody could ever end its capture. Says whether the service has
   * it.
   */
  async check(delivery: RecordingDelivery): Promise<boolean> {
    if (this.#missing.has(delivery)) return false
    this.#missing.add(delivery)
    const { recording, userId } = delivery
    try {
      if (!(await isGone(this.#client, recording, userId))) return true
      await this.#endCapture('server_completed', recording.id)
      // Who did it himself needs no word about it, and keeps nothing.
      await wait(DELETION_MS)
      if (this.#byId.get(recording.id) !== delivery) return false
      await this.#setAside(delivery, t`The recording was deleted, or you no longer have access to it.`)
      this.emit('gone', recording)
    } catch (error) {
      if (!isUnanswered(error)) {
        log.info('Recording could not be looked for', { recording_id: recording.id, error: String(error) })
      }
    } finally {
      this.#missing.delete(delivery)
    }
    return false
  }

  /** For a folder that nobody records into any more. */
  async deliver(delivery: RecordingDelivery): Promise<void> {
    this.add(delivery)
    await (delivery.endReason ? delivery.finish(delivery.endReason) : delivery.checkpoint())
    delivery.start()
  }

  /** A new delivery for a recording that goes on or is ended, with all that its folder holds. */
  async reopen(recording: Recording, userId?: Id): Promise<RecordingDelivery> {
    await this.letGo(recording.id)
    try {
      const delivery = await this.#spool.open(recording, userId)
      this.add(delivery)
      return delivery
    } catch (error) {
      await this.#deliverRest(recording)
      throw error
    }
  }

  /** Leaves the recording's folder to whoever comes next. */
  async letGo(recordingId: Id): Promise<void> {
    const delivery = this.#byId.get(recordingId)
    if (!delivery) return
    await delivery.makeWay()
    this.#forget(delivery)
  }

  /** Takes the delivery out with its folder, which a next capture of the recording may want to open at once. */
  async remove(delivery: RecordingDelivery): Promise<void> {
    try {
      await delivery.remove()
    } finally {
      this.#forget(delivery)
    }
  }

  /** Their folders stay. */
  async closeAll(): Promise<void> {
    const deliveries = [...this.#byId.values()]
    this.#byId.clear()
    await Promise.all(
      deliveries.map((delivery) =>
        delivery.close().catch((error) => log.error(error, 'Recording storage could not be closed')),
      ),
    )
  }

  async #release(delivery: RecordingDelivery, failure: string): Promise<void> {
    await this.remove(delivery).catch((error) => log.error(error, failure))
  }

  async #setAside(delivery: RecordingDelivery, reason: string): Promise<void> {
    try {
      this.tellKept(delivery.recording, reason, await delivery.setAside())
    } catch (error) {
      this.tellUnsaved(delivery.recording, error)
    }
    this.#forget(delivery)
  }

  tellKept(recording: Recording, reason: string, folder: string): void {
    const place = t`The audio is kept as a sound file in ${folder}`
    this.tellUnsaved(recording, new Error(`${reason} ${place}`))
  }

  tellUnsaved({ id, title }: Recording, error: unknown): void {
    log.error(error, 'Recording could not be saved', { recording_id: id })
    this.emit('notice', {
      type: 'failed',
      operation: 'save',
      title,
      error: { type: 'failed', error: serializeError(error) },
    })
  }

  async #fail(delivery: RecordingDelivery, error: unknown): Promise<void> {
    this.tellUnsaved(delivery.recording, error)
    await this.#endCapture('save_failed', delivery.recording.id)
    await delivery.close().catch((closing) => log.error(closing, 'Failed recording storage could not be closed'))
    if (this.#byId.get(delivery.recording.id) !== delivery) return
    await this.#deliverRest(delivery.recording)
    this.#forget(delivery)
  }

  /** What is stored needs no room on the full disk that has stopped its capture, and makes some once it is sent. */
  async #deliverRest(recording: Recording): Promise<void> {
    const rest = await this.#spool.restoreRecording(recording)
    if (rest) await this.deliver(rest)
  }

  #forget(delivery: RecordingDelivery): void {
    const { id } = delivery.recording
    if (this.#byId.get(id) !== delivery) return
    this.#byId.delete(id)
    this.emit('change')
  }
}
