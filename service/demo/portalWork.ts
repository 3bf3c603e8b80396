/*
 * Turns a list of forty titles into tasks, the activities that led to their present status, and
 * the relations between them. Number, dates, status, assignee and priority of a task follow from
 * its place in the list. The relations name tasks by number, so a title put in the middle changes
 * what they point to, while one added at the end doesn't.
 */
import type { Priority, TaskRelation } from '~/api/records.ts'
import type { ActivityRow, ServiceData, TaskRow } from '../data.ts'
import { createTaskRow } from '../rows.ts'
import type { Clock } from './clock.ts'
import { numberFor } from './year/choose.ts'
import { history } from './year/history.ts'

/** In the order in which they are done. */
const TITLES = `List what patients call about today|Draw the way from the reminder to the new time
Chọn hai phòng khám chạy thử|Sign in with a code by SMS|Sign in with Zalo|One account for a whole family
Show free times of the next four weeks|Keep a chosen time for ten minutes|Đặt lịch trong ba bước
Ask for the reason of the visit|Confirm the booking by SMS|Move an appointment|Cancel an appointment
Tell the receptionist at once|Offer a freed time to the waiting list|Hiện bản đồ và chỗ gửi xe
Times in the patient’s own time zone|Say it when a clinic is closed|Large letters and high contrast
Work without a mouse|Bản dịch tiếng Việt cho mọi màn hình|Korean for the clinics in District 7
Load within two seconds on a slow phone|Keep the last appointments for offline|Add the appointment to the phone’s calendar
Test with eight patients over seventy|Sửa theo góp ý của bệnh nhân lớn tuổi|Count how many finish a booking
Limit how often a code can be asked for|Delete an account and all that it holds|Have the texts on privacy checked
Hướng dẫn lễ tân dùng cổng mới|Import the appointments of the pilot clinics|Watch the first week of the pilot
Answer questions within the portal|Send reminders two days before|Nhắc lịch qua Zalo|Let patients answer a reminder
Print a page for the waiting room|Open the portal for all clinics`.split(/[|\n]/)

const PEOPLE = ['aisha', 'priya', 'tomas', 'marcus', 'linh']
const PRIORITIES: Priority[] = ['medium', 'high', 'none', 'low', 'medium', 'urgent']
const TO_DO = { name: 'To do', category: 'unstarted' } as const
const IN_PROGRESS = { name: 'In progress', category: 'started' } as const
const DONE = { name: 'Done', category: 'completed' } as const

/** The tasks of the portal from its first day to its last, a few of which wait for others. */
export function createPortalWork(at: Clock) {
  const activities: ActivityRow[] = []
  const taskRelations: ServiceData['taskRelations'] = []
  const tasks = TITLES.map((title, index): TaskRow => {
    // The order of the titles is the calendar, with a start about every 1.8 days: index 0 starts
    // on day -42, index 23 on -1, index 24 on 1 and index 39 on 28.
    const start = -42 + Math.round(index * 1.8)
    const end = start + 3 + (numberFor(index) % 7)
    // A task that ends on day 0 is still in progress. Index 10 starts on -24 and ends by -15 at
    // the latest, so it is done; from index 24 on they are to do.
    const status = end < 0 ? 'done' : start < 0 ? 'in-progress' : 'to-do'
    // The first two thirds are planned at the beginning.
    const created = index < 27 ? -42 : -42 + (index - 26) * 3
    const assignee_id = PEOPLE[index % PEOPLE.length]!
    // Some tasks go without a start or a due date, indexes 9 and 12 being the first, but their
    // status and history still come from the computed days. Creation moves on from index 27: that
    // one is made on day -39, index 39 on -3.
    const task = createTaskRow({
      id: `mob-${201 + index}`,
      workspace_id: 'senna',
      team_id: 'mob',
      number: 201 + index,
      title,
      status_id: `mob-${status}`,
      priority: PRIORITIES[index % PRIORITIES.length]!,
      assignee_id,
      project_id: 'portal',
      estimate: 1 + (numberFor(index, 1) % 5),
      start_date: index % 10 === 9 ? null : at(start, '00:00'),
      due_at: index % 13 === 12 ? null : at(end, '17:00'),
      created_at: at(created, '09:00'),
    })
    const tell = history(task, assignee_id)
    activities.push(tell(task.created_at, { type: 'created' }))
    // The same tests as for the status, so the last activity agrees with it. Index 0 is created at
    // 09:00 on the very day it starts, and 10:00 keeps the two in order.
    if (start < 0) {
      activities.push(tell(at(start, '10:00'), { type: 'status_changed', from_status: TO_DO, to_status: IN_PROGRESS }))
    }
    if (end < 0) {
      activities.push(tell(at(end, '16:00'), { type: 'status_changed', from_status: IN_PROGRESS, to_status: DONE }))
    }
    return task
  })

  // The first argument is a number within this team, the second a whole id, as it may be another
  // team's. With 'blocking' the direction turns round: mob-232 holds up mob-240. The id counts the
  // relations already there.
  const wait = (blocked: number, blocker: string, relation_type: TaskRelation['relation_type'] = 'blocked_by') =>
    taskRelations.push({
      id: `portal-order-${taskRelations.length + 1}`,
      task_id: `mob-${blocked}`,
      related_task_id: blocker,
      relation_type,
    })
  wait(212, 'mob-211')
  wait(224, 'mob-218')
  // Makes a chain: 231 waits for 224, which waits for 218.
  wait(231, 'mob-224')
  wait(234, 'mob-232')
  // The other one says it.
  wait(232, 'mob-240', 'blocking')
  // It begins before that is through.
  wait(227, 'mob-226')
  // The task that it waits for is another project's.
  wait(237, 'eng-1')
  return { tasks, activities, taskRelations }
}
