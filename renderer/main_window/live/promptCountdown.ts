import type { PromptCountdown } from '~/bridge/index.ts'

const remainingMs = (countdown: PromptCountdown): number =>
  countdown.status === 'paused' ? countdown.remainingMs : countdown.endsAt - Date.now()

/** Whole seconds, as people count them down. */
export const remainingSeconds = (countdown: PromptCountdown): number =>
  Math.max(0, Math.ceil(remainingMs(countdown) / 1000))

/** How far a countdown of so many seconds has run. */
export const elapsedSeconds = (seconds: number, deadline: PromptCountdown | undefined): number =>
  deadline ? Math.min(seconds, Math.max(0, seconds - remainingMs(deadline) / 1000)) : 0
