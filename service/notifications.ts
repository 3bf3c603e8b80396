/*
 * Stores notifications and works out who should get one. `addNotification` writes the row itself,
 * while `notifyOthers` picks the recipients and leaves the rest to the `notify` it is given.
 */
import type { Id, InAppNotification, InAppNotificationData } from '~/api/records.ts'
import type { ServiceData } from './data.ts'
import type { Surroundings } from './rest/handler.ts'
import type { Viewer } from './views/viewer.ts'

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
  // The stored row also says whose it is and where; the caller gets the notification without these
  // two fields.
  notifications.push({ ...notification, workspace_id, user_id })
  return notification
}

export type Notifier = Pick<Viewer, 'user'> & Pick<Surroundings, 'notify'>

/** Tells those whom it concerns, but not whoever did it. */
export function notifyOthers(
  { user, notify }: Notifier,
  workspaceId: Id,
  userIds: (Id | null | undefined)[],
  data: InAppNotificationData,
): void {
  // The set keeps someone named twice from being told twice, and missing ids are skipped.
  for (const id of new Set(userIds)) if (id && id !== user.id) notify(workspaceId, id, data)
}
