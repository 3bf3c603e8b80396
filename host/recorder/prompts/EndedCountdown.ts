import { randomUUID } from 'node:crypto'
import type { Id } from '~/api/records.ts'
import type { MeetingPrompt, PromptCountdown } from '~/bridge/meetingPrompts.ts'

const COUNTDOWN_MS = 45_000

type EndedPrompt = MeetingPrompt & { type: 'ended' }

/** The prompt that a recorded meeting is over, at whose end its capture ends too. */
export class EndedCountdown {
  readonly #onEnd: (recordingId: Id) => void
  #timer: NodeJS.Timeout | undefined
  /** By the clock that nobody can set. */
  #endsAt = 0
  #pausedMs: number | null = null
  #about: Pick<EndedPrompt, 'id' | 'recordingId' | 'title'> | null = null

  constructor(onEnd: (recordingId: Id) => void) {
    this.#onEnd = onEnd
  }

  /** Names its end by the clock as it is set at this moment. */
  get prompt(): EndedPrompt | null {
    if (!this.#about) return null
    const countdown: PromptCountdown =
      this.#pausedMs === null
        ? { status: 'running', endsAt: Date.now() + this.#remainingMs }
        : { status: 'paused', remainingMs: this.#pausedMs }
    return { type: 'ended', ...this.#about, countdown }
  }

  get #remainingMs(): number {
    return Math.round(this.#endsAt - performance.now())
  }

  start(recordingId: Id, title: string): void {
    this.#about = { id: randomUUID(), recordingId, title }
    this.#run(COUNTDOWN_MS)
  }

  drop(): void {
    clearTimeout(this.#timer)
    this.#about = null
  }

  /** Pauses while the user is at one of these prompts, if it is that. Says whether that changed anything. */
  pauseAt(promptIds: readonly (string | null)[]): boolean {
    if (!this.#about || promptIds.includes(this.#about.id) === (this.#pausedMs !== null)) return false
    if (this.#pausedMs !== null) {
      this.#run(this.#pausedMs)
      return true
    }
    const remainingMs = this.#remainingMs
    if (remainingMs <= 0) return false
    clearTimeout(this.#timer)
    this.#pausedMs = remainingMs
    return true
  }

  #run(durationMs: number): void {
    this.#pausedMs = null
    this.#endsAt = performance.now() + durationMs
    this.#timer = setTimeout(() => {
      const recordingId = this.#about!.recordingId
      this.drop()
      this.#onEnd(recordingId)
    }, durationMs)
  }
}
