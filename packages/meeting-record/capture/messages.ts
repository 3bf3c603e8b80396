/** What the capturing page and the host say to each other. */

export type Input = 'system' | 'microphone'

/** The channel of the page's messages. */
export const PAGE_CHANNEL = 'meeting-record'

export type PageMessage =
  | { type: 'audio'; samples: Int16Array; level: number }
  /** All audio has been sent. */
  | { type: 'end' }
  /** The input gives no more sound: its device is gone, or its permission. */
  | { type: 'lost'; input: Input }
  /** The system silences the input, for as long as it likes. */
  | { type: 'silenced' | 'heard'; input: Input }
  /** The system's default device has become another. */
  | { type: 'moved'; input: Input }

/** What the host calls in the page, by the name `capture`. */
export interface PageCalls {
  /** Begins paused. */
  start(sampleRate: number): Promise<void>
  /** Opens the input, in place of what it was opened as before. Answers with the name of the error that stops it. */
  open(input: Input): Promise<string | null>
  setMicrophoneMuted(muted: boolean): void
  setPaused(paused: boolean): void
  stop(): void
}
