import { fillPath, isApiError, isUnanswered, operations, type ApiClient, type CallResult } from '~/api/index.ts'
import { ANSWER_TIMEOUT_MS } from '~/api/queries.ts'
import { PATIENCE_MS } from './changeOrder.ts'
import { isStored } from './storedChanges.ts'

type Options = Parameters<ApiClient['delete']>[0]
type Send = ApiClient['delete']

/** What leaves the same behind, sent once or twice, though it neither sets a field nor deletes a record. */
const REPEATABLE: ReadonlySet<string> = new Set([
  operations.addTaskCommentReaction.path,
  operations.addProjectCommentReaction.path,
  operations.addEntityLinks.path,
  operations.dismissEntitySuggestion.path,
  operations.restoreEntitySuggestion.path,
  operations.stopMessage.path,
  operations.clearRecordingCalendarEvent.path,
  operations.joinWorkspace.path,
  operations.respondToWorkspaceInvite.path,
])

/** What can be answered only once: a second answer is refused because the first has arrived. */
const ANSWERED_ONCE: ReadonlySet<string> = new Set([
  operations.respondToWorkspaceInvite.path,
  operations.resolveWorkspaceJoinRequest.path,
])
const isAnswered = (error: unknown) =>
  isApiError(error) &&
  (error.code === 'not_found' || error.business_code === 'workspace_join_request_no_longer_pending')

/** The records that can be read where they are changed. */
const READABLE: ReadonlySet<string> = new Set(
  Object.values(operations)
    .filter(({ method }) => method === 'GET')
    .map(({ path }) => path),
)

/** Who has deleted their account has no sign-in any more. */
const isGone = (error: unknown, url: string) =>
  isApiError(error) &&
  (error.code === 'not_found' || (error.code === 'unauthenticated' && url === operations.deleteCurrentUser.path))

const isLost = (result: CallResult) => 'error' in result && isUnanswered(result.error)

/** A file that is attached twice is there twice. */
const attachesFiles = (body: unknown): boolean =>
  typeof body === 'object' &&
  body !== null &&
  ('linking_attachments' in body || ('content' in body && attachesFiles(body.content)))

/**
 * The page's client, which finds out whether a change without an answer was made, before it counts as failed: it looks
 * at the record, or sends the change once more where the record doesn't show it.
 */
export function settleChanges(client: ApiClient): ApiClient {
  /** Deletions of which nobody knows whether they were done. */
  const lostDeletions = new Set<string>()

  const repeatable =
    (send: Send): Send =>
    async (options) => {
      const sentAt = performance.now()
      const result = await send(options)
      if (!isLost(result)) return result
      const isOnce = ANSWERED_ONCE.has(options.url)
      if (READABLE.has(options.url) && !isOnce) {
        const { url, path } = options
        const stored = await client.get({ url, path, signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS) })
        const isDone = 'data' in stored ? isStored(options.body, stored.data) : false
        if (isDone !== undefined) return isDone ? stored : result
      }
      // Later ones of the same record no longer wait for it by then, and would be undone.
      if (attachesFiles(options.body) || performance.now() - sentAt > PATIENCE_MS) return result
      const again = await send(options)
      if (!('error' in again)) return again
      return isOnce && isAnswered(again.error) ? { response: again.response } : result
    }

  /** Who repeats a deletion whose answer was lost is told that it is done, not that there is no such record. */
  async function remove(options: Options): Promise<CallResult> {
    const deletion = fillPath(options.url, options.path) + JSON.stringify(options.body)
    const result = await client.delete(options)
    if (!('error' in result)) lostDeletions.delete(deletion)
    else if (isLost(result)) {
      // Twice does no harm.
      const isRepeated = lostDeletions.has(deletion)
      lostDeletions.add(deletion)
      if (!isRepeated) return remove(options)
    } else if (isGone(result.error, options.url) && lostDeletions.has(deletion)) {
      return { response: result.response }
    }
    return result
  }

  const settled =
    (send: Send): Send =>
    async ({ throwOnError, ...options }) => {
      const result = await send(options)
      if (throwOnError && 'error' in result) throw result.error
      return result
    }
  const either =
    (send: Send, other: Send): Send =>
    (options) =>
      REPEATABLE.has(options.url) ? repeatable(send)(options) : other(options)
  return {
    ...client,
    post: settled(either(client.post, client.post)),
    put: settled(repeatable(client.put)),
    patch: settled(repeatable(client.patch)),
    delete: settled(either(client.delete, remove)),
  }
}
