/*
 * Builds what fills one user's inbox, and that user's settings for it. Recent notifications are
 * written out one by one, then each entry of an older list appears twice, once some weeks back and
 * once further away. A counter inside the function numbers them, so the ids start at 1 again with
 * each call. The settings are the product of topics and channels, less one pair.
 */
import type { InAppNotificationData, NotificationTopic } from '~/api/records.ts'
import type { NotificationRow, ServiceData } from '../data.ts'
import type { Clock } from './clock.ts'

/**
 * Six topics and two channels make twelve pairs; the filter takes out 'bookings' by push, and
 * eleven are left. One of these is off: 'project_reminders' by email. A topic added here gets both
 * channels, switched on.
 */
const TOPICS: NotificationTopic[] = [
  'task_activity',
  'task_reminders',
  'project_activity',
  'project_reminders',
  'meeting_updates',
  'bookings',
]

const booking = { booking_title: 'Product demo', booking_public_id: 'demo-1', invitee_name: 'Jonas Weber' }
const project = { project_id: 'portal', project_name: 'Patient portal 2.0' }

/** The kinds that the last days didn't bring, and some again. */
const OLDER: InAppNotificationData[] = [
  { type: 'task_assigned', task_id: 'eng-4', task_title: 'Import patients from CSV', assigned_by_name: 'Marcus Feld' },
  { type: 'project_update_reminder', ...project },
  { type: 'host_booking_updated', ...booking },
  { type: 'host_booking_cancelled', ...booking },
  {
    type: 'project_update_comment',
    ...project,
    commenter_name: 'Priya Raman',
    comment_body: 'The second clinic is live since this morning.',
  },
  { type: 'meeting_prep', meeting_prep_id: 'prep-renewal', meeting_title: 'Renewal call with Praxis Nord' },
  { type: 'project_update_published', ...project, author_name: 'Aisha Okafor', health: 'on_track' },
  { type: 'task_assigned', task_id: 'pd-4', task_title: 'Empty state of the appointment list', assigned_by_name: null },
]

export function createNotifications(at: Clock) {
  // Raised as a row is built, in the order of the array: the seven recent ones take 1 to 7 and the
  // first older entry 8 and 9. A row put in between shifts the ids behind it.
  let count = 0
  // Read implies seen: { read: true } sets both flags, { seen: true } just the one, and without
  // the last argument both are false.
  const notification = (
    created_at: string,
    data: InAppNotificationData,
    { seen = false, read = false } = {},
  ): NotificationRow => ({
    id: `notification-${++count}`,
    workspace_id: 'senna',
    user_id: 'linh',
    name: data.type,
    created_at,
    has_seen: seen || read,
    has_read: read,
    data,
  })

  // The older entries go back in two-day steps from day -8 and in three-day steps from day -36, so
  // index 5 lands on -18 and -51. The nearer copies of indexes 1 and 5 are unread, the other older
  // rows are read. Both copies of an entry stand side by side and point to the same data object,
  // so the array isn't sorted by time.
  return {
    notifications: [
      notification(at(0, '07:40'), {
        type: 'task_comment',
        task_id: 'pd-4',
        task_title: 'Empty state of the appointment list',
        commenter_name: 'Aisha Okafor',
        comment_body: 'Two versions are up. I like the one without the picture.',
      }),
      notification(at(0, '07:05'), {
        type: 'task_due_soon',
        task_id: 'pd-1',
        task_title: 'Reminder wording in English and Vietnamese',
        due_at: at(1, '17:00'),
        status_category: 'started',
      }),
      notification(
        at(-1, '17:30'),
        {
          type: 'entity_shared',
          entity_type: 'file',
          entity_id: 'doc-audit',
          entity_title: 'Audit checklist',
          shared_by_name: 'Wilhelmina van der Berg-Oosterhuis',
        },
        { seen: true },
      ),
      notification(
        at(-2, '15:10'),
        {
          type: 'task_overdue',
          task_id: 'pd-5',
          task_title: 'Interview five clinic owners about no-shows',
          due_at: at(-2, '12:00'),
          status_category: 'unstarted',
        },
        { seen: true },
      ),
      notification(
        at(-4, '11:00'),
        {
          type: 'project_update_published',
          project_id: 'vietnam',
          project_name: 'Mở rộng 40 phòng khám vật lý trị liệu tại Thành phố Hồ Chí Minh',
          author_name: 'Phạm Thị Ngọc Hân',
          health: 'at_risk',
        },
        { read: true },
      ),
      notification(
        at(-5, '11:20'),
        { type: 'recording_ready', recording_id: 'portal-kickoff', recording_title: 'Patient portal kick-off' },
        { read: true },
      ),
      notification(
        at(-6, '09:00'),
        {
          type: 'host_booking_created',
          booking_title: 'Intro call',
          booking_public_id: 'intro-1',
          invitee_name: 'Sophie de Wit',
        },
        { read: true },
      ),
      ...OLDER.flatMap((data, index) => [
        notification(at(-8 - index * 2, '10:15'), data, { read: index % 4 !== 1 }),
        notification(at(-36 - index * 3, '16:40'), data, { read: true }),
      ]),
    ],
    // All but one are kept: a missing one is on.
    notificationPreferences: TOPICS.flatMap((topic) =>
      (['email', 'push'] as const).map((channel) => ({
        workspace_id: 'senna',
        user_id: 'linh',
        topic,
        channel,
        enabled: topic !== 'project_reminders' || channel !== 'email',
      })),
    ).filter(({ topic, channel }) => topic !== 'bookings' || channel !== 'push'),
  } satisfies Partial<ServiceData>
}
