/*
 * Types in-app notifications, their counters and the delivery preferences by topic and channel.
 * One private map lists the fields of each kind, and both the names of the kinds and the tagged
 * payloads are computed from it, so an entry added there reaches both. The topics are a separate,
 * coarser list that a new kind doesn't extend.
 */
import type { Id, Timestamp } from './base.ts'
import type { EntityKind } from './entity.ts'
import type { ProjectHealth, StatusCategory } from './work.ts'

/**
 * Shared by the notices before and after the due date, which differ by their tag alone.
 */
interface TaskDue {
  task_id: Id
  task_title: string
  due_at: Timestamp
  status_category: StatusCategory
}
interface HostBooking {
  booking_title: string
  booking_public_id: string
  invitee_name: string
}
interface ProjectMention {
  project_id: Id
  project_name: string
}

/** What each kind of notification tells. */
interface NotificationFields {
  task_assigned: { task_id: Id; task_title: string; assigned_by_name?: string | null }
  recording_ready: { recording_id: Id; recording_title: string }
  meeting_prep: { meeting_prep_id: Id; meeting_title: string }
  entity_shared: { entity_type: EntityKind; entity_id: Id; entity_title: string; shared_by_name: string }
  task_comment: { task_id: Id; task_title: string; commenter_name: string; comment_body: string }
  project_update_published: ProjectMention & { author_name: string; health: ProjectHealth }
  project_update_comment: ProjectMention & { commenter_name: string; comment_body: string }
  task_due_soon: TaskDue
  task_overdue: TaskDue
  project_update_reminder: ProjectMention
  host_booking_created: HostBooking
  host_booking_updated: HostBooking
  host_booking_cancelled: HostBooking
}

export type InAppNotificationKind = keyof NotificationFields

/**
 * Adds a `type` tag to the fields of each kind, then indexes the result by all kinds to turn the
 * map into a union. `task_overdue` yields `{ type: 'task_overdue' } & TaskDue`, so checking `type`
 * gives access to `due_at`.
 */
export type InAppNotificationData = {
  [Kind in InAppNotificationKind]: { type: Kind } & NotificationFields[Kind]
}[InAppNotificationKind]

export interface InAppNotification {
  id: Id
  name: string
  created_at: Timestamp
  /** It was displayed. */
  has_seen: boolean
  /** The user opened it. */
  has_read: boolean
  data: InAppNotificationData
}

/**
 * Two counts, because a notification that was displayed but not opened is seen and still unread.
 */
export interface NotificationStats {
  unread_count: number
  unseen_count: number
}

export type NotificationTopic =
  | 'task_activity'
  | 'task_reminders'
  | 'project_activity'
  | 'project_reminders'
  | 'meeting_updates'
  | 'bookings'
export type NotificationChannel = 'email' | 'push'

/** A pair that is missing from a list is enabled. */
export interface NotificationPreference {
  topic: NotificationTopic
  channel: NotificationChannel
  /**
   * Can be true as well, so read the flag and don't take a listed pair for a disabled one.
   */
  enabled: boolean
}
