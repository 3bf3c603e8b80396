import { EventEmitter } from 'node:events'
import { Logger } from '~/bridge/logger.ts'
import type { CaptureClock, CaptureSource, CaptureState, MeetingRef } from '~/bridge/recorder.ts'
import type { CaptureSession, MeetingRecord } from '~/packages/meeting-record/types.ts'
import { SerialQueue } from '../SerialQueue.ts'
import { audioEnd, sourceFields, spoolAudio, startSession, stopSession } from './captureSession.ts'
import type { RecordingDelivery } from './delivery/RecordingDelivery.ts'
import type { Stopwatch } from './Stopwatch.ts'

const log = new Logger('recorder')

interface Options {
  module: MeetingRecord
  delivery: RecordingDelivery
  meeting: MeetingRef | null
  /** Aborted when the capture is to end. */
  signal: AbortSignal
  source: CaptureSource
  session: CaptureSession
  /** Runs since the session does. */
  watch: Stopwatch
}

interface Events {
  change: []
  level: [level: number]
  /** The session has no more to capture, although nobody stopped it. An application's end may be told twice. */
  ended: []
}

/** `restored`: the new source couldn't be captured, and the old one is again. `lost`: neither is. */
export type SwitchResult = { type: 'switched' | 'restored' } | { type: 'lost'; error: unknown }

/** One recording's capture, through every session that it takes. */
export class ActiveCapture extends EventEmitter<Events> {
  /** Changes of the source and the end, one after the other: they wait for no request, as other steps do. */
  readonly queue = new SerialQueue()
  readonly delivery: RecordingDelivery
  readonly meeting: MeetingRef | null
  readonly signal: AbortSignal
  readonly #module: MeetingRecord
  #source: CaptureSource
  #session!: CaptureSession
  /** Set while the session captures. */
  #release: (() => void) | undefined
  #spooledBefore = 0
  #muted = false
  #paused = false
  /** Stands while the source is switched too. */
  readonly #watch: Stopwatch

  constructor({ module, delivery, meeting, signal, source, session, watch }: Options) {
    super()
    this.#module = module
    this.delivery = delivery
    this.meeting = meeting
    this.signal = signal
    this.#source = source
    this.#watch = watch
    this.#adopt(session)
  }

  /** Each source has its own. */
  get session(): CaptureSession {
    return this.#session
  }

  get source(): CaptureSource {
    return this.#source
  }

  /** Whether the present session has brought any audio. */
  get heard(): boolean {
    return this.delivery.audio.length > this.#spooledBefore
  }

  getState(): CaptureState {
    return {
      status: 'recording',
      recording: this.delivery.recording,
      source: this.#source,
      captureInfo: this.#session.systemAudio.captureInfo,
      microphoneMuted: this.#muted,
      clock: this.#clock,
      connection: this.delivery.connection,
    }
  }

  pause(): void {
    if (this.#paused) return
    this.#paused = true
    this.#watch.stop()
    if (this.#release) this.#session.pauseRecording()
    this.emit('change')
  }

  resume(): void {
    if (!this.#paused) return
    this.#paused = false
    if (this.#release) {
      this.#watch.start()
      this.#session.resumeRecording()
    }
    this.emit('change')
  }

  setMicrophoneMuted(muted: boolean): void {
    this.#muted = muted
    if (this.#release) this.#session.mixedAudio.setMicrophoneMuted(muted)
    this.emit('change')
  }

  /** Throws when the capture is ended meanwhile. */
  async switchSource(source: CaptureSource): Promise<SwitchResult> {
    this.#watch.stop()
    await this.stop()
    const result = await this.#startAnew(source)
    if (!this.#paused) this.#watch.start()
    this.emit('change')
    return result
  }

  /** All audio up to here is in the file, or on its way there. */
  async stop(): Promise<void> {
    const release = this.#release
    if (!release) return
    this.#release = undefined
    await stopSession(this.#session)
    release()
  }

  get #clock(): CaptureClock {
    const { elapsed } = this.#watch
    return this.#paused ? { type: 'paused', elapsedMs: elapsed } : { type: 'running', startedAt: Date.now() - elapsed }
  }

  async #startAnew(source: CaptureSource): Promise<SwitchResult> {
    const [next] = await Promise.allSettled([startSession(this.#module, source, this.signal)])
    if (next.status === 'fulfilled') {
      this.#adopt(next.value, source)
      return { type: 'switched' }
    }
    this.signal.throwIfAborted()
    log.error(next.reason, 'Capture failed to switch source', sourceFields(source))

    const [previous] = await Promise.allSettled([startSession(this.#module, this.#source, this.signal)])
    if (previous.status === 'fulfilled') {
      this.#adopt(previous.value)
      return { type: 'restored' }
    }
    this.signal.throwIfAborted()
    log.error(previous.reason, 'Capture failed to restore source', sourceFields(this.#source))
    return { type: 'lost', error: previous.reason }
  }

  /** What was set while there was no session holds for the new one. */
  #adopt(session: CaptureSession, source = this.#source): void {
    const { mixedAudio, systemAudio, microphone } = session
    this.#session = session
    this.#source = source
    this.#spooledBefore = this.delivery.audio.length
    mixedAudio.setMicrophoneMuted(this.#muted)
    if (this.#paused) session.pauseRecording()
    this.#release = spoolAudio(mixedAudio, this.delivery.audio)

    const whileCurrent =
      <Args extends unknown[]>(listener: (...args: Args) => void) =>
      (...args: Args) => {
        if (this.#release && session === this.#session) listener(...args)
      }
    mixedAudio.on(
      'level',
      whileCurrent((level: number) => this.emit('level', level)),
    )
    void audioEnd(session).then(whileCurrent(() => this.emit('ended')))
    systemAudio.on('capturechange', () => this.#logScope(session))
    systemAudio.on(
      'capturechange',
      whileCurrent(() => this.emit('change')),
    )
    systemAudio.on(
      'interrupted',
      whileCurrent((reason: string) => {
        if (reason === 'app-exited' && this.#source.type === 'app') this.emit('ended')
      }),
    )
    logTrack('system_audio', systemAudio)
    if (microphone) logTrack('microphone', microphone)
    this.#logScope(session)
  }

  #logScope({ systemAudio }: CaptureSession): void {
    const { actualTarget, fallback, volumeDependent } = systemAudio.captureInfo
    log.info('Capture scope', {
      recording_id: this.delivery.recording.id,
      ...sourceFields(this.#source),
      actual_target: actualTarget.type,
      fallback: fallback?.reason,
      fallback_app: fallback?.appId,
      volume_dependent: volumeDependent,
    })
  }
}

function logTrack(track: string, events: EventEmitter): void {
  events.on('interrupted', (reason: string, detail?: string) =>
    log.info('Capture track interrupted', { track, reason, detail }),
  )
  events.on('degraded', (reason: string, detail?: string) =>
    log.info('Capture track degraded', { track, reason, detail }),
  )
  events.on('resumed', () => log.info('Capture track resumed', { track }))
}
