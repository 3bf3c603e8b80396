import { randomUUID } from 'node:crypto'
import type { Id } from '~/api/records.ts'
import type { MeetingPrompt } from '~/bridge/meetingPrompts.ts'

const COUNTDOWN_MS = 45_000

type EndedPrompt = MeetingPrompt & { type: 'ended' }

/** The prompt that a recorded meeting is over, at whose end its capture ends too. */
export class EndedCountdown {
  readonly #onEnd: (recordingId: Id) => void
  #timer: NodeJS.Timeout | undefined
  /** By the clock that nobody can set. */
  #endsAt = 0
  #prompt: EndedPrompt | null = null

  constructor(onEnd: (recordingId: Id) => void) {
    this.#onEnd = onEnd
  }

  get prompt(): EndedPrompt | null {
    return this.#prompt
  }

  start(recordingId: Id, title: string, durationMs = COUNTDOWN_MS, id: string = randomUUID()): void {
    this.#endsAt = performance.now() + durationMs
    const countdown = { status: 'running' as const, endsAt: Date.now() + durationMs }
    this.#prompt = { type: 'ended', id, recordingId, title, countdown }
    this.#timer = setTimeout(() => {
      this.drop()
      this.#onEnd(recordingId)
    }, durationMs)
  }

  drop(): void {
    clearTimeout(this.#timer)
    this.#prompt = null
  }

  /** Pauses under the pointer and goes on elsewhere. Says whether that changed anything. */
  hover(promptId: string | null): boolean {
    const prompt = this.#prompt
    if (!prompt) return false
    const { id, recordingId, title, countdown } = prompt
    const hovered = promptId === id
    if (hovered && countdown.status === 'running') {
      const remainingMs = Math.round(this.#endsAt - performance.now())
      if (remainingMs <= 0) return false
      clearTimeout(this.#timer)
      this.#prompt = { ...prompt, countdown: { status: 'paused', remainingMs } }
      return true
    }
    if (hovered || countdown.status === 'running') return false
    this.start(recordingId, title, countdown.remainingMs, id)
    return true
  }
}
