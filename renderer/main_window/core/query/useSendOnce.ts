import { useRef } from 'react'
import { useMutation } from '@tanstack/react-query'
import { isUnanswered, type AnswerOf, type ApiClient, type operations, type Timestamp } from '~/api/index.ts'
import { mutations, type MutationVariables } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'

type MutationId = keyof typeof mutations
type Stored<Id extends MutationId> = AnswerOf<(typeof operations)[Id]> & { id: string; created_at: Timestamp }
type Request<Id extends MutationId> = MutationVariables<Id>

/** How long the user waits for whether something has been stored, in ms. */
const CHECK_MS = 10_000
/** The service's clock may go a little after this one, in ms. */
const CLOCK_TOLERANCE_MS = 60_000

export const NEWEST_FIRST = { sort_by: 'created_at', sort_direction: 'desc' } as const

interface SendOnceSettings<Id extends MutationId> {
  /** Reads the newest records that say the same as the request. */
  readAlike: (
    request: Request<Id>,
    options: { client: ApiClient; signal: AbortSignal; throwOnError: true },
  ) => Promise<Stored<Id>[]>
  onSuccess: (stored: Stored<Id>) => void
}

/**
 * `useApiMutation` for what creates a record. One whose answer was lost may be stored all the same: it is looked for
 * before the user is told of the failure, and again before it would be sent once more.
 */
export function useSendOnce<const Id extends MutationId>(id: Id, { readAlike, onSuccess }: SendOnceSettings<Id>) {
  const client = useApiClient()
  /** When the one was sent first of which nobody knows whether it is stored. */
  const lostSince = useRef<Timestamp>(null)
  /** Whoever writes the same again means another one. */
  const sent = useRef(new Set<string>())
  const { mutationKey, mutationFn: send } = (mutations[id] as (options: object) => object)({ client }) as {
    mutationKey: readonly unknown[]
    mutationFn: (request: Request<Id>) => Promise<Stored<Id>>
  }

  async function find(request: Request<Id>, since: Timestamp): Promise<Stored<Id> | undefined> {
    const alike = await readAlike(request, { client, signal: AbortSignal.timeout(CHECK_MS), throwOnError: true })
    return alike.find(({ id: found, created_at }) => created_at > since && !sent.current.has(found))
  }

  async function sendOnce(request: Request<Id>): Promise<Stored<Id>> {
    const stored = lostSince.current && (await find(request, lostSince.current))
    const since = lostSince.current ?? new Date(Date.now() - CLOCK_TOLERANCE_MS).toISOString()
    lostSince.current = null
    if (stored) return stored
    try {
      return await send(request)
    } catch (error) {
      if (!isUnanswered(error)) throw error
      const found = await find(request, since).catch(() => undefined)
      if (found) return found
      lostSince.current = since
      throw error
    }
  }

  return useMutation({
    mutationKey,
    mutationFn: sendOnce,
    onSuccess(stored) {
      sent.current.add(stored.id)
      onSuccess(stored)
    },
  })
}
