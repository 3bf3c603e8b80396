/*
 * Changes the cached notification lists and their counters in place when notifications arrive or
 * are marked. The returned functions take a workspace id and work on that workspace's entries.
 * Additions and marks look at the cached items first and let the counters follow what really
 * changed, so a repeated event for a cached item doesn't count twice. Where events may have been
 * missed, readAgain invalidates both instead.
 */
import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import { operationCaches } from '~/api/caches.ts'
import type { ApiClient, Id, InAppNotification, NotificationStats } from '~/api/index.ts'
import type { CachedOf } from '~/api/queries.ts'
import { useApiClient } from '../../core/query/ApiProvider.tsx'

type NotificationPages = CachedOf<'listInAppNotifications'>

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
    // Pages d c and b, of size 2 and total 3, become e d and c b with total 4. For the second, 2 +
    // 2 is not below 4, so nothing follows. When the pages were full, the last item falls off and
    // has_next turns true.
    return { ...page, items: own, total, has_next: start + own.length < total }
  })
  return { ...data, pages }
}

/** Keeps the lists of notifications and their counters true without asking the service again. */
export function notificationCaches(client: ApiClient, cache: QueryClient) {
  const caches = operationCaches(client, cache)
  const listOf = (workspace_id: Id) => ({ path: { workspace_id } })
  // Merges the partial result, so a change to one counter keeps the other.
  const count = (workspace_id: Id, change: (stats: NotificationStats) => Partial<NotificationStats>) =>
    caches.update('getInAppNotificationStats', listOf(workspace_id), (stats) => ({ ...stats, ...change(stats) }))
  const isKnown = (workspaceId: Id, id: Id) =>
    caches
      .get('listInAppNotifications', listOf(workspaceId))
      .some((data) => itemsOf(data).some((each) => each.id === id))

  const mark = (flag: 'has_seen' | 'has_read', counter: keyof NotificationStats) => (workspaceId: Id, ids: Id[]) => {
    // A set, so an id found in several cached lists lowers the counter once.
    const changed = new Set<Id>()
    caches.updateItems('listInAppNotifications', listOf(workspaceId), (item) => {
      // Items that already have the flag are returned untouched and not counted, which makes
      // marking them twice harmless.
      if (item[flag] || !ids.includes(item.id)) return item
      changed.add(item.id)
      return { ...item, [flag]: true }
    })
    if (changed.size) count(workspaceId, (stats) => ({ [counter]: Math.max(0, stats[counter] - changed.size) }))
  }

  return {
    isKnown,
    /** After a time in which nobody has told of new ones. */
    readAgain: (workspaceId: Id) =>
      caches.invalidate(['getInAppNotificationStats', 'listInAppNotifications'], listOf(workspaceId)),
    add(workspaceId: Id, notification: InAppNotification): void {
      // Has to be read before the update below, which puts the notification in and would make this
      // true for new ones as well.
      const known = isKnown(workspaceId, notification.id)
      caches.update('listInAppNotifications', listOf(workspaceId), (data) =>
        itemsOf(data).some(({ id }) => id === notification.id) ? undefined : prependNotification(data, notification),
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
