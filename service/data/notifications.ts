import type { Id, InAppNotification } from '~/api/records.ts'

export interface NotificationsData {
  notifications: NotificationRow[]
}

export type NotificationRow = InAppNotification & { workspace_id: Id; user_id: Id }
