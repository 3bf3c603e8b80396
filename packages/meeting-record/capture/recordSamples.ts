import type { PageMessage } from './messages.ts'

export type RecorderOrder = 'pause' | 'resume' | 'stop'

declare const sampleRate: number
declare class AudioWorkletProcessor {
  readonly port: MessagePort
}
declare function registerProcessor(name: string, processor: typeof AudioWorkletProcessor): void

/** Runs in the page's audio thread, which is handed its text alone: nothing outside this function exists there. */
export function recordSamples(): void {
  const QUANTUM = 128
  const CHUNK = sampleRate / 10

  class SampleRecorder extends AudioWorkletProcessor {
    #samples = new Int16Array(CHUNK)
    #filled = 0
    #squares = 0
    #state: RecorderOrder = 'pause'

    constructor() {
      super()
      this.port.onmessage = ({ data }: MessageEvent<RecorderOrder>) => {
        this.#state = data
        if (data !== 'stop') return
        this.#send()
        this.port.postMessage({ type: 'end' } satisfies PageMessage)
      }
    }

    process([[channel]]: [Float32Array[]]): boolean {
      if (this.#state !== 'resume') return this.#state === 'pause'
      for (let at = 0; at < QUANTUM; at += 1) {
        // While no input is open there is no channel, and time goes on in silence.
        const value = Math.max(-1, Math.min(1, channel?.[at] ?? 0))
        this.#samples[this.#filled] = value * 32_767
        this.#squares += value * value
        this.#filled += 1
        if (this.#filled === CHUNK) this.#send()
      }
      return true
    }

    #send(): void {
      const samples = this.#samples.slice(0, this.#filled)
      const level = Math.sqrt(this.#squares / CHUNK)
      this.port.postMessage({ type: 'audio', samples, level } satisfies PageMessage, [samples.buffer])
      this.#filled = 0
      this.#squares = 0
    }
  }

  registerProcessor('recorder', SampleRecorder)
}
