/*
 * Generates 600 tasks spread over twelve teams, and the activities that explain how each reached
 * its status. courseOf settles start, end and status first; the row and the activities are then
 * both made from that answer, so they tell the same story. Team and project ids are put together
 * as text and have to match those made elsewhere.
 */
import type { Priority } from '~/api/records.ts'
import type { ActivityRow, TaskRow } from '../../data.ts'
import { createTaskRow } from '../../rows.ts'
import type { Clock } from '../clock.ts'
import { choose, numberFor, times } from './choose.ts'
import { otherTeams } from './colleagues.ts'
import { history } from './history.ts'
import { clinicName } from './names.ts'

/**
 * The braces are the place for a clinic's name. Titles without them pass through replace
 * unchanged.
 */
const TITLES = `Import the patients of {}|Answer the questions of {}|Set up the calendar of {}|Send the invoice to {}
Check the reminders of {}|Write the release note on opening hours|Measure how long the first booking takes
Chuyển dữ liệu bệnh nhân của {}|Đào tạo lễ tân của {}|Kiểm tra lịch làm việc của {}|Gọi lại cho {}
Cập nhật bảng giá của {}|Sửa lỗi in hóa đơn|Dịch trang đặt lịch sang tiếng Việt`.split(/[|\n]/)
const PRIORITIES: Priority[] = ['none', 'none', 'low', 'medium', 'high', 'urgent']

/** Their members, since the hand-written teams stand elsewhere. */
const TEAMS = [
  { id: 'eng', members: ['marcus', 'bao', 'tomas', 'nam', 'priya'] },
  { id: 'pd', members: ['linh', 'aisha', 'jo'] },
  ...otherTeams.slice(0, 10).map(({ key, member_ids }) => ({ id: key.toLowerCase(), members: member_ids })),
]

/** How a task went: when work on it began and ended, in days from today. */
function courseOf(index: number, created: number) {
  const started = created + (numberFor(index, 1) % 10)
  // Some are done at once, some take weeks.
  const ended = started + (index % 11 === 0 ? 0 : numberFor(index, 2) % 25)
  // Something counts as over only before today. Created on day -10, begun on -7 and ending on day
  // 5, a task is in progress; ending on day 0, it still is.
  const status = ended < 0 ? (index % 17 === 16 ? 'canceled' : 'done') : started < 0 ? 'in-progress' : 'to-do'
  // Among tasks of the last 90 days, every eighth index goes to the backlog, whatever its dates
  // say, and so gets no moves below.
  return { started, ended, status: created > -90 && index % 8 === 7 ? 'backlog' : status }
}

const STATUSES = {
  'to-do': { name: 'To do', category: 'unstarted' },
  'in-progress': { name: 'In progress', category: 'started' },
  done: { name: 'Done', category: 'completed' },
  canceled: { name: 'Canceled', category: 'canceled' },
} as const

/** A year's work: most of it done, some late. Numbers begin at 101, after the tasks that are told one by one. */
export function createEarlierTasks(at: Clock): { tasks: TaskRow[]; activities: ActivityRow[] } {
  const activities: ActivityRow[] = []
  const tasks = times(600, (index) => {
    const team = TEAMS[index % TEAMS.length]!
    // Goes up by one after a full round of teams, so each has the numbers 101 to 150 without gaps.
    const number = 101 + Math.floor(index / TEAMS.length)
    const created = -360 + Math.floor(index * 0.58)
    const { started, ended, status } = courseOf(index, created)
    const assignee_id = index % 13 === 12 ? null : choose(team.members, index)
    // The project is the one whose ten days the task was created in: index 40 is created on day
    // -337, which gives project-3. The highest result is project-35, within the forty that
    // createEarlierProjects makes.
    const task = createTaskRow({
      id: `${team.id}-${number}`,
      workspace_id: 'senna',
      team_id: team.id,
      number,
      title: choose(TITLES, index).replace('{}', clinicName(numberFor(index, 3) % 54)),
      status_id: `${team.id}-${status}`,
      priority: choose(PRIORITIES, index),
      assignee_id,
      project_id: index % 4 === 0 ? `project-${1 + Math.floor((created + 360) / 10)}` : null,
      estimate: index % 3 === 0 ? null : 1 + (numberFor(index, 4) % 8),
      due_at: index % 3 === 1 ? null : at(started + 14, '17:00'),
      created_at: at(created, '09:10'),
    })

    // Without an assignee, the team's first member is named as the one who acted.
    const tell = history(task, assignee_id ?? team.members[0]!)
    activities.push(tell(task.created_at, { type: 'created' }))
    const move = (time: string, from: keyof typeof STATUSES, to: keyof typeof STATUSES) =>
      activities.push(tell(time, { type: 'status_changed', from_status: STATUSES[from], to_status: STATUSES[to] }))
    // The order of these calls numbers the activities, so they have to run as things happened. A
    // task finished on the day it began is done at 10:01, a minute after its start. A canceled one
    // goes there straight from to-do.
    if (status === 'in-progress' || status === 'done') move(at(started, '10:00'), 'to-do', 'in-progress')
    if (status === 'done') move(at(ended, ended === started ? '10:01' : '16:30'), 'in-progress', 'done')
    if (status === 'canceled') move(at(ended, '16:30'), 'to-do', 'canceled')
    return task
  })
  return { tasks, activities }
}
