/*
 * Declares the reads of in-app notifications and their preferences, and the one change of a
 * preference.
 */
import { answer, json, mutation, paged, query } from '../operation.ts'
import type { InAppNotification, NotificationPreference, NotificationStats } from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * `setNotificationPreference` names its preference in the body, not in the path. Its answer is
 * `unknown`, so a caller must narrow it before use.
 */
export const notificationsOperations = {
  listInAppNotifications: paged(`${workspace}/in-app-notifications`, answer<InAppNotification>()),
  getInAppNotificationStats: query(`${workspace}/in-app-notifications/stats`, answer<NotificationStats>()),
  listNotificationPreferences: query(`${workspace}/notification-preferences`, answer<NotificationPreference[]>()),
  setNotificationPreference: mutation(
    'PUT',
    `${workspace}/notification-preferences`,
    answer<unknown>(),
    json<NotificationPreference>(),
  ),
} as const
