import { useRef } from 'react'
import { useMutation } from '@tanstack/react-query'
import { isUnanswered, type AnswerOf, type ApiClient, type operations, type Timestamp } from '~/api/index.ts'
import { mutations, type MutationVariables } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'

type MutationId = keyof typeof mutations
type Stored<Id extends MutationId> = AnswerOf<(typeof operations)[Id]> & { id: string; created_at?: Timestamp }
type Request<Id extends MutationId> = MutationVariables<Id>

/** How long the user waits for whether something has been stored, in ms. */
const CHECK_MS = 10_000
/** The service's clock may go a little after this one, in ms. */
const CLOCK_TOLERANCE_MS = 60_000

export const NEWEST_FIRST = { sort_by: 'created_at', sort_direction: 'desc' } as const

interface SendOnceSettings<Id extends MutationId> {
  /** Reads the newest records, or those that it may be. Without a time of their own, only those made after `since`. */
  readNewest: (
    request: Request<Id>,
    options: { client: ApiClient; signal: AbortSignal; throwOnError: true },
    since: Timestamp,
  ) => Promise<Stored<Id>[]>
  onSuccess: (stored: Stored<Id>, request: Request<Id>) => void
}

/** What each page has created: whoever writes the same again means another one. */
const created = new WeakMap<ApiClient, Set<string>>()

const ISO_TIME = /^\d{4}-\d\d-\d\dT/

function toPlain(value: unknown): unknown {
  if (typeof value !== 'string') return value ?? null
  // A time can be written in several ways.
  return ISO_TIME.test(value) ? Date.parse(value) : value.trim().toLowerCase() || null
}

/** Lists and other records are sent in another form than they are stored in. */
const isAsSent = (body: object = {}, stored: object): boolean =>
  Object.entries(body).every(
    ([field, value]) =>
      value === undefined ||
      (typeof value === 'object' && value !== null) ||
      !(field in stored) ||
      toPlain(value) === toPlain(stored[field as keyof object]),
  )

/**
 * `useApiMutation` for what creates a record. One whose answer was lost may be stored all the same: it is looked for
 * before the user is told of the failure, and again before it would be sent once more.
 */
export function useSendOnce<const Id extends MutationId>(id: Id, settings: SendOnceSettings<Id>) {
  const { readNewest, onSuccess } = settings
  const client = useApiClient()
  /** Since when one may be stored of which nobody knows. */
  const lost = useRef<Timestamp>(null)
  const { mutationKey, mutationFn: send } = (mutations[id] as (options: object) => object)({ client }) as {
    mutationKey: readonly unknown[]
    mutationFn: (request: Request<Id>) => Promise<Stored<Id>>
  }

  async function find(request: Request<Id>, since: Timestamp): Promise<Stored<Id> | undefined> {
    const { body } = request as { body?: object }
    const options = { client, signal: AbortSignal.timeout(CHECK_MS), throwOnError: true } as const
    return (await readNewest(request, options, since)).find(
      (record) =>
        isAsSent(body, record) &&
        !created.get(client)?.has(record.id) &&
        (record.created_at === undefined || record.created_at > since),
    )
  }

  async function sendOnce(request: Request<Id>): Promise<Stored<Id>> {
    const since = lost.current ?? new Date(Date.now() - CLOCK_TOLERANCE_MS).toISOString()
    const stored = lost.current && (await find(request, since))
    lost.current = null
    if (stored) return stored
    try {
      return await send(request)
    } catch (error) {
      if (!isUnanswered(error)) throw error
      const found = await find(request, since).catch(() => undefined)
      if (found) return found
      lost.current = since
      throw error
    }
  }

  return useMutation({
    mutationKey,
    mutationFn: sendOnce,
    onSuccess(stored, request) {
      created.set(client, (created.get(client) ?? new Set()).add(stored.id))
      onSuccess(stored, request)
    },
  })
}
