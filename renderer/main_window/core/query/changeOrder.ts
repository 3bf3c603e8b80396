import { fillPath, operations, type ApiClient, type CallResult } from '~/api/index.ts'

type Options = Parameters<ApiClient['delete']>[0]

/** How long a change waits for an earlier one that hangs, in ms. */
export const PATIENCE_MS = 10_000

/** The requests that don't simply wait for those of their own address, by path. `null` waits for nothing. */
const QUEUES = new Map<string, string | null>([
  // It sets the status, too.
  [operations.reorderTask.path, operations.updateTask.path],
  [operations.addTaskCommentReaction.path, operations.removeTaskCommentReaction.path],
  [operations.addProjectCommentReaction.path, operations.removeProjectCommentReaction.path],
  [operations.dismissEntitySuggestion.path, operations.fetchEntitySuggestions.path],
  [operations.restoreEntitySuggestion.path, operations.fetchEntitySuggestions.path],
  // Only the latest matters, and an older one that arrives late is followed soon.
  [operations.updateFileCursor.path, null],
  // Its page undoes each refused change by itself, and counts on their being sent at once.
  [operations.updateCalendarSettings.path, null],
])

/**
 * The page's client, whose changes of one record reach the service in the order in which they were made. What creates a
 * record goes at once. A page that goes sends all that waits.
 */
export function orderChanges(client: ApiClient): ApiClient {
  /** Each address's latest change, until it makes way for the next one. */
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

  async function send(queue: string | null, options: Options, call: ApiClient['delete']): Promise<CallResult> {
    if (queue === null) return call(options)
    const address = fillPath(queue, options.path)
    const before = latest.get(address)
    const { promise: isOver, resolve: makeWay } = Promise.withResolvers<void>()
    latest.set(address, isOver)
    underWay.add(makeWay)
    if (before && !isPageGoing) await before
    const patience = setTimeout(makeWay, PATIENCE_MS)
    try {
      return await call(options)
    } finally {
      clearTimeout(patience)
      makeWay()
      underWay.delete(makeWay)
      if (latest.get(address) === isOver) latest.delete(address)
    }
  }

  const inOrder =
    (call: ApiClient['delete']): ApiClient['delete'] =>
    (options) => {
      const queue = QUEUES.get(options.url)
      return send(queue === undefined ? options.url : queue, options, call)
    }

  return {
    ...client,
    post: (options) => (QUEUES.has(options.url) ? inOrder(client.post)(options) : client.post(options)),
    put: inOrder(client.put),
    patch: inOrder(client.patch),
    delete: inOrder(client.delete),
  }
}
