/*
 * Declares the recorder's state and the channels by which pages follow and steer it. The state
 * holds the present capture, the recordings still being saved and the captures that were
 * interrupted; getState and onChange both carry it whole. Finished recordings and sound levels
 * come through listeners of their own. Starting, switching the source and ending an interrupted
 * capture answer with tagged results, so a caller has to look at `type` even when the request
 * itself succeeds.
 */
import type { CalendarEventReference, Id, Recording } from '~/api/records.ts'
import type { AudioApp, CaptureInfo, PermissionKind } from '~/packages/meeting-record/types.ts'
import { listener, message, request, value } from './channel.ts'
import type { SerializedError } from './errors.ts'

/**
 * Passed on so that other bridge files, such as meetingPrompts.ts, can take them from here.
 */
export type { AudioApp, CaptureInfo, PermissionKind }

/**
 * A process id names an app only while it runs; kept for later, it may point at nothing or at
 * another process.
 */
export type CaptureSource = { type: 'system' } | { type: 'app'; pid: number; name: string }

/**
 * The running form has no total of pauses, so the elapsed time can come only from `startedAt`. A
 * paused clock stands still and holds the elapsed time itself.
 */
export type CaptureClock = { type: 'running'; startedAt: number } | { type: 'paused'; elapsedMs: number }

export type DeliveryConnection = 'connecting' | 'reconnecting' | 'connected' | 'failed'

export interface MeetingRef {
  /** The platform, a colon and the process id of the meeting's application. */
  key: string
  platform: string
  title: string
  url: string
}

/**
 * Files hold this too, so a new field has to be optional, as `userId` is, for older files to fit.
 */
export interface CaptureInterruption {
  recordingId: Id
  workspaceId: Id
  title: string
  meeting: MeetingRef | null
  /** Milliseconds since the epoch. */
  updatedAt: number
  /** Who captured it; absent in files of earlier versions. */
  userId?: Id
}

export type RecorderError =
  | { type: 'permission'; permission: PermissionKind }
  | { type: 'saving' }
  | { type: 'ended' }
  | { type: 'failed'; error: SerializedError }

/**
 * Narrowed so that a failed save or an interrupted capture can't claim a missing permission, and
 * its users needn't handle one.
 */
type Failed = Extract<RecorderError, { type: 'failed' }>
type Saving = Extract<RecorderError, { type: 'saving' }>

/**
 * A pause has no status of its own: the capture stays `recording` and its clock is `paused`.
 */
export type CaptureState =
  | { status: 'idle' }
  | { status: 'starting' }
  | {
      status: 'recording'
      recording: Recording
      source: CaptureSource
      captureInfo: CaptureInfo
      microphoneMuted: boolean
      clock: CaptureClock
      connection: DeliveryConnection
    }

export type SavingRecording =
  | { recording: Recording; status: 'saving'; /** 0 to 1. */ progress: number }
  | { recording: Recording; status: 'failed'; error: Failed }

export interface RecorderState {
  capture: CaptureState
  saving: SavingRecording[]
  interrupted: CaptureInterruption[]
}

/**
 * Has its own name because endInterrupted takes only this form: its recording exists already.
 */
export type ExistingRecordingTarget = { type: 'existing'; workspaceId: Id; recordingId: Id }
export type RecordingTarget =
  | { type: 'new'; workspaceId: Id; title: string; calendarEvent: CalendarEventReference | null }
  | ExistingRecordingTarget

/**
 * Canceling is kept apart from the errors and carries no reason.
 */
export type RecorderStartResult =
  | { type: 'started'; recording: Recording }
  | { type: 'canceled' }
  | { type: 'error'; error: RecorderError }

export type EndInterruptedResult = { type: 'ended' } | { type: 'error'; error: Saving | Failed }
export type SetSourceResult = { type: 'switched' } | { type: 'failed' }

/**
 * Holds a title but no recording id, so it can be shown without looking anything up.
 */
export type RecorderNotice =
  | { type: 'failed'; operation: 'start' | 'capture' | 'save'; title: string; error: RecorderError }
  | { type: 'limitReached'; title: string }

export const recorder = {
  available: value<boolean>('recorder:get-available'),
  getState: request<[], RecorderState>('recorder:get'),
  onChange: listener<RecorderState>('recorder:changed'),
  listApps: request<[], AudioApp[]>('recorder:list-apps'),
  onCompleted: listener<Recording>('recorder:completed'),
  start: request<[RecordingTarget], RecorderStartResult>('recorder:start'),
  end: request('recorder:end'),
  endInterrupted: request<[ExistingRecordingTarget], EndInterruptedResult>('recorder:end-interrupted'),
  dismissInterrupted: request<[recordingId: Id]>('recorder:dismiss-interrupted'),
  retryDelivery: request<[recordingId: Id]>('recorder:retry-delivery'),
  discardRecording: request<[recordingId: Id]>('recorder:discard-recording'),
  /** Called before the request, and with null after its refusal. */
  expectAccountDeletion: request<[userId: Id | null]>('recorder:expect-account-deletion'),
  discardAccountRecordings: request<[userId: Id]>('recorder:discard-account-recordings'),
  pause: request('recorder:pause'),
  resume: request('recorder:resume'),
  setSource: request<[CaptureSource], SetSourceResult>('recorder:set-source'),
  setMicrophoneMuted: request<[boolean]>('recorder:set-microphone-muted'),
  onLiveViewFocusChange: listener<boolean>('recorder:live-view-focus-changed'),
  onLevel: listener<number>('recorder:level'),
  setBarSize: message<[{ width: number; height: number }]>('recorder:set-bar-size'),
}
