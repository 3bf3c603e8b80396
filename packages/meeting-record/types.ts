import type { EventEmitter } from 'node:events'
import type { Readable } from 'node:stream'

export type PermissionKind = 'system-audio' | 'microphone'
/** `unknown` where the system doesn't say; the capture then shows whether it may. */
export type PermissionStatus = 'granted' | 'denied' | 'unknown'

/** An application whose audio can be captured. */
export interface AudioApp {
  pid: number
  name: string
  isUsingMic: boolean
  isPlayingAudio: boolean
}

/** One meeting keeps its platform and process id. */
export interface DetectedMeeting {
  platform: 'zoom' | 'meet' | 'teams' | 'slack' | 'browser' | 'unknown' | (string & {})
  pid: number
  appName: string
  /** Empty when unknown. */
  title: string
  /** Empty when unknown. */
  url: string
  /** Whether it looks like a meeting that takes place, and not just an open window. */
  shouldRecord: boolean
}

/** What is really captured. */
export interface CaptureInfo {
  actualTarget: { type: 'system' | 'process' }
  /** Why it isn't what was asked for. */
  fallback?: { reason: string; appId?: string }
  /** The capture depends on the system volume. */
  volumeDependent: boolean
}

export type CaptureTarget = { type: 'system' } | { type: 'process'; pid: number }

export interface CaptureOptions {
  /** Records the microphone when there is one. */
  microphone: 'auto'
  mix: { sampleRate: number }
  signal: AbortSignal
}

export type MeetingEvents = Record<'started' | 'updated' | 'ended', [meeting: DetectedMeeting]>

export interface Meetings extends EventEmitter<MeetingEvents> {
  /** Reports begin with the meetings that are already running. */
  watch(): void
  unwatch(): void
  audioApps(): Promise<AudioApp[]>
}

export interface TrackEvents {
  /** `app-exited`: the captured application is gone. */
  interrupted: [reason: string, detail?: string]
  degraded: [reason: string, detail?: string]
  resumed: []
}

export type CaptureTrack = EventEmitter<TrackEvents>

export interface SystemAudioEvents extends TrackEvents {
  capturechange: [info: CaptureInfo]
}

export interface SystemAudioTrack extends EventEmitter<SystemAudioEvents> {
  readonly captureInfo: CaptureInfo
}

/**
 * System or application audio mixed with the microphone: one channel of 16-bit little-endian samples at the rate that
 * was asked for. Emits `level`, from 0 to 1, several times a second.
 */
export interface MixedAudio extends Readable {
  setMicrophoneMuted(muted: boolean): void
}

export interface CaptureSession {
  readonly mixedAudio: MixedAudio
  readonly systemAudio: SystemAudioTrack
  readonly microphone?: CaptureTrack
  /** The mixed audio ends with the last sample. */
  stopRecording(): Promise<void>
  pauseRecording(): void
  resumeRecording(): void
}

/** Detects meetings, asks for permissions and captures audio. */
export interface MeetingRecord {
  readonly meetings: Meetings
  readonly permissions: {
    request(kind: PermissionKind, options: { signal: AbortSignal }): Promise<PermissionStatus>
  }
  readonly capture: {
    /**
     * Fails with an error whose name says why: `AlreadyRunningError`, `CaptureError`, `InternalError`,
     * `PermissionError` or `UnsupportedOsError`.
     */
    start(target: CaptureTarget, options: CaptureOptions): Promise<CaptureSession>
  }
}
