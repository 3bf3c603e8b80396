import { onlineManager, type Query, type QueryClient } from '@tanstack/react-query'
import { isUnanswered } from '~/api/index.ts'
import { isOfDeletedRecord } from '~/api/caches.ts'
import { hasLostAccess } from './lostAccess.ts'

/** How long other changes hold up the read after a lost answer, in ms. */
const PATIENCE_MS = 10_000
/** The line that lost the answer may lose the reads after it: how long to wait before the next try, in ms. */
const TRY_AGAIN_MS = { first: 2_000, longest: 60_000 }

/** What comes back up to date with the window. */
const followsTheService = (query: Query) =>
  !isOfDeletedRecord(query) && query.observers.every(({ options }) => options.refetchOnWindowFocus !== false)

const isUnread = (query: Query) =>
  query.isActive() && query.state.isInvalidated && isUnanswered(query.state.error) && followsTheService(query)

/**
 * A change whose answer was lost may be stored or not, and one of a record that is gone was made to an old copy: the page
 * reads what it shows again, once no other change is on its way. A read of what is on screen is tried until it has an
 * answer: it may bring what the user has just written.
 */
export function readAfterLostAnswers(cache: QueryClient): void {
  let waiting: ReturnType<typeof setTimeout> | undefined
  let again: ReturnType<typeof setTimeout> | undefined
  let delay = TRY_AGAIN_MS.first

  function read(): void {
    clearTimeout(waiting)
    waiting = undefined
    void cache.invalidateQueries({ predicate: followsTheService })
  }

  async function tryAgain(): Promise<void> {
    again = undefined
    delay = Math.min(2 * delay, TRY_AGAIN_MS.longest)
    await cache.invalidateQueries({ predicate: isUnread })
    if (again === undefined) delay = TRY_AGAIN_MS.first
  }

  cache.getMutationCache().subscribe((event) => {
    if (event.type !== 'updated' || event.mutation.state.status === 'pending') return
    const { error } = event.mutation.state
    if (isUnanswered(error) || hasLostAccess(error)) waiting ??= setTimeout(read, PATIENCE_MS)
    if (waiting !== undefined && cache.isMutating() === 0) read()
  })
  cache.getQueryCache().subscribe((event) => {
    if (event.type !== 'updated' || event.action.type !== 'error' || !isUnread(event.query)) return
    // What couldn't be shown at all says so, and offers another try. The network brings all up to date when it returns.
    if (event.query.state.data !== undefined && onlineManager.isOnline()) again ??= setTimeout(tryAgain, delay)
  })
}
