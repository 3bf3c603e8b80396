import { useQueryClient, type InfiniteData, type QueryClient } from '@tanstack/react-query'
import type { ApiClient, Id, InAppNotification, NotificationStats, PagedResponse } from '~/api/index.ts'
import { buildQueryKey, getCachedQueries, mapPageItems, setCachedQuery, updateCachedPages } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'

type NotificationPages = InfiniteData<PagedResponse<InAppNotification>>

const itemsOf = ({ pages }: NotificationPages) => pages.flatMap(({ items }) => items)

/** Puts the notification first and shares the items out again, so that every page keeps its size. */
function prependNotification(data: NotificationPages, notification: InAppNotification): NotificationPages {
  const items = [notification, ...itemsOf(data)]
  let end = 0
  const pages = data.pages.map((page) => {
    const start = end
    end += page.page_size
    const total = page.total + 1
    const own = items.slice(start, end)
    return { ...page, items: own, total, has_next: start + own.length < total }
  })
  return { ...data, pages }
}

/** Keeps the lists of notifications and their counters true without asking the service again. */
export function notificationCaches(client: ApiClient, cache: QueryClient) {
  const listKey = (workspace_id: Id) => buildQueryKey('listInAppNotifications', { client, path: { workspace_id } })
  const count = (workspace_id: Id, change: (stats: NotificationStats) => Partial<NotificationStats>) =>
    setCachedQuery<NotificationStats>(
      cache,
      buildQueryKey('getInAppNotificationStats', { client, path: { workspace_id } }),
      (stats) => stats && { ...stats, ...change(stats) },
    )

  const mark = (flag: 'has_seen' | 'has_read', counter: keyof NotificationStats) => (workspaceId: Id, ids: Id[]) => {
    const changed = new Set<Id>()
    const markItem = (item: InAppNotification) => {
      if (item[flag] || !ids.includes(item.id)) return item
      changed.add(item.id)
      return { ...item, [flag]: true }
    }
    updateCachedPages<NotificationPages>(cache, listKey(workspaceId), (data) => mapPageItems(data, markItem))
    count(workspaceId, (stats) => ({ [counter]: Math.max(0, stats[counter] - changed.size) }))
  }

  return {
    add(workspaceId: Id, notification: InAppNotification): void {
      const holds = (data: NotificationPages) => itemsOf(data).some(({ id }) => id === notification.id)
      const known = getCachedQueries<NotificationPages>(cache, listKey(workspaceId)).some(
        ([, data]) => data && holds(data),
      )
      updateCachedPages<NotificationPages>(cache, listKey(workspaceId), (data) =>
        data && !holds(data) ? prependNotification(data, notification) : data,
      )
      if (known) return
      count(workspaceId, ({ unread_count, unseen_count }) => ({
        unread_count: unread_count + 1,
        unseen_count: unseen_count + 1,
      }))
    },
    markSeen: mark('has_seen', 'unseen_count'),
    markRead: mark('has_read', 'unread_count'),
  }
}

export const useNotificationCache = () => notificationCaches(useApiClient(), useQueryClient())
