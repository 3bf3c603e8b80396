/*
 * Drives the cache operations against a service whose answers the test releases by hand, so that a
 * write can be placed before or during a read. An observer of the query library plays the screen:
 * subscribing starts a read where data is missing, and unsubscribing lets a removed entry go.
 * Requests are counted through `waiting`, whose index is the order of sending. The list tests seed
 * the cache directly and need no answers.
 */
import { QueryClient, QueryObserver } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { operationCaches } from './caches.ts'
import { createApiClient } from './index.ts'
import { PAGED_QUERY_DEFAULTS, pagedQueries, queries } from './queries.ts'
import type { ProjectStatus, Task, TaskStatus } from './records.ts'

const path = { workspace_id: 'w1', task_id: 't1' }
const titled = (title: string) => ({ id: 't1', title }) as Task

/** A service that answers when the test says so. */
function createSlowService() {
  const waiting: ((body: object) => void)[] = []
  const client = createApiClient('https://api.test', {
    fetch: (_, { signal } = {}) =>
      new Promise((resolve, reject) => {
        // Releasing an answer after its read was aborted has no effect, since the promise is
        // already rejected.
        waiting.push((body) => resolve(Response.json(body)))
        signal?.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')))
      }),
  })
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false } } })
  // Reads and writes must share one client, as the keys of both are built with it.
  return { client, cache, caches: operationCaches(client, cache), waiting }
}

test('a read that began before a change never brings the old value back', async () => {
  const { client, cache, caches, waiting } = createSlowService()
  const observer = new QueryObserver(cache, queries.fetchTask({ client, path }))
  const shown: (string | undefined)[] = []
  // Notes a title when it differs from the last one noted, so even a brief return to the old value
  // would leave an extra entry.
  observer.subscribe(({ data }) => void (data?.title !== shown.at(-1) && shown.push(data?.title)))
  await expect.poll(() => waiting.length).toBe(1)
  waiting[0]!(titled('old'))
  await expect.poll(() => shown.at(-1)).toBe('old')

  void observer.refetch()
  await expect.poll(() => waiting.length).toBe(2)
  caches.update('fetchTask', { path }, (task) => ({ ...task, title: 'new' }))
  waiting[1]!(titled('old'))
  // The write cancelled the second read and began a third, so the answer just released is dropped.
  // Without that, the title would fall back to 'old'.
  await expect.poll(() => waiting.length).toBe(3)
  waiting[2]!(titled('new'))
  await expect.poll(() => observer.getCurrentResult().isFetching).toBe(false)
  expect(shown).toEqual(['old', 'new'])
})

test('a change during the first load is read after it', async () => {
  const { client, cache, caches, waiting } = createSlowService()
  const observer = new QueryObserver(cache, queries.fetchTask({ client, path }))
  observer.subscribe(() => {})
  await expect.poll(() => waiting.length).toBe(1)
  // With no data yet the updater isn't called and the entry stays empty. The running load is left
  // to finish, and a repeat follows once it has settled.
  caches.update('fetchTask', { path }, () => titled('new'))
  waiting[0]!(titled('old'))
  await expect.poll(() => waiting.length).toBe(2)
  waiting[1]!(titled('new'))
  await expect.poll(() => observer.getCurrentResult().data?.title).toBe('new')
})

test('an item changes on every page that shows it, and goes from them all', () => {
  const { client, cache, caches } = createSlowService()
  const pages = [
    { items: [titled('a'), { ...titled('b'), id: 't2' }], page: 1, page_size: 2, total: 3, has_next: true },
    { items: [{ ...titled('c'), id: 't3' }], page: 2, page_size: 2, total: 3, has_next: false },
  ]
  const options = { ...pagedQueries.listTasks({ client, path, query: { team_id: 'x' } }), ...PAGED_QUERY_DEFAULTS }
  cache.setQueryData(options.queryKey, { pages, pageParams: [1, 2] })
  // Names no `team_id`, yet finds the entry cached with `team_id: 'x'`.
  const list = { path: { workspace_id: 'w1' } }
  caches.updateItems('listTasks', list, (task) => (task.id === 't1' ? titled('changed') : task))
  const [changed] = caches.get('listTasks', list)
  expect(changed?.pages[0]?.items[0]?.title).toBe('changed')
  // Compares identity: a page in which no item changed is handed back as the same object.
  expect(changed?.pages[1]).toBe(pages[1])
  caches.updateItems('listTasks', list, (task) => (task.id === 't2' ? undefined : task))
  expect(caches.get('listTasks', list)[0]?.pages.flatMap(({ items }) => items.map(({ id }) => id))).toEqual([
    't1',
    't3',
  ])
})

test('a deleted record is taken out of the lists of its kind alone', () => {
  const { caches } = createSlowService()
  const workspace = { path: { workspace_id: 'w1' } }
  // The id `s1` is in both lists, so a removal by id alone would empty this one too. It is a bare
  // array, while the task statuses are wrapped in `items`; both shapes must work.
  const projectStatuses = [{ id: 's1' }] as ProjectStatus[]
  const items = [{ id: 's1' }, { id: 's2' }] as TaskStatus[]
  caches.set('listTaskStatuses', workspace, { items, capabilities: { can_create: true } })
  caches.set('listProjectStatuses', workspace, projectStatuses)
  // The operation's path without its last parameter names the collection, and the remaining
  // `workspace_id` picks the lists in it.
  caches.dropDeleted('deleteTaskStatus', { workspace_id: 'w1', task_status_id: 's1' })
  expect(caches.get('listTaskStatuses', workspace)).toMatchObject([{ items: [{ id: 's2' }] }])
  expect(caches.get('listProjectStatuses', workspace)).toEqual([projectStatuses])
  caches.dropDeleted('deleteProjectStatus', { workspace_id: 'w1', project_status_id: 's1' })
  expect(caches.get('listProjectStatuses', workspace)).toEqual([[]])
})

test('a removed entry goes with the last that shows it', () => {
  const { client, cache, caches, waiting } = createSlowService()
  const { queryKey, ...options } = queries.fetchTask({ client, path })
  const key = [...queryKey]
  cache.setQueryData(key, titled('deleted'))
  // Infinite `staleTime` keeps the seeded entry from being read on subscribing, so a request could
  // come from the invalidation alone.
  const observer = new QueryObserver(cache, { ...options, queryKey: key, staleTime: Infinity })
  const leave = observer.subscribe(() => {})
  // With an observer attached the entry is marked and kept; its removal waits until the observer
  // count falls to zero.
  caches.remove('fetchTask', { path })
  caches.invalidate(['fetchTask'], { path: { workspace_id: path.workspace_id } })
  expect(observer.getCurrentResult().data).toEqual(titled('deleted'))
  leave()
  expect(cache.getQueryData(key)).toBeUndefined()
  expect(waiting).toEqual([])
})
