/*
 * Types the stored in-app notifications and notification preferences, with a workspace id and a
 * user id on every row.
 */
import type { Id, InAppNotification, NotificationPreference } from '~/api/records.ts'

export interface NotificationsData {
  notifications: NotificationRow[]
  notificationPreferences: (NotificationPreference & { workspace_id: Id; user_id: Id })[]
}

export type NotificationRow = InAppNotification & { workspace_id: Id; user_id: Id }
