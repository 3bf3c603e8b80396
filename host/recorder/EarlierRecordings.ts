import { api } from '~/api/endpoints.ts'
import { isApiError } from '~/api/errors.ts'
import type { Id, Recording } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { CaptureInterruption, EndInterruptedResult, ExistingRecordingTarget } from '~/bridge/recorder.ts'
import { limitRequest } from '../limitRequest.ts'
import type { SerialQueue } from '../SerialQueue.ts'
import { serializeError } from '../serializeError.ts'
import { findRecording } from './findRecording.ts'
import type { RecorderParts } from './startRecording.ts'

const log = new Logger('recorder')

/** A meeting may be waiting to be recorded on. */
const RETRY_MS = 10_000
/** The next capture waits for it, and the offer to record. */
const CHECK_LIMIT_MS = 3000

interface Actions {
  /** Ends what another user is still doing. */
  dropUser(): Promise<void>
  publish(): void
}

/** What earlier runs and sign-ins left behind: audio that isn't delivered, and captures that nobody ended. */
export class EarlierRecordings {
  readonly #parts: RecorderParts
  readonly #queue: SerialQueue
  readonly #actions: Actions
  #requests = new AbortController()
  #retryTimer: NodeJS.Timeout | undefined

  constructor(parts: RecorderParts, queue: SerialQueue, actions: Actions) {
    this.#parts = parts
    this.#queue = queue
    this.#actions = actions
  }

  /** Delivers it, for the user who is signed in now. Tries again until the service answers. */
  async resume(): Promise<void> {
    clearTimeout(this.#retryTimer)
    const { signal } = this.#requests
    try {
      await this.#queue.run(() => this.#restore(signal))
    } catch (error) {
      if (signal.aborted) return
      log.error(error, 'Recording uploads could not be restored')
      this.#retryTimer = setTimeout(() => void this.resume(), RETRY_MS)
    }
    this.#actions.publish()
  }

  /** Lets go of every request, so that nobody has to wait for a service that says nothing. */
  cancel(): void {
    clearTimeout(this.#retryTimer)
    this.#requests.abort()
    this.#requests = new AbortController()
  }

  async end(target: ExistingRecordingTarget): Promise<EndInterruptedResult> {
    const { signal } = this.#requests
    const result = await this.#queue.run(() => this.#end(target, signal))
    this.#actions.publish()
    return result
  }

  async discardAccount(userId: Id): Promise<void> {
    const { interruptions, spool } = this.#parts
    try {
      await this.#queue.run(async () => {
        await interruptions.clear(userId)
        await spool.discardAccountRecordings(userId)
      })
    } catch (error) {
      log.error(error, 'removing deleted account recordings failed', { user_id: userId })
    }
    this.#actions.publish()
  }

  async #restore(signal: AbortSignal): Promise<void> {
    const { client, spool, interruptions, deliveries } = this.#parts
    // First of all: the next capture writes the whole list anew.
    await interruptions.load()
    const { data: session } = await api.getCurrentSession({ client, signal: limitRequest(signal), throwOnError: true })
    const userId = session.user.id
    // Another account can take the last one's place without a sign-out.
    if (interruptions.userId && interruptions.userId !== userId) await this.#actions.dropUser()
    interruptions.userId = userId

    await Promise.all(interruptions.list().map((interruption) => this.#check(interruption, signal)))
    signal.throwIfAborted()
    const restored = await spool.restore(userId, (recordingId) => deliveries.has(recordingId))
    await Promise.all(
      restored.map(async (delivery) => {
        if (interruptions.lost && !delivery.endReason) await this.#rememberOpen(delivery.recording)
        await deliveries.deliver(delivery)
      }),
    )
    await this.#findDamaged(userId, signal)
  }

  /** All that a damaged folder tells is its recording's id. One that is still open is the user's to resume or end. */
  async #findDamaged(userId: Id, signal: AbortSignal): Promise<void> {
    const { client, spool, interruptions } = this.#parts
    const lost = [...spool.damaged].filter((recordingId) => !interruptions.has(recordingId))
    if (lost.length === 0) return
    const { data: workspaces } = await api.listWorkspaces({ client, signal: limitRequest(signal), throwOnError: true })
    for (const recordingId of lost) {
      for (const { id: workspaceId } of workspaces) {
        const recording = await findRecording(client, { workspaceId, recordingId }, signal).catch((error) => {
          // Refused where it isn't, or isn't the user's.
          if (!isApiError(error)) throw error
        })
        if (recording?.is_live && recording.created_by?.id === userId) await this.#rememberOpen(recording)
      }
    }
  }

  async #rememberOpen({ id, workspace_id, title }: Recording): Promise<void> {
    const { interruptions } = this.#parts
    if (interruptions.has(id)) return
    await interruptions.set({
      recordingId: id,
      workspaceId: workspace_id,
      title,
      meeting: null,
      updatedAt: Date.now(),
      userId: interruptions.userId,
    })
  }

  async #end(target: ExistingRecordingTarget, signal: AbortSignal): Promise<EndInterruptedResult> {
    const { client, interruptions, deliveries } = this.#parts
    const { recordingId } = target
    if (deliveries.isSaving(recordingId)) return { type: 'error', error: { type: 'saving' } }
    let operation = 'api'
    try {
      const recording = await findRecording(client, target, signal)
      if (recording?.is_live) {
        operation = 'storage'
        const delivery = await deliveries.reopen(recording, interruptions.userId)
        await delivery.finish('user_stopped')
        // Its record is then all that says that the recording is still open.
        if (!delivery.endReason) throw new Error('The end of the recording could not be stored')
        delivery.start()
      }
      await interruptions.delete(recordingId)
      return { type: 'ended' }
    } catch (error) {
      log.error(error, 'Interrupted recording could not be ended', { operation, recording_id: recordingId })
      return { type: 'error', error: { type: 'failed', error: serializeError(error) } }
    }
  }

  /** Forgets a capture that can't be resumed any more. Where the service doesn't say, it stays. */
  async #check(interruption: CaptureInterruption, signal: AbortSignal): Promise<void> {
    const { client, interruptions } = this.#parts
    const over = await findRecording(client, interruption, limitRequest(signal, CHECK_LIMIT_MS)).then(
      (recording) => !recording?.is_live,
      () => false,
    )
    if (over) await interruptions.delete(interruption.recordingId)
  }
}
