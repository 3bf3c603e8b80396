import type { QueryClient, QueryKey } from '@tanstack/react-query'
import { defaultClient, type ApiClient } from './client.ts'
import { operationIds } from './endpoints.ts'
import type { AnswerOf } from './operation.ts'
import { operations, type OperationId, type Operations } from './operations.ts'
import {
  buildQueryKey,
  getCachedQueries,
  removeCachedQuery,
  setCachedQuery,
  updateCachedQueries,
  type ApiQueryKey,
  type CachedOf,
  type KeyParts,
} from './queries.ts'

type Filter<Id extends OperationId> = Pick<KeyParts<Id>, 'path' | 'query'>
type ItemOf<Id extends OperationId> = AnswerOf<Operations[Id]> extends { items: (infer Item)[] } ? Item : never
/** Gives `undefined` to leave the entry as it is. */
type Update<Data> = (cached: Data) => Data | undefined

/** Still on screen, where reading them again could only fail. */
const deletedRecords = new WeakSet<object>()
export const isOfDeletedRecord = (query: object): boolean => deletedRecords.has(query)

/** The operations whose paths have the parameter, which is all that a filter for several of them may name. */
type Invalidated<Ids extends readonly OperationId[]> = Filter<Ids[number]>

/** A change of what is cached under the keys that a filter finds. */
type Write = <Data>(key: ApiQueryKey, update: Update<Data>) => void

/** The two ways to say what changes in the page's copies; `write` does it. */
export function cacheUpdates(client: ApiClient, write: Write) {
  function update<const Id extends OperationId>(id: Id, filter: Filter<Id>, updater: Update<CachedOf<Id>>): void {
    write(buildQueryKey(id, { ...filter, client } as KeyParts<Id>), updater)
  }

  /** Maps every item of a list, on all its pages; what `change` gives nothing for is taken out. */
  function updateItems<const Id extends OperationId>(
    id: Id,
    filter: Filter<Id>,
    change: (item: ItemOf<Id>) => ItemOf<Id> | undefined,
  ): void {
    const mapItems = <Page extends { items: ItemOf<Id>[] }>(page: Page): Page => {
      const items = page.items.map(change)
      // An untouched page stays the same object, so that nothing that shows it is drawn again.
      return items.every((item, index) => item === page.items[index])
        ? page
        : { ...page, items: items.filter((item) => item !== undefined) }
    }
    update(id, filter, (cached) => {
      const list = cached as { items: ItemOf<Id>[] } | { pages: { items: ItemOf<Id>[] }[] }
      return ('pages' in list ? { ...list, pages: list.pages.map(mapItems) } : mapItems(list)) as CachedOf<Id>
    })
  }

  return { update, updateItems }
}

export type CacheUpdates = ReturnType<typeof cacheUpdates>

type Listed = { id: string }[] | { items: { id: string }[] } | { pages: Listed[] }

function withoutItem<List extends Listed>(list: List, itemId: string): List {
  const isOther = ({ id }: { id: string }) => id !== itemId
  if (Array.isArray(list)) return list.filter(isOther) as List
  if ('pages' in list) return { ...list, pages: list.pages.map((page) => withoutItem(page, itemId)) }
  return { ...list, items: list.items.filter(isOther) }
}

/**
 * Reads again what is being read: such a read may have begun before a change, and bring the old value back. A first load
 * can't be interrupted, and "Load more" should still bring its page.
 */
export function repeatReads(cache: QueryClient, queryKey: QueryKey): void {
  for (const query of cache.getQueryCache().findAll({ queryKey, fetchStatus: 'fetching' })) {
    const again = () => cache.invalidateQueries({ queryKey: query.queryKey, exact: true })
    if (query.state.data === undefined || query.state.fetchMeta?.fetchMore) void query.promise?.then(again, again)
    else void again()
  }
}

/**
 * Keeps what is cached of the service's answers in step with a change, typed by the operation table. A filter reaches
 * every query that has its values, whatever else these name; queries without data stay without.
 *
 *     const caches = operationCaches(client, cache)
 *     caches.update('fetchTask', { path: { workspace_id, task_id } }, (task) => ({ ...task, title }))
 *     caches.updateItems('listTasks', { path: { workspace_id } }, (item) => (item.id === task.id ? task : item))
 *     caches.invalidate(['listTasks', 'searchTasks'], { path: { workspace_id } })
 *
 * The reads that a write meets are done again. Don't write a stream's events this way, or reads never come to an end;
 * they have `updateCachedQueries`.
 */
export function operationCaches(client: ApiClient = defaultClient, cache: QueryClient) {
  const keyOf = <Id extends OperationId>(id: Id, filter: Filter<Id> = {}) =>
    buildQueryKey(id, { ...filter, client } as KeyParts<Id>)

  /** The key under which a read of just these parts stands. */
  const exactKeyOf = <Id extends OperationId>(id: Id, options: Filter<Id>) =>
    buildQueryKey(id, { ...options, client } as KeyParts<Id>, ['paged', 'cursor'].includes(operations[id].kind))

  return {
    ...cacheUpdates(client, <Data>(key: ApiQueryKey, update: Update<Data>) => {
      updateCachedQueries<Data>(cache, key, (cached) => (cached === undefined ? undefined : update(cached)))
      repeatReads(cache, key)
    }),

    /** Writes one entry, which is made when it isn't there. The options are those of the read, `query` included. */
    set<const Id extends OperationId>(id: Id, options: Filter<Id>, data: CachedOf<Id>): void {
      const key = exactKeyOf(id, options)
      setCachedQuery<CachedOf<Id>>(cache, key, data)
      repeatReads(cache, key)
    },

    /** The data of all matching entries that have some. */
    get: <const Id extends OperationId>(id: Id, filter: Filter<Id>): CachedOf<Id>[] =>
      getCachedQueries<CachedOf<Id>>(cache, keyOf(id, filter)).flatMap(([, data]) =>
        data === undefined ? [] : [data],
      ),

    /** Reads what is on screen again, and the rest when it is next shown. */
    invalidate<const Ids extends readonly OperationId[]>(ids: Ids, filter: Invalidated<Ids>): void {
      for (const id of ids) {
        const queryKey = keyOf(id, filter as Filter<OperationId>)
        void cache.invalidateQueries({ queryKey, predicate: (query) => !isOfDeletedRecord(query) })
      }
    },

    /** The same, lasting until it has arrived: for a change that isn't done before its result shows. */
    readAgain: <const Id extends OperationId>(id: Id, filter: Filter<Id>): Promise<void> =>
      cache.invalidateQueries({ queryKey: keyOf(id, filter) }),

    /** While the entry is on screen it stays: a page that is being left would ask for the deleted record once more. */
    remove<const Id extends OperationId>(id: Id, options: Filter<Id>): void {
      const key = exactKeyOf(id, options)
      const queries = cache.getQueryCache()
      const query = queries.find({ queryKey: key })
      if (!query?.getObserversCount()) return removeCachedQuery(cache, key)
      deletedRecords.add(query)
      const stop = queries.subscribe((event) => {
        if (event.query !== query || query.getObserversCount() > 0) return
        stop()
        removeCachedQuery(cache, key)
      })
    },

    /**
     * Takes the record that an operation has deleted out of its collection's lists. Until they have been read again
     * one could still open it there, or delete it once more.
     */
    dropDeleted(id: OperationId, path: Record<string, string>): void {
      const [, collection, parameter] = /^(.+)\/\{(\w+)\}$/.exec(operations[id].path) ?? []
      if (!parameter) return
      const { [parameter]: itemId, ...parent } = path
      for (const list of operationIds) {
        if (operations[list].path !== collection || operations[list].method !== 'GET') continue
        updateCachedQueries<Listed>(
          cache,
          keyOf(list, { path: parent }),
          (cached) => cached && withoutItem(cached, itemId!),
        )
      }
    },

    /** Stops the reads under way, whose answers would take back what is written next. */
    async stopReads<const Id extends OperationId>(id: Id, filter: Filter<Id>): Promise<void> {
      await cache.cancelQueries({ queryKey: keyOf(id, filter), predicate: ({ state }) => state.data !== undefined })
    },
  }
}

export type OperationCaches = ReturnType<typeof operationCaches>
