import type { Query, QueryClient } from '@tanstack/react-query'

/**
 * What couldn't be read is tried again by itself: with the window's return, with the network, every half a minute. The
 * failure stays in view until that has an answer; only who presses something for another try sees it load.
 */
export function keepFailures(cache: QueryClient): void {
  const failures = new WeakMap<Query, Error>()
  cache.getQueryCache().subscribe((event) => {
    if (event.type !== 'updated') return
    const { query, action } = event
    if (action.type === 'error') failures.set(query, action.error)
    const failure = failures.get(query)
    if (action.type !== 'fetch' || !failure || query.state.data !== undefined) return
    // Whatever way that took.
    if (window.event?.type !== 'click') query.setState({ error: failure, status: 'error' })
  })
}
