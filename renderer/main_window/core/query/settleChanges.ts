import { fillPath, isApiError, isUnanswered, operations, type ApiClient, type CallResult } from '~/api/index.ts'
import { ANSWER_TIMEOUT_MS } from '~/api/queries.ts'

type Options = Parameters<ApiClient['delete']>[0]

/** One is there or isn't, however often that is said. */
const REACTIONS: ReadonlySet<string> = new Set([
  operations.addTaskCommentReaction.path,
  operations.addProjectCommentReaction.path,
])
/** Takes something from a record: that there is none speaks of the record itself. */
const TAKE_AWAY: string = operations.clearRecordingCalendarEvent.path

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

  const react = async (send: ApiClient['delete'], options: Options): Promise<CallResult> => {
    const result = await send(options)
    return isLost(result) ? send(options) : result
  }

  /** Who repeats a deletion whose answer was lost is told that it is done, not that there is no such record. */
  async function remove(options: Options): Promise<CallResult> {
    if (REACTIONS.has(options.url)) return react(client.delete, options)
    const deletion = fillPath(options.url, options.path) + JSON.stringify(options.body)
    const result = await client.delete(options)
    if (!('error' in result)) lostDeletions.delete(deletion)
    else if (isLost(result) && options.url !== TAKE_AWAY) {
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
  const post = (options: Options) => (REACTIONS.has(options.url) ? react(client.post, options) : client.post(options))
  return { ...client, post: settled(post), patch: settled(patch), delete: settled(remove) }
}
