/*
 * Checks how the cached notification pages and counters change when a notification arrives or is
 * marked. Each test starts from a fresh QueryClient filled by hand under the same keys that the
 * API queries use, so no request is needed. The fixture has two pages of two, d c and b a, of
 * which c is already seen.
 */
import { QueryClient, type InfiniteData } from '@tanstack/react-query'
import { beforeEach, expect, test } from 'vitest'
import { createApiClient, type InAppNotification, type PagedResponse } from '~/api/index.ts'
import { buildQueryKey } from '~/api/queries.ts'
import { notificationCaches } from './notificationCaches.ts'

const client = createApiClient('https://api.test')
const path = { workspace_id: 'w1' }
/**
 * The last argument asks for the key of the paged query, whose data holds pages and pageParams;
 * the counters sit under a plain key.
 */
const listKey = buildQueryKey('listInAppNotifications', { client, path }, true)
const statsKey = buildQueryKey('getInAppNotificationStats', { client, path })

const notification = (id: string, has_seen = false): InAppNotification => ({
  id,
  name: 'task_assigned',
  created_at: '2026-01-05T08:00:00Z',
  has_seen,
  has_read: false,
  data: { type: 'task_assigned', task_id: 't1', task_title: 'Plan' },
})

let cache: QueryClient
let notifications: ReturnType<typeof notificationCaches>
beforeEach(() => {
  cache = new QueryClient()
  notifications = notificationCaches(client, cache)
  const page = (number: number, items: InAppNotification[]) => ({ items, page: number, page_size: 2, total: 4 })
  cache.setQueryData(listKey, {
    pages: [
      { ...page(1, [notification('d'), notification('c', true)]), has_next: true },
      { ...page(2, [notification('b'), notification('a')]), has_next: false },
    ],
    pageParams: [1, 2],
  })
  cache.setQueryData(statsKey, { unread_count: 4, unseen_count: 1 })
})

const pages = () =>
  cache.getQueryData<InfiniteData<PagedResponse<InAppNotification>>>(listKey)!.pages.map((page) => ({
    ids: page.items.map(({ id }) => id).join(''),
    total: page.total,
    has_next: page.has_next,
  }))

test('a new notification comes first and pushes the last one out, once', () => {
  // The first round makes the items e d c b a. Two pages of two hold e d and c b, so a drops out,
  // and as 2 + 2 is less than the new total of 5, the last page now has a next one. The second
  // round finds e and changes nothing.
  for (let time = 0; time < 2; time += 1) notifications.add('w1', notification('e'))
  expect(pages()).toEqual([
    { ids: 'ed', total: 5, has_next: true },
    { ids: 'cb', total: 5, has_next: true },
  ])
  expect(cache.getQueryData(statsKey)).toEqual({ unread_count: 5, unseen_count: 2 })
})

test('only what was unseen counts as newly seen, and no counter falls below 0', () => {
  // c was seen before and x is in no page, so the counter stays at 1.
  notifications.markSeen('w1', ['c', 'x'])
  expect(cache.getQueryData(statsKey)).toEqual({ unread_count: 4, unseen_count: 1 })
  // Two items turn seen while the counter stands at 1, so it would reach -1 and is held at 0.
  notifications.markSeen('w1', ['d', 'b'])
  notifications.markRead('w1', ['a'])
  expect(cache.getQueryData(statsKey)).toEqual({ unread_count: 3, unseen_count: 0 })
})
