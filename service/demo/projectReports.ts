/*
 * Builds the updates of three projects, the replies under the newest one of 'portal', and the
 * activities that tell of it all. A report is a pair of update and comment and is handed on as
 * such, so the caller splits them. Some activities are derived from those pairs, so the updates
 * have to be built first. Changes to 'portal' are told both in its updates and in its activities,
 * and the two have to agree.
 */
import type { Id, ProjectHealth, Status, Timestamp } from '~/api/records.ts'
import type { ActivityDetail, ActivityRow, CommentRow } from '../data.ts'
import { createCommentRow } from '../rows.ts'
import type { Clock } from './clock.ts'
import { everyone } from './people.ts'
import { reportProject } from './projectUpdate.ts'
import { choose, times } from './year/choose.ts'
import { history } from './year/history.ts'

const PLANNED: Status = { id: 'senna-planned', name: 'Planned', category: 'unstarted' }
const IN_PROGRESS: Status = { id: 'senna-in-progress', name: 'In progress', category: 'started' }

const PILOT = `Booking works end to end on staging.

**Next:**

1. Reminders by SMS
2. The pilot in two clinics, *An Bình* and *Praxis Nord*

The numbers are in the sheet below.`

const SUMMARY = `Written from the meetings of this week:

- Sign-in took longer than planned, since Zalo changed its rules on Tuesday.
- The pilot stays where it is. Families with one account are left for later.`

const ANSWERS = [
  'Great! Can I show this to a clinic already?',
  'Tuyệt vời! Bên mình sẵn sàng chạy thử từ thứ Hai.',
  'Which browsers have you tried?',
  'Lễ tân rất thích bước xác nhận qua SMS.',
  'The free times load slowly on my old phone, about four seconds.',
  'I’ll bring it up in the partner call.',
]

/** What is told of the hand-written projects, and what has happened in the first of them. */
export function createProjectReports(at: Clock) {
  // The trailing values are one labelled tuple, which lets more be left out; spreading it when
  // undefined adds nothing. Its type is read off the parameter of reportProject, since Report
  // isn't exported.
  const report = (
    id: Id,
    project_id: Id,
    user_id: Id,
    health: ProjectHealth,
    created_at: Timestamp,
    ...[body, progress, more]: [
      body: string,
      progress: [number, number, number, number],
      more?: Pick<Parameters<typeof reportProject>[0], 'changes' | 'comment'>,
    ]
  ) => reportProject({ id, project_id, user_id, health, created_at, body, progress, ...more })
  const reaction = (user_id: Id, emoji: string) => ({ user_id, emoji, created_at: at(-1, '09:00') })

  // The figures of neighbouring weeks join: week 4 ends with 15 completed of 38, and week 5 starts
  // from there and goes to 20 of 42. What stands in changes replaces the nulls of reportProject,
  // and its false for is_ai.
  const updates = [
    report('portal-week-5', 'portal', 'linh', 'on_track', at(-2, '15:10'), PILOT, [15, 20, 38, 42], {
      changes: {
        from_priority: 'medium',
        to_priority: 'high',
        from_end_date: at(26),
        to_end_date: at(33),
      },
      comment: {
        attachment_ids: ['file-wireframe', 'file-languages'],
        reactions: [reaction('aisha', 'tada'), reaction('linh', 'tada'), reaction('han', 'rocket')],
      },
    }),
    report('portal-week-4', 'portal', 'linh', 'at_risk', at(-9, '15:30'), SUMMARY, [11, 15, 36, 38], {
      changes: { is_ai: true },
    }),
    report(
      'portal-week-1',
      'portal',
      'linh',
      'on_track',
      at(-30, '16:00'),
      'We have begun. Two clinics want to be first.',
      [0, 5, 27, 30],
      { changes: { from_status: PLANNED, to_status: IN_PROGRESS } },
    ),
    report(
      'vietnam-week-2',
      'vietnam',
      'han',
      'at_risk',
      at(-4, '11:00'),
      'Đợt một còn thiếu dữ liệu của sáu phòng khám.',
      [0, 0, 2, 3],
    ),
    report(
      'sync-week-8',
      'sync',
      'bao',
      'off_track',
      at(-6, '17:45'),
      'Recurring events with moved instances still drift by an hour across daylight saving.',
      [0, 0, 1, 1],
    ),
  ]

  // The parent id is the one that reportProject makes from 'portal-week-5', so renaming that
  // report breaks the link. Replies 0 to 13 fall on day -2, the rest on -1, while the hour runs
  // from 16 to 22 and starts over: reply 13 gets 22:23, reply 14 gets 16:24 a day later. Times
  // therefore don't rise steadily along the array. Minutes go from 10 to 34 and need no padding.
  const replies = times(25, (index): CommentRow => {
    const author = choose(everyone, index, 3).id
    return createCommentRow({
      id: `portal-week-5-reply-${index + 1}`,
      workspace_id: 'senna',
      project_id: 'portal',
      parent_comment_id: 'portal-week-5-comment',
      user_id: index === 24 ? 'linh' : author,
      body: index === 24 ? 'Thanks all! I answer the rest in Friday’s call.' : choose(ANSWERS, index),
      created_at: at(-2 + Math.floor(index / 14), `${16 + (index % 7)}:${10 + index}`),
    })
  })

  const tell = history({ id: 'portal', workspace_id: 'senna' }, 'linh')
  // The new priority and the end date moved from day 26 to 33 are told again in 'portal-week-5',
  // with the same values.
  const told: [Timestamp, ActivityDetail][] = [
    [at(-90), { type: 'created' }],
    [at(-80, '10:20'), { type: 'lead_changed', from_lead: null, to_lead: { name: 'Nguyễn Thùy Linh' } }],
    [at(-42), { type: 'status_changed', from_status: PLANNED, to_status: IN_PROGRESS }],
    [at(-12, '14:05'), { type: 'priority_changed', from_priority: 'medium', to_priority: 'high' }],
    [at(-5, '10:00'), { type: 'recording', recording_id: 'portal-kickoff' }],
    [at(-3, '17:20'), { type: 'end_date_changed', from_end_date: at(26), to_end_date: at(33) }],
  ]
  // History is given the update's id as its subject, then subject_id is set to the project behind
  // the spread. The entry so belongs to the project and still names the update in its detail. Of
  // these updates, 'portal-week-4' alone has is_ai as true.
  const activities: ActivityRow[] = [
    ...told.map(([time, detail]) => tell(time, detail)),
    ...updates.map(([{ id, project_id, user_id, is_ai, created_at }]) => ({
      ...history({ id, workspace_id: 'senna' }, user_id)(created_at, { type: 'update_added', update_id: id }),
      subject_id: project_id,
      is_ai,
    })),
  ]
  return { updates, replies, activities }
}
