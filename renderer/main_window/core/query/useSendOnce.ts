import { useRef } from 'react'
import { useMutation } from '@tanstack/react-query'
import { isUnanswered, type AnswerOf, type ApiClient, type operations, type Timestamp } from '~/api/index.ts'
import { mutations, type MutationVariables } from '~/api/queries.ts'
import { useApiClient } from './ApiProvider.tsx'
import { toComparable } from './storedChanges.ts'

type MutationId = keyof typeof mutations
type Stored<Id extends MutationId> = AnswerOf<(typeof operations)[Id]> & { id: string; created_at?: Timestamp }
type Request<Id extends MutationId> = MutationVariables<Id>

/** How long the user waits for whether something has been stored, in ms. */
const CHECK_MS = 10_000
/** The service's clock may go a little after this one, in ms. */
const CLOCK_TOLERANCE_MS = 60_000

/** When the service may have stored, by its clock, what was sent then. */
export const earliestStored = (sentAt: number | Timestamp): Timestamp =>
  new Date(new Date(sentAt).getTime() - CLOCK_TOLERANCE_MS).toISOString()

export const NEWEST_FIRST = { sort_by: 'created_at', sort_direction: 'desc' } as const

interface SendOnceSettings<Id extends MutationId> {
  /** Reads the newest records, or those that it may be. */
  readNewest: (
    request: Request<Id>,
    options: { client: ApiClient; signal: AbortSignal; throwOnError: true },
  ) => Promise<Stored<Id>[]>
  /**
   * What tells it from an equal one that was there before: the time at which it was made, or the ids that were there
   * before the first try. Nothing has to where the service allows no two.
   */
  toldBy?: 'time' | 'id' | 'nothing'
  onSuccess: (stored: Stored<Id>, request: Request<Id>) => void
}

/** Before the first try to send one of which nobody knows whether it is stored. */
interface Before {
  time: Timestamp
  ids: ReadonlySet<string>
}

/** What each page has created: whoever writes the same again means another one. */
const created = new WeakMap<ApiClient, Set<string>>()

function toPlain(value: unknown): unknown {
  const plain = toComparable(value) ?? null
  return typeof plain === 'string' ? plain.trim().toLowerCase() || null : plain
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
  const { readNewest, toldBy = 'time', onSuccess } = settings
  const client = useApiClient()
  const lost = useRef<Before>(null)
  const { mutationKey, mutationFn: send } = (mutations[id] as (options: object) => object)({ client }) as {
    mutationKey: readonly unknown[]
    mutationFn: (request: Request<Id>) => Promise<Stored<Id>>
  }
  const read = (request: Request<Id>) =>
    readNewest(request, { client, signal: AbortSignal.timeout(CHECK_MS), throwOnError: true })

  async function find(request: Request<Id>, before: Before): Promise<Stored<Id> | undefined> {
    const { body } = request as { body?: object }
    return (await read(request)).find(
      (record) =>
        isAsSent(body, record) &&
        !before.ids.has(record.id) &&
        !created.get(client)?.has(record.id) &&
        (toldBy !== 'time' || record.created_at! > before.time),
    )
  }

  async function readBefore(request: Request<Id>): Promise<Before> {
    const records = toldBy === 'id' ? await read(request) : []
    return {
      time: earliestStored(Date.now()),
      ids: new Set(records.map((record) => record.id)),
    }
  }

  /** Whether what the page before this one has sent is stored. Where that can't be told, the next try looks again. */
  async function isStored(request: Request<Id>, sentAt: Timestamp): Promise<boolean> {
    lost.current = { time: earliestStored(sentAt), ids: new Set() }
    const stored = await find(request, lost.current)
    lost.current = null
    return stored !== undefined
  }

  async function sendOnce(request: Request<Id>): Promise<Stored<Id>> {
    const stored = lost.current && (await find(request, lost.current))
    const before = lost.current ?? (await readBefore(request))
    lost.current = null
    if (stored) return stored
    try {
      return await send(request)
    } catch (error) {
      if (!isUnanswered(error)) throw error
      const found = await find(request, before).catch(() => undefined)
      if (found) return found
      lost.current = before
      throw error
    }
  }

  const mutation = useMutation({
    mutationKey,
    mutationFn: sendOnce,
    onSuccess(stored, request) {
      created.set(client, (created.get(client) ?? new Set()).add(stored.id))
      onSuccess(stored, request)
    },
  })
  return { ...mutation, isStored }
}
