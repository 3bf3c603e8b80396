import type { Id, InAppNotification, InAppNotificationData } from '~/api/records.ts'
import type { ServiceData } from './data.ts'

/** Stores a new notification for a user. */
export function addNotification(
  { notifications }: ServiceData,
  workspace_id: Id,
  user_id: Id,
  data: InAppNotificationData,
): InAppNotification {
  const notification = {
    id: crypto.randomUUID(),
    name: data.type,
    created_at: new Date().toISOString(),
    has_seen: false,
    has_read: false,
    data,
  }
  notifications.push({ ...notification, workspace_id, user_id })
  return notification
}
