/*
 * Holds the translatable wording of the notification settings, and the order in which channels,
 * categories and topics are listed. `msg` only describes a message, so these module-level tables
 * stay independent of the language, and the reader turns each entry into text with `t` while
 * rendering.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { NotificationChannel, NotificationTopic } from '~/api/index.ts'

/**
 * `Record` over the topic type makes a missing label a type error.
 */
export const NOTIFICATION_TOPIC_LABELS: Record<NotificationTopic, MessageDescriptor> = {
  task_activity: msg`Assignments and comments`,
  task_reminders: msg`Due date reminders`,
  project_activity: msg`Updates and comments`,
  project_reminders: msg`Update reminders`,
  meeting_updates: msg`Recordings and prep`,
  bookings: msg`Bookings`,
}

export const NOTIFICATION_TOPIC_DESCRIPTIONS: Record<NotificationTopic, MessageDescriptor> = {
  task_activity: msg`When someone assigns you a task or comments on one you follow.`,
  task_reminders: msg`When a task assigned to you is due soon or overdue.`,
  project_activity: msg`When someone publishes or comments on a project update.`,
  project_reminders: msg`When an update is due for a project you lead.`,
  meeting_updates: msg`When a recording or meeting prep is ready to view.`,
  bookings: msg`When someone books, reschedules, or cancels a meeting on your booking page.`,
}

/**
 * The order here is the order of the columns.
 */
export const NOTIFICATION_CHANNELS: readonly NotificationChannel[] = ['email', 'push']
export const NOTIFICATION_CHANNEL_LABELS: Record<NotificationChannel, MessageDescriptor> = {
  email: msg`Email`,
  push: msg`Push`,
}

/**
 * Unlike the records above, nothing checks this list for completeness: a topic left out of every
 * category compiles, but gets no row in the settings grid.
 */
export const NOTIFICATION_CATEGORIES: readonly { label: MessageDescriptor; topics: NotificationTopic[] }[] = [
  { label: msg`Tasks`, topics: ['task_activity', 'task_reminders'] },
  { label: msg`Projects`, topics: ['project_activity', 'project_reminders'] },
  { label: msg`Meetings`, topics: ['meeting_updates'] },
  { label: msg`Booking pages`, topics: ['bookings'] },
]
