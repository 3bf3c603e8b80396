import { fillPath, isApiError, isUnanswered, operations, type ApiClient, type CallResult } from '~/api/index.ts'
import { ANSWER_TIMEOUT_MS } from '~/api/queries.ts'

type Options = Parameters<ApiClient['delete']>[0]

/** Takes something from a record: that there is none speaks of the record itself. */
const TAKE_AWAY: ReadonlySet<string> = new Set([
  operations.removeTaskCommentReaction.path,
  operations.removeProjectCommentReaction.path,
  operations.clearRecordingCalendarEvent.path,
])

/** The records that can be read where they are changed. */
const READABLE: ReadonlySet<string> = new Set(
  Object.values(operations)
    .filter(({ method }) => method === 'GET')
    .map(({ path }) => path),
)

const isLost = (result: CallResult) => 'error' in result && isUnanswered(result.error)

const holds = (record: unknown, changes: unknown): boolean =>
  typeof record === 'object' &&
  record !== null &&
  Object.entries(changes ?? {}).every(([field, value]) => record[field as keyof object] === value)

/** The page's client, which finds out whether a change without an answer was made, before it counts as failed. */
export function settleChanges(client: ApiClient): ApiClient {
  /** Deletions of which nobody knows whether they were done. */
  const lostDeletions = new Set<string>()

  async function patch(options: Options): Promise<CallResult> {
    const result = await client.patch(options)
    if (!isLost(result) || !READABLE.has(options.url)) return result
    const { url, path } = options
    const stored = await client.get({ url, path, signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS) })
    return 'data' in stored && holds(stored.data, options.body) ? stored : result
  }

  /** Who repeats a deletion whose answer was lost is told that it is done, not that there is no such record. */
  async function remove(options: Options): Promise<CallResult> {
    const deletion = fillPath(options.url, options.path) + JSON.stringify(options.body)
    const result = await client.delete(options)
    if (!('error' in result)) lostDeletions.delete(deletion)
    else if (isLost(result) && !TAKE_AWAY.has(options.url)) {
      // Twice does no harm.
      const isRepeated = lostDeletions.has(deletion)
      lostDeletions.add(deletion)
      if (!isRepeated) return remove(options)
    } else if (isApiError(result.error) && result.error.code === 'not_found' && lostDeletions.has(deletion)) {
      return { response: result.response }
    }
    return result
  }

  const settled =
    (send: ApiClient['delete']): ApiClient['delete'] =>
    async ({ throwOnError, ...options }) => {
      const result = await send(options)
      if (throwOnError && 'error' in result) throw result.error
      return result
    }
  return { ...client, patch: settled(patch), delete: settled(remove) }
}
