import { fillPath, isApiError, isUnanswered, operations, type ApiClient, type CallResult } from '~/api/index.ts'
import type { Operation, Repeat } from '~/api/operation.ts'

type Send = ApiClient['delete']
type Options = Parameters<Send>[0]

/** How long a change waits for an earlier one that hangs, in ms. */
const PATIENCE_MS = 10_000

const REPEATS = new Map(
  Object.values<Operation>(operations).map(({ method, path, repeat }) => [method + path, repeat] as const),
)

/** What belongs to a record stands below its address. */
const recordOf = ({ url, path }: Options) => fillPath(url.replace(/[^}]*$/, ''), path)

/**
 * The page's client, whose changes of one record reach the service in the order in which they were made. One whose answer
 * was lost is sent once more, as long as later ones still wait for it. What creates a record goes at once. A page that goes
 * sends all that waits.
 */
export function orderChanges(client: ApiClient): ApiClient {
  /** Each record's latest change, until it makes way for the next one. */
  const latest = new Map<string, Promise<void>>()
  const underWay = new Set<() => void>()
  let isPageGoing = false
  // Before any field's own listener, which may send once more.
  const leave = () => {
    isPageGoing = true
    for (const makeWay of underWay) makeWay()
  }
  window.addEventListener('pagehide', leave, { capture: true })
  window.addEventListener('pageshow', () => (isPageGoing = false), { capture: true })

  async function sendInOrder(options: Options, repeat: Repeat, send: Send): Promise<CallResult> {
    const record = recordOf(options)
    const before = latest.get(record)
    const { promise: isOver, resolve } = Promise.withResolvers<void>()
    const makeWay = () => {
      underWay.delete(makeWay)
      resolve()
    }
    latest.set(record, isOver)
    underWay.add(makeWay)
    if (before && !isPageGoing) await before
    const patience = setTimeout(makeWay, PATIENCE_MS)
    try {
      const result = await send(options)
      const isLost = 'error' in result && isUnanswered(result.error)
      return isLost && underWay.has(makeWay) ? ((await settle(options, repeat, send)) ?? result) : result
    } finally {
      clearTimeout(patience)
      makeWay()
      if (latest.get(record) === isOver) latest.delete(record)
    }
  }

  /** What has become of a change without an answer. Nothing, where that can't be told. */
  async function settle(
    options: Options,
    { texts, once, doneBy }: Repeat,
    send: Send,
  ): Promise<CallResult | undefined> {
    const sent = (options.body ?? {}) as Record<PropertyKey, unknown>
    const isSent = (field: PropertyKey) => sent[field] !== undefined
    if (once?.some(isSent)) return undefined
    const own = texts?.filter(isSent) ?? []
    if (own.length > 0) {
      const stored = await client.get({ url: options.url, path: options.path, signal: options.signal })
      const record = stored.data as typeof sent | undefined
      return own.every((field) => record?.[field] === sent[field]) ? stored : undefined
    }
    const again = await send(options)
    const { code, business_code } = isApiError(again.error) ? again.error : {}
    const isDone = doneBy !== undefined && [code, business_code].includes(doneBy)
    return isDone ? { response: again.response } : again
  }

  const change =
    (method: 'POST' | 'PUT' | 'PATCH' | 'DELETE', send: Send): Send =>
    async ({ throwOnError, ...options }) => {
      const repeat = REPEATS.get(method + options.url)
      const result = await (repeat ? sendInOrder(options, repeat, send) : send(options))
      if (throwOnError && 'error' in result) throw result.error
      return result
    }

  return {
    ...client,
    post: change('POST', client.post),
    put: change('PUT', client.put),
    patch: change('PATCH', client.patch),
    delete: change('DELETE', client.delete),
  }
}
