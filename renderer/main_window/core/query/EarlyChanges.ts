import {
  defaultScheduler,
  matchQuery,
  notifyManager,
  replaceEqualDeep,
  type Query,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query'
import { isUnanswered, type ApiClient } from '~/api/index.ts'
import { cacheUpdates, repeatReads, type CacheUpdates } from '~/api/caches.ts'

/** How one change looks under the keys that a filter finds. */
interface Layer {
  queryKey: QueryKey
  change: (cached: unknown) => unknown
}

/**
 * Changes that show before the service has answered. As long as one is on its way it lies over whatever is written to the
 * page's copies: the answers to others, and reads that don't know of it yet.
 */
export class EarlyChanges {
  readonly #cache: QueryClient
  readonly #shown = new Set<Layer[]>()
  /** What each copy was before early changes were laid over it, and since. */
  readonly #covered = new WeakMap<Query, { before: unknown; since: unknown }>()
  #isWriting = false

  constructor(cache: QueryClient) {
    this.#cache = cache
    cache.getQueryCache().subscribe((event) => {
      if (event.type === 'updated' && event.action.type === 'success') this.#cover(event.query)
    })
  }

  /** Shows what `show` writes until `send` has been answered; a refusal is undone by reading again. */
  async during<Answer>(
    client: ApiClient,
    show: (caches: CacheUpdates) => void,
    send: () => Promise<Answer>,
  ): Promise<Answer> {
    const layers: Layer[] = []
    show(cacheUpdates(client, (queryKey, change) => layers.push({ queryKey, change: change as Layer['change'] })))
    this.#shown.add(layers)
    // A second press of the same switch must find it as the first has left it.
    notifyManager.setScheduler(queueMicrotask)
    for (const { queryKey } of layers) this.#cache.getQueryCache().findAll({ queryKey }).forEach(this.#cover)
    notifyManager.setScheduler(defaultScheduler)
    try {
      const answer = await send()
      this.#shown.delete(layers)
      for (const { queryKey } of layers) repeatReads(this.#cache, queryKey)
      return answer
    } catch (error) {
      this.#shown.delete(layers)
      for (const { queryKey } of layers) {
        // Without a line nothing else would show that it wasn't made.
        if (isUnanswered(error)) this.#cache.getQueryCache().findAll({ queryKey }).forEach(this.#uncover)
        void this.#cache.invalidateQueries({ queryKey })
      }
      throw error
    }
  }

  #cover = (query: Query): void => {
    const { data } = query.state
    if (data === undefined || this.#isWriting) return
    const covered = [...this.#shown]
      .flat()
      .filter(({ queryKey }) => matchQuery({ queryKey }, query))
      .reduce((latest, { change }) => change(latest) ?? latest, data)
    const known = this.#covered.get(query)
    const before = known?.since === data ? known.before : data
    const next = replaceEqualDeep(data, covered)
    if (next !== data) this.#write(query, next)
    this.#covered.set(query, { before, since: query.state.data })
  }

  #uncover = (query: Query): void => {
    const known = this.#covered.get(query)
    if (known?.since !== query.state.data) return
    this.#write(query, known?.before)
    this.#cover(query)
  }

  #write(query: Query, data: unknown): void {
    this.#isWriting = true
    this.#cache.setQueryData(query.queryKey, data, { updatedAt: query.state.dataUpdatedAt })
    this.#isWriting = false
  }
}
