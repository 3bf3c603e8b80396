/*
 * Checks the query keys, paging, cache filters and mutations against a client whose `fetch` is a
 * stub. The stub records each address in `requested`, which the tests share and must empty before
 * they count.
 */
import { InfiniteQueryObserver, QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { createApiClient } from './index.ts'
import {
  buildQueryKey,
  getCachedQueries,
  mutations,
  PAGED_QUERY_DEFAULTS,
  pagedQueries,
  queries,
  setCachedQuery,
  updateCachedPages,
  updateCachedQueries,
} from './queries.ts'

const requested: string[] = []
const client = createApiClient('https://api.test', {
  // Answers page 1 with `has_next` true and page 2 with false, so a list ends after two pages.
  fetch: async (input) => {
    const url = new URL(input as string)
    requested.push(url.pathname + url.search)
    const page = Number(url.searchParams.get('page'))
    return Response.json({ items: [{ id: `t${page}` }], page, has_next: page < 2 })
  },
})
const path = { workspace_id: 'w1' }

test('a key holds what tells one read from another, and the caller’s own records', () => {
  const task = { workspace_id: 'w1', task_id: 't1' }
  const [key] = queries.fetchTask({ client, path: task }).queryKey
  expect(key).toEqual({ _id: 'fetchTask', baseUrl: 'https://api.test', path: task })
  // `toBe` asks for the caller's own object, not an equal copy.
  expect(key.path).toBe(task)
})

test('pages follow one another until the last, and the key stays without them', async () => {
  const cache = new QueryClient()
  const options = { ...pagedQueries.listTasks({ client, path, query: { team_id: 'a' } }), ...PAGED_QUERY_DEFAULTS }
  const observer = new InfiniteQueryObserver(cache, options)
  requested.length = 0
  // Nothing subscribes to the observer, so the requests come only from these two calls: the first
  // reads page 1, the second page 2.
  await observer.refetch()
  await observer.fetchNextPage()
  expect(requested).toEqual(['/api/workspaces/w1/tasks?team_id=a&page=1', '/api/workspaces/w1/tasks?team_id=a&page=2'])
  expect(observer.getCurrentResult().hasNextPage).toBe(false)
  // The page number appears in the addresses but not in the key, so all pages stay under one
  // entry.
  expect(options.queryKey[0].query).toEqual({ team_id: 'a' })
})

test('a filter reaches plain and paged reads alike, one marked as paged only these', () => {
  const cache = new QueryClient()
  setCachedQuery(cache, buildQueryKey('listTasks', { client, path, query: { team_id: 'a' } }), 'plain')
  setCachedQuery(cache, buildQueryKey('listTasks', { client, path }, true), 'paged')
  setCachedQuery(cache, buildQueryKey('listTasks', { client, path: { workspace_id: 'w2' } }), 'elsewhere')
  // The filter has no query, yet it finds the entry with `team_id`; the one of workspace w2
  // differs in its path and is left out.
  const found = (paged: boolean) =>
    getCachedQueries(cache, buildQueryKey('listTasks', { client, path }, paged)).map(([, data]) => data)
  expect(found(false)).toEqual(['plain', 'paged'])
  expect(found(true)).toEqual(['paged'])
})

test('an updater that returns nothing makes no data', () => {
  const cache = new QueryClient()
  const key = buildQueryKey('listTasks', { client, path }, true)
  const keep = (data: unknown) => data
  setCachedQuery(cache, key, keep)
  updateCachedQueries(cache, key, keep)
  updateCachedPages(cache, key, keep)
  // The updaters are given `undefined` and return it, and not even an empty entry may come of
  // that.
  expect(cache.getQueryCache().getAll()).toEqual([])
})

test('a path in a mutation’s variables replaces the whole path of its options', async () => {
  requested.length = 0
  const { mutationFn } = mutations.updateTask({ client, path: { workspace_id: 'w1', task_id: 't1' } })
  await mutationFn({ body: {} })
  // Were the paths merged, `workspace_id` would come from the options and the call would succeed.
  // It fails before anything is fetched, so `requested` holds only the first call.
  await expect(mutationFn({ path: { task_id: 't2' } as never, body: {} })).rejects.toThrow('workspace_id')
  expect(requested).toEqual(['/api/workspaces/w1/tasks/t1'])
})
