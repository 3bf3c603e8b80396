import { waitAtMost } from '../waitAtMost.ts'

export interface QuitConfirmation {
  message: string
  detail: string
  buttons: [quit: string, keepOpen: string]
}

/** A part of the application that a quit would interrupt. */
export interface QuitParticipant {
  /** What to ask the user first, when there is something to lose. */
  confirmation(): QuitConfirmation | null
  /** Completes when the part has shut down. */
  release?(): Promise<unknown>
}

interface QuitActions {
  confirm(confirmations: [QuitConfirmation, ...QuitConfirmation[]]): Promise<boolean>
  /** Brings the application back into view after the user chose to stay. */
  reveal(): void
  quit(): void
  reportFailure(error: unknown): void
}

interface QuitEvent {
  preventDefault(): void
}

/** By then all is on disk that the next start needs, or it never will be. */
const RELEASE_LIMIT_MS = 10_000

type Quit = (event?: QuitEvent, action?: () => void) => Promise<void>

/**
 * Asks the user, shuts the participants down and only then lets the application quit. One that can't shut down doesn't
 * keep it open: the user has decided. A quit that comes while another is being worked on is dropped.
 */
export function createQuitController(participants: readonly QuitParticipant[], actions: QuitActions): Quit {
  const shutDown = async (participant: QuitParticipant) => {
    if (!participant.release) return
    await waitAtMost(RELEASE_LIMIT_MS, participant.release(), 'Shutting down took too long').catch(
      actions.reportFailure,
    )
  }
  let inProgress = false
  let released = false

  return async (event, action = actions.quit) => {
    if (released) return event ? undefined : action()
    if (inProgress) return event?.preventDefault()

    const [first, ...others] = participants.map((participant) => participant.confirmation()).filter((c) => c !== null)
    if (!first && !participants.some(({ release }) => release)) return event ? undefined : action()

    event?.preventDefault()
    inProgress = true
    try {
      if (first && !(await actions.confirm([first, ...others]))) {
        actions.reveal()
        return
      }
      await Promise.all(participants.map(shutDown))
      released = true
      action()
    } finally {
      inProgress = false
    }
  }
}
