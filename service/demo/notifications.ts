import type { InAppNotificationData } from '~/api/records.ts'
import type { NotificationRow, ServiceData } from '../data.ts'
import type { Clock } from './clock.ts'

export function createNotifications(at: Clock) {
  let count = 0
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
    ],
  } satisfies Partial<ServiceData>
}
