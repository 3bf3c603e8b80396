import { EventEmitter } from 'node:events'
import { Readable } from 'node:stream'
import { captureError, inputError } from '../errors.ts'
import type {
  CaptureInfo,
  CaptureOptions,
  CaptureSession,
  CaptureTarget,
  SystemAudioEvents,
  TrackEvents,
} from '../types.ts'
import { abortable } from './abortable.ts'
import { CapturePage } from './CapturePage.ts'
import { InputTrack } from './InputTrack.ts'
import type { Input, PageCalls, PageMessage } from './messages.ts'

/** How long the page may take to hand over its last samples. */
const STOP_LIMIT_MS = 2000

/** The runtime captures the whole system or nothing, and before the volume is applied. */
const describeCapture = ({ type }: CaptureTarget): CaptureInfo => ({
  actualTarget: { type: 'system' },
  ...(type === 'process' && { fallback: { reason: 'app-capture-unsupported' } }),
  volumeDependent: false,
})

/** Captures the system's sound, mixed with the microphone. */
export class LiveSession implements CaptureSession {
  /** Nothing is captured before it is read, so that a microphone muted until then isn't heard at all. */
  readonly mixedAudio = Object.assign(new Readable({ read: () => this.#begin() }), {
    setMicrophoneMuted: (muted: boolean) => {
      this.#muted = muted
      this.#tell('setMicrophoneMuted', muted)
    },
  })
  readonly systemAudio
  readonly microphone = new EventEmitter<TrackEvents>()
  readonly #sampleRate: number
  readonly #inputs: Record<Input, InputTrack>
  #page = new CapturePage()
  #begun = false
  #paused = false
  #muted = false
  #ended = false

  /** Fails unless the system's sound can be captured. A microphone may still come later. */
  static async start(target: CaptureTarget, { mix, signal }: CaptureOptions): Promise<LiveSession> {
    const session = new LiveSession(target, mix.sampleRate)
    try {
      const refusal = await abortable(session.#openPage(), signal)
      if (refusal) throw inputError(refusal)
      session.#page.once('crashed', () => void session.#replacePage())
      return session
    } catch (error) {
      session.#end()
      throw error
    }
  }

  private constructor(target: CaptureTarget, sampleRate: number) {
    this.#sampleRate = sampleRate
    this.systemAudio = Object.assign(new EventEmitter<SystemAudioEvents>(), { captureInfo: describeCapture(target) })
    const open = (input: Input) => () => this.#page.call('open', input)
    this.#inputs = {
      system: new InputTrack({ events: this.systemAudio, open: open('system') }),
      microphone: new InputTrack({ events: this.microphone, open: open('microphone') }),
    }
  }

  get ended(): boolean {
    return this.#ended
  }

  async stopRecording(): Promise<void> {
    this.#tell('stop')
    setTimeout(() => this.#end(), STOP_LIMIT_MS).unref()
  }

  pauseRecording = () => this.#setPaused(true)
  resumeRecording = () => this.#setPaused(false)

  #setPaused(paused: boolean): void {
    this.#paused = paused
    if (this.#begun) this.#tell('setPaused', paused)
  }

  #begin(): void {
    if (this.#begun) return
    this.#begun = true
    this.#tell('setPaused', this.#paused)
  }

  /** Answers with the name of the error that keeps the system's sound away. */
  async #openPage(): Promise<string | null> {
    this.#page.on('message', (message) => this.#hear(message))
    await this.#page.load()
    await this.#page.call('start', this.#sampleRate)
    const [refusal] = await Promise.all([this.#inputs.system.open(), this.#inputs.microphone.open()])
    return refusal
  }

  async #replacePage(): Promise<void> {
    for (const input of Object.values(this.#inputs)) input.interrupt('capture-crashed')
    this.#page.close()
    this.#page = new CapturePage()
    try {
      await this.#openPage()
      this.#page.once('crashed', () => void this.#replacePage())
      this.#tell('setMicrophoneMuted', this.#muted)
      this.#tell('setPaused', this.#paused || !this.#begun)
    } catch (cause) {
      this.#end(captureError('InternalError', 'The capture crashed and could not go on', { cause }))
    }
  }

  #tell<Name extends keyof PageCalls>(name: Name, ...args: Parameters<PageCalls[Name]>): void {
    // A page that has crashed meanwhile is told again when it is replaced.
    this.#page.call(name, ...args).catch(() => {})
  }

  #hear(message: PageMessage): void {
    switch (message.type) {
      case 'audio': {
        const { buffer, byteOffset, byteLength } = message.samples
        this.mixedAudio.push(Buffer.from(buffer, byteOffset, byteLength))
        return void this.mixedAudio.emit('level', message.level)
      }
      case 'end':
        return this.#end()
      default:
        this.#inputs[message.input].hear(message.type)
    }
  }

  #end(error?: Error): void {
    if (this.#ended) return
    this.#ended = true
    for (const input of Object.values(this.#inputs)) input.close()
    this.#page.close()
    if (error) this.mixedAudio.destroy(error)
    else this.mixedAudio.push(null)
  }
}
