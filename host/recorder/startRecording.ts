import { api } from '~/api/endpoints.ts'
import type { ApiClient } from '~/api/client.ts'
import type { Recording } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type {
  CaptureSource,
  ExistingRecordingTarget,
  MeetingRef,
  PermissionKind,
  RecorderError,
  RecorderStartResult,
  RecordingTarget,
} from '~/bridge/recorder.ts'
import type { CaptureSession, MeetingRecord } from '~/packages/meeting-record/types.ts'
import { limitRequest } from '../limitRequest.ts'
import { serializeError } from '../serializeError.ts'
import { ActiveCapture } from './ActiveCapture.ts'
import type { CaptureInterruptionStore } from './CaptureInterruptionStore.ts'
import { sourceFields, startSession, stopSession } from './captureSession.ts'
import { createRecording } from './createRecording.ts'
import type { Deliveries } from './delivery/Deliveries.ts'
import { findRecording } from './findRecording.ts'
import type { RecordingDelivery } from './delivery/RecordingDelivery.ts'
import type { RecordingSpool } from './delivery/RecordingSpool.ts'
import { Stopwatch } from './Stopwatch.ts'

const PERMISSIONS: PermissionKind[] = ['system-audio', 'microphone']
const SYSTEM: CaptureSource = { type: 'system' }

const log = new Logger('recorder')

export interface RecorderStartRequest {
  target: RecordingTarget
  source: CaptureSource
  meeting: MeetingRef | null
}

export interface RecorderParts {
  meetingRecord: MeetingRecord
  client: ApiClient
  spool: RecordingSpool
  interruptions: CaptureInterruptionStore
  deliveries: Deliveries
}

type StartOutcome = { type: 'started'; capture: ActiveCapture } | Exclude<RecorderStartResult, { type: 'started' }>

interface Captured {
  source: CaptureSource
  session: CaptureSession
  /** Runs since its first sound. */
  watch: Stopwatch
}

/** What a start has made so far, to be taken back when it goes no further. */
interface Made {
  recording?: Recording
  delivery?: RecordingDelivery
  captured?: Promise<Captured>
}

/** From the permissions to a running capture. Whatever stops it on the way leaves nothing behind. */
export async function startRecording(
  parts: RecorderParts,
  request: RecorderStartRequest,
  signal: AbortSignal,
): Promise<StartOutcome> {
  const { meetingRecord, spool, deliveries, interruptions } = parts
  const { target, meeting } = request
  const made: Made = {}
  const failure = new AbortController()
  const giveUp = () => {
    failure.abort()
    return takeBack(parts, made)
  }
  let operation = 'capture'
  try {
    const denied = await findDenied(meetingRecord, signal)
    if (denied) return refused({ type: 'permission', permission: denied })
    // What is said while the service answers belongs to the recording.
    made.captured = startSource(meetingRecord, request.source, AbortSignal.any([signal, failure.signal]))
    // A failure is met below, once there is something to record into.
    made.captured.catch(() => {})

    operation = 'api'
    let recording: Recording
    if (target.type === 'new') {
      recording = made.recording = await createRecording(parts.client, target, meeting, signal)
      // Not known yet when the service couldn't be asked after the sign-in.
      interruptions.userId ??= recording.created_by?.id
    } else {
      const found = await findOpenRecording(parts, target, signal)
      if (found.type !== 'found') {
        await giveUp()
        return refused(found)
      }
      recording = found.recording
    }
    signal.throwIfAborted()

    operation = 'storage'
    if (target.type === 'new') {
      made.delivery = await spool.create(recording, interruptions.userId)
      deliveries.add(made.delivery)
    } else {
      made.delivery = await deliveries.reopen(recording, interruptions.userId)
    }
    signal.throwIfAborted()

    operation = 'capture'
    const captured = await made.captured
    signal.throwIfAborted()
    return {
      type: 'started',
      capture: new ActiveCapture({ module: meetingRecord, delivery: made.delivery, meeting, signal, ...captured }),
    }
  } catch (error) {
    await giveUp()
    if (signal.aborted) return { type: 'canceled' }
    log.error(error, 'Recording could not be started', {
      operation,
      target: target.type,
      ...sourceFields(request.source),
    })
    return refused({ type: 'failed', error: serializeError(error) })
  }
}

const refused = (error: RecorderError): StartOutcome => ({ type: 'error', error })

async function findDenied({ permissions }: MeetingRecord, signal: AbortSignal): Promise<PermissionKind | null> {
  for (const permission of PERMISSIONS) {
    signal.throwIfAborted()
    if ((await permissions.request(permission, { signal })) === 'denied') return permission
  }
  return null
}

type Found = { type: 'found'; recording: Recording } | Extract<RecorderError, { type: 'saving' | 'ended' }>

async function findOpenRecording(
  { client, deliveries, interruptions }: RecorderParts,
  target: ExistingRecordingTarget,
  signal: AbortSignal,
): Promise<Found> {
  if (deliveries.isSaving(target.recordingId)) return { type: 'saving' }
  const recording = await findRecording(client, target, signal)
  signal.throwIfAborted()
  if (recording?.is_live && recording.capabilities.can_record) return { type: 'found', recording }
  await interruptions.delete(target.recordingId)
  return { type: 'ended' }
}

/** Captures all system audio when the application can't be captured alone. */
async function startSource(module: MeetingRecord, source: CaptureSource, signal: AbortSignal): Promise<Captured> {
  try {
    const session = await startSession(module, source, signal)
    // It begins with the first look for its audio, which then waits for its file.
    session.mixedAudio.read(0)
    return { source, session, watch: new Stopwatch() }
  } catch (error) {
    if (source.type === 'system' || signal.aborted) throw error
    const detail = error instanceof Error ? error.message : String(error)
    log.info('App capture unavailable; using system audio', { ...sourceFields(source), detail })
    return startSource(module, SYSTEM, signal)
  }
}

async function takeBack({ client, deliveries }: RecorderParts, { recording, delivery, captured }: Made): Promise<void> {
  const session = await captured?.then(
    (capture) => capture.session,
    () => undefined,
  )
  if (session) {
    // Nobody has taken its audio yet, and it must flow to come to its end.
    session.mixedAudio.resume()
    await stopSession(session)
  }
  if (recording) {
    const path = { workspace_id: recording.workspace_id, recording_id: recording.id }
    const { error } = await api.deleteRecording({ client, path, signal: limitRequest() })
    if (error) log.error(error, 'Empty recording could not be removed', { recording_id: recording.id })
  }
  if (delivery?.empty) {
    await deliveries.remove(delivery).catch((error) => log.error(error, 'Empty recording storage could not be removed'))
  } else if (delivery) {
    // A recording that was to go on: what it had before still has to reach the service.
    await delivery.checkpoint()
    delivery.start()
  }
}
