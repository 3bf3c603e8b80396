/*
 * Gives a user their own notifications in one workspace, with counts, and keeps their preferences.
 * Rows are narrowed by workspace and by user before use, and both ids are stripped from what the
 * lists return.
 */
import type { Handlers } from './handler.ts'
import { pick, type Viewer } from '../views/viewer.ts'
import { inWorkspace } from './lists.ts'

const notificationsOf = ({ data, user }: Viewer, workspace: { id: string }) =>
  inWorkspace(data.notifications, workspace)
    .filter(({ user_id }) => user_id === user.id)
    .toSorted((a, b) => b.created_at.localeCompare(a.created_at))

export const notificationHandlers = {
  listInAppNotifications: (call) =>
    notificationsOf(call, call.workspace).map(({ user_id: _, workspace_id: __, ...notification }) => notification),

  listNotificationPreferences: ({ data, user, workspace }) =>
    inWorkspace(data.notificationPreferences, workspace)
      .filter(({ user_id }) => user_id === user.id)
      .map((preference) => pick(preference, 'topic', 'channel', 'enabled')),

  setNotificationPreference({ data, user, workspace, body }) {
    // Workspace, user, topic and channel together identify a preference. A row that matches on all
    // four is dropped and the new one appended, so setting the same preference twice leaves one
    // row, and one that was never set is simply added.
    data.notificationPreferences = [
      ...data.notificationPreferences.filter(
        ({ workspace_id, user_id, topic, channel }) =>
          workspace_id !== workspace.id || user_id !== user.id || topic !== body.topic || channel !== body.channel,
      ),
      { ...body, workspace_id: workspace.id, user_id: user.id },
    ]
    return body
  },

  getInAppNotificationStats(call) {
    const all = notificationsOf(call, call.workspace)
    return {
      unread_count: all.filter(({ has_read }) => !has_read).length,
      unseen_count: all.filter(({ has_seen }) => !has_seen).length,
    }
  },
} satisfies Handlers
