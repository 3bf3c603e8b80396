/*
 * Binds the notification operations of the API to a workspace: paged and single reads, and a
 * change of preference that shows at once. The reads pass optional settings through to the shared
 * query hooks.
 */
import type { Id, NotificationPreference } from '~/api/index.ts'
import type { PagedQuerySettings, QuerySettings } from '../../core/query/settings.ts'
import { useApiMutation, useApiPages, useApiQuery } from '../../core/query/useOperation.ts'

export const useNotificationsQuery = (
  workspaceId: Id,
  query?: { page_size?: number },
  settings?: PagedQuerySettings<'listInAppNotifications'>,
) => useApiPages('listInAppNotifications', { path: { workspace_id: workspaceId }, query }, settings)

export const useNotificationStats = (workspaceId: Id, settings?: QuerySettings<'getInAppNotificationStats'>) =>
  useApiQuery('getInAppNotificationStats', { path: { workspace_id: workspaceId } }, settings)

export const useNotificationPreferences = (workspaceId: Id, settings?: QuerySettings<'listNotificationPreferences'>) =>
  useApiQuery('listNotificationPreferences', { path: { workspace_id: workspaceId } }, settings)

/**
 * Topic and channel together identify a preference; its other fields are what a change may alter.
 */
const isSamePair = (a: NotificationPreference, b: NotificationPreference) =>
  a.topic === b.topic && a.channel === b.channel

export function useSetNotificationPreference(workspaceId: Id) {
  const path = { workspace_id: workspaceId }
  return useApiMutation(
    'setNotificationPreference',
    {
      // Puts the new preference into the cached list ahead of the answer. Filtering first keeps
      // one entry for each pair, and the changed entry moves to the end, so the list's order
      // carries no meaning.
      showEarly: (early, { body }) =>
        early.update('listNotificationPreferences', { path }, (list) => [
          ...list.filter((each) => !isSamePair(each, body)),
          body,
        ]),
    },
    { path },
  )
}
