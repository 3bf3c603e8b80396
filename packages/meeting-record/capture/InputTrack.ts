import type { CaptureTrack } from '../types.ts'
import type { Input, PageMessage } from './messages.ts'

/** How often a lost input is tried again. Most devices are back at once, as another one. */
const RETRY_MS = 3000

interface Options {
  /** Hears what becomes of the input. */
  events: Pick<CaptureTrack, 'emit'>
  /** Answers with the name of the error that stops it. */
  open(): Promise<string | null>
}

/** Keeps one input of a capture open: a lost one is opened anew for as long as it takes. */
export class InputTrack {
  readonly #options: Options
  #lost = false
  #closed = false
  #retry: NodeJS.Timeout | undefined

  constructor(options: Options) {
    this.#options = options
  }

  async open(): Promise<string | null> {
    clearTimeout(this.#retry)
    const refusal = await this.#options.open()
    if (this.#closed) return refusal
    if (refusal) {
      if (this.#lost) this.#retry = setTimeout(() => this.#reopen(), RETRY_MS)
    } else if (this.#lost) {
      this.#lost = false
      this.#options.events.emit('resumed')
    }
    return refusal
  }

  interrupt(reason: string): void {
    this.#lost = true
    this.#options.events.emit('interrupted', reason)
  }

  hear(event: Extract<PageMessage, { input: Input }>['type']): void {
    const { events } = this.#options
    switch (event) {
      case 'lost':
        this.interrupt('input-lost')
        return this.#reopen()
      case 'moved':
        return this.#reopen()
      case 'silenced':
        return void events.emit('degraded', 'silenced-by-system')
      case 'heard':
        return void events.emit('resumed')
      default:
        event satisfies never
    }
  }

  close(): void {
    this.#closed = true
    clearTimeout(this.#retry)
  }

  #reopen(): void {
    // It fails only when its page has crashed, and the next page opens it again.
    this.open().catch(() => {})
  }
}
