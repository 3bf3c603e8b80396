/*
 * Generates forty projects that start ten days apart, with their weekly updates and the activities
 * that tell of both. The three lists grow together in one object while the loop runs. A project's
 * dates decide its status and whether it has updates, and an update's id is repeated in its
 * activity, so the two have to be made together.
 */
import type { Priority, ProjectHealth } from '~/api/records.ts'
import type { ActivityRow, CommentRow, ProjectRow, ProjectUpdateRow } from '../../data.ts'
import { createProjectRow } from '../../rows.ts'
import type { Clock } from '../clock.ts'
import { reportProject } from '../projectUpdate.ts'
import { choose, numberFor, times } from './choose.ts'
import { otherTeams } from './colleagues.ts'
import { history } from './history.ts'

const EN = ['Faster', 'Simpler', 'Shared', 'Automatic', 'Offline']
const EN_WHAT = ['booking', 'billing', 'reminders', 'reports', 'waiting lists', 'check-in']
const VI = ['Triển khai', 'Nâng cấp', 'Đơn giản hóa', 'Kết nối']
const VI_WHAT = ['đặt lịch', 'hóa đơn', 'nhắc lịch', 'báo cáo', 'hồ sơ bệnh nhân']
const PRIORITIES: Priority[] = ['none', 'low', 'medium', 'high', 'urgent']
const NEWS: [ProjectHealth, string][] = [
  ['on_track', 'Everything is where it should be. The first clinics use it every day.'],
  ['at_risk', 'Còn chờ phản hồi của ba phòng khám trước khi làm tiếp.'],
  ['off_track', 'The import took two weeks longer; we move the end and leave the rest as it is.'],
]

/** Where a project stands today that began and ends on these days. */
function statusOf(index: number, start: number, end: number): string {
  // Goes first, so that these are canceled whatever their dates say. After that the end is checked
  // before the start, because a completed project has also started.
  if (index % 9 === 8) return 'canceled'
  if (end < 0) return 'completed'
  if (start < 0) return 'in-progress'
  return index % 2 ? 'planned' : 'idea'
}

export interface ProjectHistory {
  projects: ProjectRow[]
  updates: [ProjectUpdateRow, CommentRow][]
  activities: ActivityRow[]
}

export function createEarlierProjects(at: Clock): ProjectHistory {
  const all: ProjectHistory = { projects: [], updates: [], activities: [] }
  times(40, (index) => {
    // From day -350 to day 40, so the last few haven't begun. The end follows 30 to 119 days
    // later.
    const start = -350 + 10 * index
    const end = start + 30 + (numberFor(index) % 90)
    const team = otherTeams[index % otherTeams.length]!
    // The first member leads the project, writes its updates and is named in its activities.
    const members = team.member_ids
    const id = `project-${index + 1}`
    const project = createProjectRow({
      id,
      workspace_id: 'senna',
      name:
        index % 2
          ? `${choose(VI, index)} ${VI_WHAT[(index >> 1) % 5]} (${team.name})`
          : `${choose(EN, index)} ${EN_WHAT[(index >> 1) % 6]}, ${team.name}`,
      status_id: `senna-${statusOf(index, start, end)}`,
      priority: choose(PRIORITIES, index),
      lead_id: index % 7 === 6 ? null : members[0]!,
      member_user_ids: members,
      team_ids: [team.key.toLowerCase()],
      start_date: index % 6 === 5 ? null : at(start),
      end_date: index % 5 === 4 ? null : at(end),
      created_at: at(Math.min(start - 7, -1)),
      updated_at: at(Math.min(end, -1)),
    })
    all.projects.push(project)
    // One teller per project: it counts the activities into their ids, and a second one for the
    // same project would start at 1 again.
    const tell = history(project, members[0]!)
    all.activities.push(tell(project.created_at, { type: 'created' }))
    // Three weekly updates need 21 days, so only projects that began earlier get any. Index 32
    // starts on day -30 and has 1 + 32 % 3 = 3 steps, on days -23, -16 and -9.
    const steps = start < -21 ? 1 + (index % 3) : 0
    times(steps, (step) => {
      // Neighbouring weeks take neighbouring entries, so the health changes each time: index 32
      // begins with off_track, then on_track, then at_risk.
      const [health, text] = NEWS[(index + step) % NEWS.length]!
      const day = Math.min(start + 7 * (step + 1), -1)
      const [update, comment] = reportProject({
        id: `${id}-week-${step + 1}`,
        project_id: id,
        user_id: members[0]!,
        health,
        created_at: at(day, '15:30'),
        body: text,
        progress: [step, step + 1, 4, 4],
      })
      all.updates.push([update, comment])
      all.activities.push(tell(update.created_at, { type: 'update_added', update_id: update.id }))
    })
  })
  return all
}
