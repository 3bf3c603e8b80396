import { useRef } from 'react'
import { isUnanswered } from '~/api/index.ts'

/** How long the user waits for whether something has been stored, in ms. */
const CHECK_MS = 10_000

interface Steps<Request, Stored, Before> {
  send: (request: Request) => Promise<Stored>
  /** What will tell the new record from those that are there already. */
  lookBefore: (request: Request) => Before
  find: (request: Request, before: Before, signal: AbortSignal) => Promise<Stored | undefined>
}

/**
 * For what creates a record. One whose answer was lost may be stored all the same: it is looked for before the user is
 * told of the failure, and again before it would be sent once more.
 */
export function useSendOnce<Request, Stored, Before>({ send, lookBefore, find }: Steps<Request, Stored, Before>) {
  const lost = useRef<{ before: Before }>(null)

  return async (request: Request): Promise<Stored> => {
    const look = (before: Before) => find(request, before, AbortSignal.timeout(CHECK_MS))
    const stored = lost.current && (await look(lost.current.before))
    const before = lost.current?.before ?? lookBefore(request)
    lost.current = null
    if (stored) return stored
    try {
      return await send(request)
    } catch (error) {
      if (!isUnanswered(error)) throw error
      lost.current = { before }
      const found = await look(before).catch(() => undefined)
      if (!found) throw error
      lost.current = null
      return found
    }
  }
}
