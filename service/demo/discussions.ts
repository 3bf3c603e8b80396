/*
 * Produces the comments on tasks and the activities that go with them. Tasks without any activity
 * so far get an invented course of status changes, and those named in `threads` get their written
 * conversations. Of the tasks that already have a history, some get a single short note.
 * Everything goes through `say`, which fills two lists that are shared within one call. The
 * incoming data is read and not changed, so tasks and activities have to be complete before the
 * call.
 */
import type { Id, Timestamp } from '~/api/records.ts'
import type { ActivityRow, CommentRow, ServiceData, TaskRow } from '../data.ts'
import { createCommentRow } from '../rows.ts'
import type { Clock } from './clock.ts'
import { choose, numberFor, times } from './year/choose.ts'
import { everyone } from './people.ts'
import { history } from './year/history.ts'
import { clinicName } from './year/names.ts'

/**
 * The last part overrides what `say` fills in, such as the source or the reactions.
 */
type Said = [user_id: Id, created_at: Timestamp, body: string, fields?: Partial<CommentRow>]

/**
 * Gives one reaction for each user. Their time is fixed and doesn't move with the clock, unlike
 * that of the comments.
 */
const react = (emoji: string, ...users: Id[]) =>
  users.map((user_id) => ({ user_id, emoji, created_at: '2026-01-05T03:00:00.000Z' }))

const WORDING = `Both fit into one SMS. Which one do your receptionists prefer?

- **A** “You have an appointment at An Bình on Thu 09:30. Reply 1 to move it.”
- **B** “See you Thu 09:30 at An Bình! To move it: 1.”

Please ask one clinic each and answer below.`

const DRIFT = `Found it: the rule keeps the *offset* of the first event, not its time zone.

\`\`\`ts
const start = new Date(event.start) // +07:00 for ever
\`\`\`

Instances that were moved by hand are the only ones that show it, since all others are computed anew.`

const OPINIONS = ['A, {} says. B sounds like a friend who wants something.', '{}: B, and shorter still if we can.']
const Y_KIEN = ['{} chọn B, vì bệnh nhân lớn tuổi đọc nhanh hơn.', '{}: A. Lễ tân muốn giữ chữ “lịch hẹn”.']

/** Threads of hand-written tasks: what began each, and the answers. */
const threads = (at: Clock): Record<Id, [Said, ...Said[]][]> => ({
  'pd-1': [
    [
      [
        'aisha',
        at(-9, '11:20'),
        WORDING,
        { attachment_ids: ['file-languages'], reactions: react('eyes', 'jo', 'han') },
      ],
      ...times(45, (index): Said => {
        // Every third answer, beginning with the first, is Vietnamese. `replace` with a string
        // fills just the first `{}`, so a wording can hold one clinic name.
        const text = choose(index % 3 === 0 ? Y_KIEN : OPINIONS, index).replace('{}', clinicName(index))
        // The last of the 45 answers is always Linh's, whatever `choose` would give.
        const author = index === 44 ? 'linh' : choose(everyone, index, 7).id
        // Seven answers a day, one an hour from nine: index 0 is day -8 at 9:10, index 44 is day
        // -2 at 11:54. The minutes are 10 + index, so more than 50 answers would run past minute
        // 59.
        return [author, at(-8 + Math.floor(index / 7), `${9 + (index % 7)}:${10 + index}`), text]
      }),
    ],
    [
      [
        'han',
        at(-2, '08:45'),
        'Lễ tân ở Quận 7 hỏi có gửi qua Zalo được không. Nhiều bệnh nhân không còn đọc SMS nữa.',
        { source: 'email', reactions: [...react('+1', 'linh', 'chau'), ...react('heart', 'aisha')] },
      ],
      ['linh', at(-2, '09:30'), 'Được, nhưng sau đợt thử nghiệm. Mình ghi vào kế hoạch rồi.'],
    ],
    [
      [
        'linh',
        at(-1, '16:05'),
        'We go with **B**. I’ll write the final texts tomorrow and send them to [Anna](mailto:anna@praxis-nord.example).',
        { edited: true, reactions: [...react('tada', 'aisha', 'han', 'jo', 'linh'), ...react('+1', 'marcus')] },
      ],
    ],
  ],
  'eng-1': [
    [
      ['bao', at(-1, '10:40'), DRIFT, { reactions: react('rocket', 'marcus', 'priya') }],
      ['marcus', at(-1, '14:15'), 'Does it need a migration, or is the zone stored somewhere?'],
      ['bao', at(-1, '14:22'), 'It is stored since March. Older events take the one of their clinic.'],
    ],
  ],
  'care-1': [[['chau', at(-1, '09:15'), 'Phòng họp tầng 3 đã giữ từ 14:00 đến 17:00, có máy chiếu.']]],
})

const NOTES = [
  'Called them twice; they answer by Friday.',
  'Works on my phone now, thanks!',
  'Đã gửi hướng dẫn, chờ phòng khám xác nhận.',
  'Please don’t close this before the receptionist has tried it.',
  'Xong phần dữ liệu, còn thiếu hình ảnh.',
]

/** What the hand-written tasks have gone through, after which they stand where they do. */
function courseOf(task: TaskRow, at: Clock, { taskStatuses }: Pick<ServiceData, 'taskStatuses'>): ActivityRow[] {
  const team = taskStatuses.filter(({ team_id }) => team_id === task.team_id)
  // The status is looked up within the task's own team, so a task whose status belongs to another
  // team would break here.
  const today = team.find(({ id }) => id === task.status_id)!
  const first = team.find(({ category }) => category === 'unstarted')!
  const started = team.find(({ category }) => category === 'started')!
  // The statuses a task went through, ending with the one it has. A team may have several started
  // statuses: a task in a later one passed the first of them too, while a task in the first must
  // not move from it to itself.
  const passed = {
    backlog: [today],
    unstarted: [today],
    started: today === started ? [first, today] : [first, started, today],
    completed: [first, started, today],
    canceled: [first, today],
  }[today.category]
  const author = task.assignee_id ?? 'marcus'
  const tell = history(task, author)
  // `slice(1)` shifts the places by one, so `passed[index]` is the status before `to`. A single
  // status gives no moves.
  const moves = passed.slice(1).map((to, index) => {
    const from = passed[index]!
    // Adding the index keeps two moves on different days: a completed task was started on day -6
    // and finished on day -3 + 1 = -2. Backlog and unstarted are never moved to, as they stand
    // first in `passed`.
    const day = { started: -6, completed: -3, canceled: -5, backlog: -9, unstarted: -9 }[to.category] + index
    return tell(at(day, '15:20'), {
      type: 'status_changed',
      from_status: { name: from.name, category: from.category },
      to_status: { name: to.name, category: to.category },
    })
  })
  return [tell(task.created_at, { type: 'created' }), ...moves]
}

/** Adds what was said about the tasks, and how the hand-written ones went. */
export function createDiscussions(at: Clock, data: Pick<ServiceData, 'tasks' | 'activities' | 'taskStatuses'>) {
  const taskComments: CommentRow[] = []
  const activities: ActivityRow[] = []
  const say = (task: TaskRow, id: Id, [user_id, created_at, body, fields]: Said, parent_comment_id: Id | null) => {
    const { workspace_id, id: task_id } = task
    taskComments.push(
      createCommentRow({ id, workspace_id, task_id, user_id, body, created_at, parent_comment_id, ...fields }),
    )
    // Only the comment that begins a thread leaves an activity; answers do not.
    if (parent_comment_id) return
    const activity = history(task, user_id)(created_at, { type: 'comment_added', comment_id: id })
    // The id is made from the comment's, so it is as unique as that one.
    activities.push({ ...activity, id: `${id}-activity` })
  }

  // Holds the tasks that came with activities. It is taken once, before anything is added, so the
  // courses invented below don't count.
  const told = new Set(data.activities.map(({ subject_id }) => subject_id))
  const said = threads(at)
  data.tasks.forEach((task, index) => {
    if (!told.has(task.id)) activities.push(...courseOf(task, at, data))
    said[task.id]?.forEach(([first, ...replies], place) => {
      // Ids follow the place in the thread list, as in `pd-1-comment-2-reply-1`. Moving a thread
      // changes the ids of those after it.
      const id = `${task.id}-comment-${place + 1}`
      say(task, id, first, null)
      replies.forEach((reply, number) => say(task, `${id}-reply-${number + 1}`, reply, id))
    })
    // Goes on only for every fifth task, counted over the whole list, and only if it brought its
    // own history. The note below takes the id of a first thread, so a task in `threads` shouldn't
    // also bring activities.
    if (!told.has(task.id) || index % 5 > 0) return
    const age = Math.floor((Date.parse(at(0)) - Date.parse(task.created_at)) / 86_400_000)
    // Places the note between creation and today: an age of 30 days divided by 3 gives day -10. A
    // task younger than its divisor comes out at zero and gets no note.
    const day = -Math.floor(age / (2 + (numberFor(index) % 3)))
    if (day < 0)
      say(task, `${task.id}-comment-1`, [task.assignee_id ?? 'marcus', at(day, '11:35'), choose(NOTES, index)], null)
  })
  return { taskComments, activities } satisfies Partial<ServiceData>
}
