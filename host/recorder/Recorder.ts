/*
 * Runs audio recording as a small state machine, from idle through starting to recording and back,
 * and publishes a fresh snapshot to listeners as it moves. A start request waits its turn on the
 * queue, becomes a capture with a delivery, and from then on a timer keeps a stored record of it
 * up to date. That record is deleted once the end is stored, but rewritten on a quit, so that the
 * recording can be picked up later. Ending takes two steps: the controller is aborted first, so
 * that waiting work gives up, and then the capture is stopped.
 */
import { EventEmitter } from 'node:events'
import { t } from '@lingui/core/macro'
import type { ApiClient } from '~/api/client.ts'
import type { Id, Recording } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type {
  AudioApp,
  CaptureInterruption,
  CaptureSource,
  EndInterruptedResult,
  ExistingRecordingTarget,
  MeetingRef,
  RecorderNotice,
  RecorderStartResult,
  RecorderState,
  SetSourceResult,
} from '~/bridge/recorder.ts'
import type { MeetingRecord } from '~/packages/meeting-record/types.ts'
import { SerialQueue } from '../SerialQueue.ts'
import { serializeError } from '../serializeError.ts'
import type { ActiveCapture } from './ActiveCapture.ts'
import type { CaptureInterruptionStore } from './CaptureInterruptionStore.ts'
import { sourceFields } from './captureSession.ts'
import { Deliveries } from './delivery/Deliveries.ts'
import { EarlierRecordings } from './EarlierRecordings.ts'
import type { DeliveryService } from './delivery/RecordingDelivery.ts'
import { RecordingSpool } from './delivery/RecordingSpool.ts'
import type { EndReason } from './delivery/SpoolSession.ts'
import { startRecording, type RecorderParts, type RecorderStartRequest } from './startRecording.ts'

/**
 * The stored record of a running capture gets a new time and its delivery is checked at this
 * interval, so after a crash the record's time is normally about a minute old at most.
 */
const HEARTBEAT_MS = 60_000

const log = new Logger('recorder')

interface Options extends DeliveryService {
  meetingRecord: MeetingRecord
  client: ApiClient
  spoolDir: string
  interruptions: CaptureInterruptionStore
}

interface Events {
  change: [state: RecorderState]
  completed: [recording: Recording]
  notice: [notice: RecorderNotice]
  level: [level: number]
}

/**
 * The controller made for a start is carried over into the recording, so one abort reaches both
 * phases. Steps that had to wait compare these objects by identity to learn whether their
 * recording is still the current one.
 */
type State =
  | { status: 'idle' }
  | { status: 'starting'; controller: AbortController }
  | { status: 'recording'; controller: AbortController; capture: ActiveCapture; heartbeat: NodeJS.Timeout }
type Recorded = State & { status: 'recording' }

/**
 * Owns the capture, of which there is one at most, and the recordings whose audio is on its way. What asks the service
 * runs one after the other on a queue, which the running capture never waits for; its controller cuts short what stands
 * before its end.
 */
export class Recorder extends EventEmitter<Events> {
  readonly #parts: RecorderParts
  readonly #deliveries: Deliveries
  readonly #earlier: EarlierRecordings
  readonly #queue = new SerialQueue()
  #state: State = { status: 'idle' }
  /**
   * Set once by shutdown() and not reset, so every later start() is answered with canceled.
   */
  #shutDown = false

  constructor({ meetingRecord, client, spoolDir, interruptions, ...service }: Options) {
    super()
    const spool = new RecordingSpool(spoolDir, service)
    // The id goes along so that a delivery can end its own capture only; for a recording that is
    // no longer active, end() does nothing.
    const endCapture = (reason: EndReason, recordingId: Id) => this.end(reason, recordingId)
    this.#deliveries = new Deliveries(client, spool, endCapture, service.timing)
    this.#parts = { meetingRecord, client, spool, interruptions, deliveries: this.#deliveries }
    this.#earlier = new EarlierRecordings(this.#parts, this.#queue, {
      dropUser: () => this.#signOut(),
      publish: () => this.#publish(),
    })
    spool.on('setAside', (recording, folder) =>
      this.#deliveries.tellKept(recording, t`Audio from before the interruption may be missing.`, folder),
    )
    this.#deliveries.on('change', () => this.#publish())
    this.#deliveries.on('notice', (notice) => this.emit('notice', notice))
    this.#deliveries.on('completed', (recording) => {
      // An interrupted recording can also be ended elsewhere.
      void this.dismissInterrupted(recording.id)
      this.emit('completed', recording)
    })
    this.#deliveries.on('gone', ({ id }) => void this.dismissInterrupted(id))
    this.#deliveries.on('limitReached', ({ recording: { id, title } }) => {
      // Audio of a finished capture may still be uploading when the limit is reported. There is
      // nothing left to stop then, so neither a notice nor an end follows.
      if (this.activeRecording?.recording.id !== id) return
      this.emit('notice', { type: 'limitReached', title })
      void this.end('limit_reached', id)
    })
  }

  getState(): RecorderState {
    const state = this.#state
    // A recording that is being saved again is left out of the interrupted ones, so it doesn't
    // show up in both lists.
    return {
      capture: state.status === 'recording' ? state.capture.getState() : { status: state.status },
      saving: this.#deliveries.getSaving(),
      interrupted: this.#parts.interruptions.list().filter(({ recordingId }) => !this.isSaving(recordingId)),
    }
  }

  /**
   * True from the moment a start is accepted, before there is any audio.
   */
  get capturing(): boolean {
    return this.#state.status !== 'idle'
  }

  get busy(): boolean {
    return this.capturing || this.#deliveries.underWay
  }

  get activeRecording(): { recording: Recording; meetingKey: string | null } | null {
    if (this.#state.status !== 'recording') return null
    const { delivery, meeting } = this.#state.capture
    return { recording: delivery.recording, meetingKey: meeting?.key ?? null }
  }

  listApps(): Promise<AudioApp[]> {
    return this.#parts.meetingRecord.meetings.audioApps()
  }

  async start(request: RecorderStartRequest): Promise<RecorderStartResult> {
    // The state changes before the first await. A second call that comes while the first still
    // waits on the queue therefore finds capturing true and is canceled instead of queued.
    if (this.capturing || this.#shutDown) return { type: 'canceled' }
    const controller = new AbortController()
    this.#state = { status: 'starting', controller }
    this.#publish()
    return this.#queue.run(() => this.#start(request, controller))
  }

  /** With a recording's id it ends that recording's capture alone. Without one it also cancels a start. */
  async end(reason: EndReason = 'user_stopped', recordingId?: Id): Promise<void> {
    // While a start is under way there is no active recording, so a call with an id returns here
    // and leaves the start alone.
    if (recordingId !== undefined && recordingId !== this.activeRecording?.recording.id) return
    this.#abortCapture()
    // A start may still come through.
    if (this.#state.status === 'starting') return this.#queue.run(() => this.#finishCapture(reason))
    // Begun at once instead of queued, so that long work already on the queue can't keep the
    // capture running.
    const ending = this.#finishCapture(reason)
    // A quit waits for it.
    void this.#queue.run(() => ending)
    return ending
  }

  async setSource(source: CaptureSource): Promise<SetSourceResult> {
    const state = this.#controllable
    // Source changes go through the capture's own queue, one at a time and apart from the
    // service's queue. The state found here may be out of date when its turn comes, so
    // #switchSource checks it again.
    return state ? state.capture.queue.run(() => this.#switchSource(state, source)) : { type: 'failed' }
  }

  setMicrophoneMuted(muted: boolean): void {
    this.#controllable?.capture.setMicrophoneMuted(muted)
  }

  pause(): void {
    this.#controllable?.capture.pause()
  }

  resume(): void {
    this.#controllable?.capture.resume()
  }

  isSaving(recordingId: Id): boolean {
    return this.#deliveries.isSaving(recordingId)
  }

  retryDelivery(recordingId: Id): void {
    this.#deliveries.get(recordingId)?.retry()
  }

  /** False after a start for which the service couldn't be asked: nothing can be recorded on before. */
  get knowsUser(): boolean {
    return this.#parts.interruptions.userId !== undefined
  }

  /**
   * Nothing is offered for resuming while a capture starts or runs, since a second one couldn't
   * begin anyway.
   */
  matchInterruption(meeting: MeetingRef): CaptureInterruption | null {
    return this.capturing ? null : this.#parts.interruptions.match(meeting)
  }

  forgetMeeting(key: string): void {
    this.#parts.interruptions.forgetMeeting(key)
  }

  async dismissInterrupted(recordingId: Id): Promise<void> {
    await this.#parts.interruptions.delete(recordingId)
    this.#publish()
  }

  async endInterrupted(target: ExistingRecordingTarget): Promise<EndInterruptedResult> {
    // The recording may be the running one by now. It then has to be ended through its capture,
    // not as an earlier recording.
    if (this.activeRecording?.recording.id === target.recordingId) {
      await this.end('user_stopped', target.recordingId)
      return { type: 'ended' }
    }
    return this.#earlier.end(target)
  }

  resumeUploads(): Promise<void> {
    return this.#earlier.resume()
  }

  /** For a sign-out: the capture is over, and its audio waits for the next sign-in. */
  suspendUploads(): Promise<void> {
    return this.#tearDown(() => this.#signOut())
  }

  /** For a quit: the capture can be resumed after the next start. */
  async shutdown(): Promise<void> {
    // Set before the teardown waits for anything, so that no new start slips in behind it.
    this.#shutDown = true
    await this.#tearDown(async () => {
      await this.#interruptCapture()
      await this.#deliveries.closeAll()
    })
  }

  /** For a recording that the user has deleted: nothing of it stays here either. */
  async discardRecording(recordingId: Id): Promise<void> {
    // The order goes from source to traces: the capture stops producing audio, the delivery lets
    // go, the spooled audio is removed, and the record goes last. For a recording that isn't
    // active the first step does nothing.
    await this.end('user_stopped', recordingId)
    await this.#deliveries.letGo(recordingId)
    await this.#parts.spool.discardRecording(recordingId)
    await this.dismissInterrupted(recordingId)
  }

  async discardAccountRecordings(userId: Id): Promise<void> {
    // A failed stop is logged and not passed on, so the account's recordings are still discarded.
    await this.suspendUploads().catch((error) =>
      log.error(error, 'stopping deleted account recording capture failed', { user_id: userId }),
    )
    await this.#earlier.discardAccount(userId)
  }

  /** The running capture, unless it is about to end. */
  get #controllable(): Recorded | null {
    // Between the abort and the end of #stopCapture the status is still recording. The signal
    // tells these apart, so pause, mute and source changes are refused during that time.
    const state = this.#state
    return state.status === 'recording' && !state.controller.signal.aborted ? state : null
  }

  #publish(): void {
    try {
      this.emit('change', this.getState())
    } catch (error) {
      // Whoever fails to show it must not stop a recording.
      log.error(error, 'Recorder state could not be shown')
    }
  }

  #abortCapture(): void {
    if (this.#state.status !== 'idle') this.#state.controller.abort()
  }

  async #start(request: RecorderStartRequest, controller: AbortController): Promise<RecorderStartResult> {
    const outcome = await startRecording(this.#parts, request, controller.signal)
    if (outcome.type !== 'started') {
      this.#state = { status: 'idle' }
      this.#publish()
      return outcome
    }
    const { capture } = outcome
    const { recording } = capture.delivery
    const heartbeat = setInterval(() => {
      void this.#rememberCapture(capture)
      void this.#deliveries.check(capture.delivery)
    }, HEARTBEAT_MS)
    const state: Recorded = { status: 'recording', controller, capture, heartbeat }
    // The state is in place before the listeners are attached, because the handler for ended
    // compares it with the current one.
    this.#state = state
    this.#followCapture(state)
    // The record is written before the delivery starts, so that a crash right afterwards still
    // leaves a trace of the recording.
    await this.#rememberCapture(capture)
    capture.delivery.start()
    this.#publish()
    log.info('Recording started', { recording_id: recording.id, target: request.target.type })
    return { type: 'started', recording }
  }

  #followCapture(state: Recorded): void {
    const { capture } = state
    capture.on('change', () => this.#publish())
    capture.on('level', (level) => this.emit('level', level))
    capture.on('ended', () => {
      // The session is noted when the event fires. If a source change that was ahead on the queue
      // has replaced it by the time the handler runs, the ending concerns an old session and is
      // ignored. Otherwise an app that quits leads to system audio, and system audio that ends
      // with nothing heard fails the capture.
      const { session } = capture
      void capture.queue.run(async () => {
        if (state !== this.#controllable || session !== capture.session) return
        // System audio that ends at once each time would be started for ever.
        if (capture.source.type === 'app' || capture.heard) await this.#switchSource(state, { type: 'system' })
        else this.#failCapture(state, new Error('The capture ended by itself'))
      })
    })
  }

  async #switchSource(state: Recorded, source: CaptureSource): Promise<SetSourceResult> {
    if (state !== this.#controllable) return { type: 'failed' }
    try {
      const result = await state.capture.switchSource(source)
      // Only a lost capture ends the recording. Any other result besides switched is reported as
      // failed too, but the recording goes on.
      if (result.type === 'lost') this.#failCapture(state, result.error)
      return { type: result.type === 'switched' ? 'switched' : 'failed' }
    } catch (error) {
      // An abort during the change means that the capture is being ended already, so an error then
      // is no failure to show.
      if (!state.controller.signal.aborted) {
        log.error(error, 'Capture source could not be changed', sourceFields(source))
        this.#failCapture(state, error)
      }
      return { type: 'failed' }
    }
  }

  #failCapture({ capture }: Recorded, error: unknown): void {
    const { id, title } = capture.delivery.recording
    this.emit('notice', {
      type: 'failed',
      operation: 'capture',
      title,
      error: { type: 'failed', error: serializeError(error) },
    })
    // Must not be awaited by the caller: this runs inside a task on the capture's queue, and the
    // stop that end() leads to waits on that same queue. Awaiting it would block both for good.
    void this.end('capture_failed', id)
  }

  #rememberCapture({ delivery: { recording }, meeting }: ActiveCapture): Promise<void> {
    const { interruptions } = this.#parts
    return interruptions.set({
      recordingId: recording.id,
      workspaceId: recording.workspace_id,
      title: recording.title,
      meeting,
      updatedAt: Date.now(),
      userId: interruptions.userId,
    })
  }

  async #stopCapture(): Promise<ActiveCapture | null> {
    const state = this.#state
    if (state.status !== 'recording') return null
    const { capture, heartbeat } = state
    // Cleared before the stop is awaited, so that no further tick writes the record again after
    // #finishCapture has deleted it.
    clearInterval(heartbeat)
    // On the capture's queue the stop comes after a source change in progress. Changes that still
    // wait ahead of it find the signal aborted and return at once, provided the caller aborted
    // first.
    await capture.queue.run(() => capture.stop())
    // Something else may have replaced the state during the wait, for example a new start after
    // another caller had reached idle. Only the state this call began with is reset.
    if (state === this.#state) this.#state = { status: 'idle' }
    return capture
  }

  /**
   * Does nothing when no capture is running, so it can follow a canceled start or a second end. If
   * the delivery has no end reason after finishing, the record stays and the recording can be
   * listed as interrupted.
   */
  async #finishCapture(reason: EndReason): Promise<void> {
    const capture = await this.#stopCapture()
    if (!capture) return
    const { delivery } = capture
    await delivery.finish(reason)
    // Until the end is on disk, the record is all that says that this recording is still open.
    if (delivery.endReason) await this.#parts.interruptions.delete(delivery.recording.id)
    this.#publish()
  }

  /**
   * Unlike #finishCapture, this neither finishes the delivery nor deletes the record. The record
   * gets a last update instead, and the recording stays open.
   */
  async #interruptCapture(): Promise<void> {
    const capture = await this.#stopCapture()
    if (!capture) return
    await this.#rememberCapture(capture)
    log.info('Recording interrupted', { recording_id: capture.delivery.recording.id })
  }

  async #signOut(): Promise<void> {
    await this.#finishCapture('signed_out')
    await this.#deliveries.closeAll()
    // Cleared last, after the capture and the deliveries are closed; from here on knowsUser is
    // false.
    this.#parts.interruptions.userId = undefined
  }

  async #tearDown(step: () => Promise<void>): Promise<void> {
    // Both cancellations come before the step is queued, so that work ahead of it is cut short
    // instead of being waited out in full.
    this.#abortCapture()
    this.#earlier.cancel()
    await this.#queue.run(step)
    this.#publish()
  }
}
