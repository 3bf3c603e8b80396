/*
 * Provides a capture module whose audio is a running count of samples instead of sound, so whoever
 * reads the bytes can check them. `capture.start` opens a session, which pushes buffers from
 * `countedAudio` into its own readable stream, on a timer or by direct calls to `produce`. The
 * count belongs to the module, so a later session goes on where the earlier one left off. Meetings
 * come from `report` and `end`, and listeners hear of them only while watching is on.
 */
import { EventEmitter } from 'node:events'
import { Readable } from 'node:stream'
import type {
  AudioApp,
  CaptureInfo,
  CaptureOptions,
  CaptureSession,
  CaptureTarget,
  DetectedMeeting,
  MeetingEvents,
  MeetingRecord,
  Meetings,
  MixedAudio,
  PermissionKind,
  PermissionStatus,
  SystemAudioEvents,
  SystemAudioTrack,
  TrackEvents,
} from './types.ts'

const TICK_MS = 100

/** Samples that hold their own number, so that one lost or repeated byte shows. */
export function countedAudio(firstSample: number, samples: number): Buffer {
  // The memory comes uncleared, which is fine because the loop writes both bytes of every sample.
  const audio = Buffer.allocUnsafe(samples * 2)
  // The number wraps to fit 16 bits: `countedAudio(65_535, 2)` holds 65,535 and then 0.
  for (let at = 0; at < samples; at += 1) audio.writeUInt16LE((firstSample + at) % 65_536, at * 2)
  return audio
}

/** A capture module for tests: meetings, permissions and failures are what the test says, and the audio counts. */
export class CounterModule implements MeetingRecord {
  readonly meetings = new CounterMeetings()
  readonly permissions = { request: (kind: PermissionKind) => this.#request(kind) }
  readonly capture = { start: (target: CaptureTarget, options: CaptureOptions) => this.#start(target, options) }

  answers: Record<PermissionKind, PermissionStatus> = { 'system-audio': 'granted', microphone: 'granted' }
  readonly asked: PermissionKind[] = []
  /** Runs before each capture starts, and can hold it up or fail it. */
  beforeStart: (target: CaptureTarget) => void | Promise<void> = () => {}
  readonly sessions: CounterSession[] = []
  /** Off: audio comes only by `produce`. */
  live = true
  /** The number of the next sample, of whichever session. */
  nextSample = 0

  /** The session that captures at the moment. */
  get session(): CounterSession | undefined {
    // A paused session still counts as capturing; with none left unstopped this is undefined.
    return this.sessions.findLast(({ stopped }) => !stopped)
  }

  async #request(kind: PermissionKind): Promise<PermissionStatus> {
    this.asked.push(kind)
    return this.answers[kind]
  }

  async #start(target: CaptureTarget, { mix, signal }: CaptureOptions): Promise<CounterSession> {
    await this.beforeStart(target)
    // Checked after the wait, so that a start cancelled while `beforeStart` held it up rejects and
    // leaves no session behind.
    signal.throwIfAborted()
    const session = new CounterSession(this, target)
    this.sessions.push(session)
    // At 24,000 samples a second a tick brings 24,000 × 100 / 1000 = 2,400 samples, or 4,800
    // bytes. The rate must be a multiple of 10 to give whole samples.
    if (this.live) session.tick((mix.sampleRate * TICK_MS) / 1000)
    return session
  }
}

export class CounterMeetings extends EventEmitter<MeetingEvents> implements Meetings {
  watching = false
  apps: AudioApp[] = []
  readonly #running = new Map<string, DetectedMeeting>()

  watch(): void {
    this.watching = true
    // Meetings reported while nobody watched were only remembered, and are announced here with
    // their latest details.
    for (const meeting of this.#running.values()) this.emit('started', meeting)
  }

  unwatch(): void {
    this.watching = false
  }

  async audioApps(): Promise<AudioApp[]> {
    return this.apps
  }

  /** A meeting starts, or changes when it is running already. */
  report(meeting: DetectedMeeting): void {
    // The same process on two platforms makes two meetings.
    const key = `${meeting.platform}:${meeting.pid}`
    const event = this.#running.has(key) ? 'updated' : 'started'
    this.#running.set(key, meeting)
    if (this.watching) this.emit(event, meeting)
  }

  end(meeting: DetectedMeeting): void {
    this.#running.delete(`${meeting.platform}:${meeting.pid}`)
    if (this.watching) this.emit('ended', meeting)
  }
}

export class CounterSession implements CaptureSession {
  readonly target: CaptureTarget
  readonly mixedAudio = new CounterAudio()
  readonly systemAudio: CounterSystemAudio
  readonly microphone = new EventEmitter<TrackEvents>()
  readonly #module: CounterModule
  #timer: NodeJS.Timeout | undefined
  paused = false
  stopped = false

  constructor(module: CounterModule, target: CaptureTarget) {
    this.#module = module
    this.target = target
    this.systemAudio = new CounterSystemAudio(target.type)
  }

  tick(samples: number): void {
    this.#timer = setInterval(() => this.produce(samples), TICK_MS)
  }

  produce(samples: number): void {
    // The count stands still during a pause, so the numbers go on without a gap after it. Once
    // stopped, the stream has ended and must get no more data.
    if (this.paused || this.stopped) return
    this.mixedAudio.push(countedAudio(this.#module.nextSample, samples))
    this.#module.nextSample += samples
    // Climbs from 0 towards 1 and starts over every 24,000 samples: after 2,400 it is 0.1.
    this.mixedAudio.emit('level', (this.#module.nextSample % 24_000) / 24_000)
  }

  async stopRecording(): Promise<void> {
    this.stopped = true
    clearInterval(this.#timer)
    // Ends the stream, but what was pushed before can still be read.
    this.mixedAudio.push(null)
  }

  pauseRecording(): void {
    this.paused = true
  }

  resumeRecording(): void {
    this.paused = false
  }
}

/**
 * Audio is pushed in from outside, so `_read` has nothing to do, yet a `Readable` without it fails
 * when read.
 */
class CounterAudio extends Readable implements MixedAudio {
  muted = false

  override _read(): void {}

  setMicrophoneMuted(muted: boolean): void {
    this.muted = muted
  }
}

class CounterSystemAudio extends EventEmitter<SystemAudioEvents> implements SystemAudioTrack {
  captureInfo: CaptureInfo

  constructor(type: CaptureTarget['type']) {
    super()
    this.captureInfo = { actualTarget: { type }, volumeDependent: false }
  }

  change(captureInfo: CaptureInfo): void {
    // Set before the event, so that a listener who reads the property finds the new value.
    this.captureInfo = captureInfo
    this.emit('capturechange', captureInfo)
  }
}
