/*
 * Keeps the list of upload jobs and takes a job from asking for an upload address, through the
 * transfer, to creating the recording from the stored file. `start` chooses the entry point and
 * skips the transfer when a failed job's file has already arrived. Progress and results go through
 * `#setState`, which ignores a job that has left the list, so removing one silences work still
 * under way. The list is replaced, not altered, and subscribers get the new one each time. A
 * create request that got no answer is remembered, so that a repeat looks for its recording first.
 */
import { randomUUID } from 'node:crypto'
import { EventEmitter } from 'node:events'
import { isDeepStrictEqual } from 'node:util'
import { t } from '@lingui/core/macro'
import { isUnanswered, type ApiClient } from '~/api/client.ts'
import { api, hostApi } from '~/api/endpoints.ts'
import { isApiError } from '~/api/errors.ts'
import type { Id, Recording, RecordingCreateBody } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import { isAuthorizationError } from '~/bridge/signInErrors.ts'
import type {
  CreatedRecording,
  UploadError,
  UploadFailure,
  UploadJob,
  UploadJobState,
  UploadRequest,
  UploadStage,
} from '~/bridge/uploads.ts'
import { limitRequest } from '../limitRequest.ts'
import { serializeError } from '../serializeError.ts'
import { buildRecordingCreateBody } from './buildRecordingCreateBody.ts'
import { findCreatedRecording, type CreateAttempt } from './findCreatedRecording.ts'
import { ConnectionError } from './putFile.ts'
import type { UploadTransport } from './UploadTransport.ts'

const logger = new Logger('upload')

interface Options {
  client: ApiClient
  transport: Pick<UploadTransport, 'transfer'>
  source: RecordingCreateBody['source']
}

interface Events {
  change: [jobs: readonly UploadJob[]]
  created: [created: CreatedRecording]
  failed: [failure: UploadFailure]
}

const fileFields = ({ source }: UploadRequest) => ({ mime_type: source.mimeType, file_bytes: source.size })

/**
 * Errors of the service pass unchanged, because `#fail` reads their code. An authorization error
 * is kept out of the connection message even when it counts as unanswered, and shows its own text.
 */
function uploadError(error: unknown): UploadError {
  if (isApiError(error)) return error
  const message =
    (isUnanswered(error) && !isAuthorizationError(error)) || error instanceof ConnectionError
      ? t`Check your internet connection, then try again.`
      : serializeError(error).message
  return { code: 'upload_failed', message }
}

/**
 * Turns files into recordings, side by side. A file that has arrived stays with its job: when the service refuses the
 * recording, corrected fields are enough to try again.
 */
export class UploadQueue {
  readonly #options: Options
  readonly #events = new EventEmitter<Events>()
  /**
   * By job id, and only while `#upload` runs. Creating a recording has no entry here, so `remove`
   * and `clear` can't abort it.
   */
  readonly #transfers = new Map<string, AbortController>()
  /** By job: what was sent without an answer, and may have become a recording. */
  readonly #unanswered = new Map<string, CreateAttempt>()
  /**
   * Recordings already credited to a job. Two uploads with the same title would otherwise let the
   * search for a lost answer return the first one's recording for the second.
   */
  readonly #created = new Set<Id>()
  #jobs: readonly UploadJob[] = []

  constructor(options: Options) {
    this.#options = options
  }

  getJobs = (): readonly UploadJob[] => this.#jobs

  subscribe = (listener: (jobs: readonly UploadJob[]) => void) => this.#on('change', listener)
  onCreated = (listener: (created: CreatedRecording) => void) => this.#on('created', listener)
  onFailed = (listener: (failure: UploadFailure) => void) => this.#on('failed', listener)

  /** Starts a new job, or the given one once more with the new request. */
  start(request: UploadRequest, jobId?: string): void {
    const earlier = this.#find(jobId)
    if (earlier?.state.status === 'uploading') return
    const { source, workspaceId } = request
    // The stored file is reused only if the job failed after the file had arrived and the request
    // still names the same source. Another file, or a failed transfer, gives null and a full
    // upload.
    const storageObjectId =
      earlier?.state.status === 'failed' && earlier.request.source.id === source.id
        ? earlier.state.storageObjectId
        : null
    const uploadedBytes = storageObjectId ? source.size : 0
    const job: UploadJob = {
      id: earlier?.id ?? randomUUID(),
      request,
      state: { status: 'uploading', uploadedBytes },
    }
    // A restarted job takes the place of the earlier one and keeps its id, so its position in the
    // list doesn't change.
    this.#setJobs(earlier ? this.#jobs.map((other) => (other === earlier ? job : other)) : [...this.#jobs, job])
    logger.info('Recording upload started', {
      job_id: job.id,
      workspace_id: workspaceId,
      ...fileFields(request),
      reuse_uploaded_file: storageObjectId !== null,
    })
    void (storageObjectId ? this.#createRecording(job, storageObjectId) : this.#upload(job))
  }

  /** For a failed transfer, which left nothing behind: the file is sent again from its first byte. */
  retry(jobId: string): void {
    const job = this.#find(jobId)
    if (job?.state.status !== 'failed' || job.state.stage !== 'upload') return
    logger.info('Recording upload retry requested', { job_id: jobId })
    this.start(job.request, jobId)
  }

  remove(jobId: string): void {
    // The abort rejects the transfer later, when the job is already gone from the list, so `#fail`
    // finds nothing and reports no failure.
    this.#transfers.get(jobId)?.abort()
    this.#setJobs(this.#jobs.filter(({ id }) => id !== jobId))
  }

  clear(): void {
    for (const transfer of this.#transfers.values()) transfer.abort()
    this.#setJobs([])
  }

  async #upload(job: UploadJob): Promise<void> {
    const { id, request } = job
    const transfer = new AbortController()
    const { signal } = transfer
    this.#transfers.set(id, transfer)
    // Tells the catch below which step failed: `request` while the address is asked for, `upload`
    // once bytes may move. `retry` accepts only the latter.
    let stage: UploadStage = 'request'
    try {
      const upload = await this.#requestAddress(request, signal)
      stage = 'upload'
      await this.#options.transport.transfer(request.source, upload.upload_url, {
        signal,
        onProgress: (uploadedBytes) => this.#setState(id, { status: 'uploading', uploadedBytes }),
      })
      // A removed job has no recording to make. Nothing stops the making of one that has begun.
      if (!signal.aborted) void this.#createRecording(job, upload.storage_object_id)
    } catch (error) {
      this.#fail(job, stage, error, null)
    } finally {
      // A listener may have started the failed job again.
      if (this.#transfers.get(id) === transfer) this.#transfers.delete(id)
    }
  }

  async #requestAddress({ workspaceId, source }: UploadRequest, signal: AbortSignal) {
    const { data } = await api.createUserUpload({
      client: this.#options.client,
      path: { workspace_id: workspaceId },
      body: { file_name: source.name, file_size: source.size, mime_type: source.mimeType, purpose: 'recording' },
      signal: limitRequest(signal),
      throwOnError: true,
    })
    return data
  }

  async #createRecording(job: UploadJob, storageObjectId: Id): Promise<void> {
    const { workspaceId, recording: fields, location } = job.request
    const input = buildRecordingCreateBody(
      fields,
      { type: 'upload', location, storage_object_id: storageObjectId },
      this.#options.source,
    )
    try {
      const recording = await this.#createOnce(job.id, workspaceId, input)
      // Noted before the event goes out, so that a search started by another job already passes
      // over this recording.
      this.#created.add(recording.id)
      logger.info('Recording upload completed', { job_id: job.id, recording_id: recording.id })
      const created = { recording, input }
      this.#setState(job.id, { status: 'complete', created })
      // Goes out even if the job was removed meanwhile, since the recording exists all the same.
      this.#events.emit('created', created)
    } catch (error) {
      // Passing the stored file's id on lets the next `start` create the recording without sending
      // the file again.
      this.#fail(job, 'request', error, storageObjectId)
    }
  }

  /** What got no answer may be stored all the same: it is looked for before it fails, and before it is sent again. */
  async #createOnce(jobId: string, workspaceId: Id, body: RecordingCreateBody): Promise<Recording> {
    const { client } = this.#options
    const findStored = (attempt: CreateAttempt) => findCreatedRecording(client, attempt, this.#created)
    const earlier = this.#unanswered.get(jobId)
    // Only an identical body can stand for the same recording. If this search fails, it throws
    // before anything is sent and the earlier attempt stays remembered, so the next try searches
    // again.
    const stored = earlier && isDeepStrictEqual(earlier.body, body) && (await findStored(earlier))
    if (stored) return stored
    this.#unanswered.delete(jobId)

    // The time is taken before sending. The search works out from it how long ago the request
    // left, and accepts no recording that started much earlier.
    const attempt = { workspaceId, body, sentAt: performance.now() }
    const path = { workspace_id: workspaceId }
    const { data: recording, error } = await hostApi.createRecording({ client, path, body, signal: limitRequest() })
    if (recording) return recording
    // An error that the service did answer with is final: there is no lost recording to look for.
    if (!isUnanswered(error)) throw error
    this.#unanswered.set(jobId, attempt)
    // A failed search is swallowed here so that the caller gets the error of the request itself.
    // The attempt is still in the map for the next try.
    const found = await findStored(attempt).catch(() => undefined)
    if (found) return found
    throw error
  }

  #fail({ id, request }: UploadJob, stage: UploadStage, error: unknown, storageObjectId: Id | null): void {
    // The user removed it, or has signed out.
    if (!this.#find(id)) return
    logger.error(error, 'Recording upload failed', { job_id: id, stage, ...fileFields(request) })
    const failure = { stage, error: uploadError(error) }
    // The service may not have kept the file for so long.
    if (failure.error.code === 'not_found') storageObjectId = null
    // The state is set before the event, so a listener that calls `start` or `retry` at once finds
    // the job failed; while it was still `uploading`, `start` would return without doing anything.
    this.#setState(id, { status: 'failed', ...failure, storageObjectId })
    this.#events.emit('failed', { request, ...failure })
  }

  #find(jobId: string | undefined): UploadJob | undefined {
    return this.#jobs.find(({ id }) => id === jobId)
  }

  #setState(jobId: string, state: UploadJobState): void {
    if (this.#find(jobId)) this.#setJobs(this.#jobs.map((job) => (job.id === jobId ? { ...job, state } : job)))
  }

  #setJobs(jobs: readonly UploadJob[]): void {
    this.#jobs = jobs
    this.#events.emit('change', jobs)
  }

  /**
   * Returns the function that ends the subscription.
   */
  #on<Name extends keyof Events>(name: Name, listener: (...args: Events[Name]) => void): () => void {
    const events: EventEmitter = this.#events
    events.on(name, listener)
    return () => void events.off(name, listener)
  }
}
