import { api } from '~/api/endpoints.ts'
import { isApiError } from '~/api/errors.ts'
import type { Id } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { CaptureInterruption, EndInterruptedResult, ExistingRecordingTarget } from '~/bridge/recorder.ts'
import { serializeError } from '../serializeError.ts'
import type { RecorderParts } from './startRecording.ts'

const log = new Logger('recorder')

/** What earlier runs and sign-ins left behind: audio that isn't delivered, and captures that nobody ended. */
export class EarlierRecordings {
  readonly #parts: RecorderParts

  constructor(parts: RecorderParts) {
    this.#parts = parts
  }

  /** Throws when the service doesn't say who is signed in. */
  async fetchUserId(signal: AbortSignal): Promise<Id> {
    const { data } = await api.getCurrentSession({ client: this.#parts.client, signal, throwOnError: true })
    return data.user.id
  }

  async restore(signal: AbortSignal): Promise<void> {
    const { spool, interruptions, deliveries } = this.#parts
    await interruptions.load()
    await Promise.all(interruptions.list().map((interruption) => this.#check(interruption, signal)))
    signal.throwIfAborted()
    const restored = await spool.restore(interruptions.userId, (recordingId) => deliveries.has(recordingId))
    await Promise.all(
      restored.map(async (delivery) => {
        deliveries.add(delivery)
        await (delivery.endReason ? delivery.finish(delivery.endReason) : delivery.checkpoint())
        delivery.start()
      }),
    )
  }

  async end({ workspaceId, recordingId }: ExistingRecordingTarget, signal: AbortSignal): Promise<EndInterruptedResult> {
    const { client, spool, interruptions, deliveries } = this.#parts
    if (deliveries.has(recordingId)) return { type: 'error', error: { type: 'saving' } }
    let operation = 'api'
    try {
      const path = { workspace_id: workspaceId, recording_id: recordingId }
      const { data: recording } = await api.fetchRecording({ client, path, signal, throwOnError: true })
      if (recording.is_live) {
        operation = 'storage'
        const delivery = await spool.open(recording, interruptions.userId)
        deliveries.add(delivery)
        await delivery.finish('user_stopped')
        delivery.start()
      }
      await interruptions.delete(recordingId)
      return { type: 'ended' }
    } catch (error) {
      log.error(error, 'Interrupted recording could not be ended', { operation, recording_id: recordingId })
      return { type: 'error', error: { type: 'failed', error: serializeError(error) } }
    }
  }

  async discardAccount(userId: Id): Promise<void> {
    await this.#parts.interruptions.clear(userId)
    await this.#parts.spool.discardAccountRecordings(userId)
  }

  /** Forgets a capture that can't be resumed any more. Where the service doesn't say, it stays. */
  async #check({ workspaceId, recordingId }: CaptureInterruption, signal: AbortSignal): Promise<void> {
    const { client, interruptions } = this.#parts
    const path = { workspace_id: workspaceId, recording_id: recordingId }
    const { data, error } = await api.fetchRecording({ client, path, signal })
    const gone = isApiError(error) && error.code === 'not_found'
    if (gone || data?.is_live === false) await interruptions.delete(recordingId)
  }
}
