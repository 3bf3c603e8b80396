/*
 * Answers questions about a workspace's meetings, tasks and projects with Markdown texts built
 * from the stored rows. The generators are plans: they pick the rows to be counted, yield a
 * `search` step that shows their number, and then yield the answer through `say`, in the
 * question's language. The helpers for meetings and open tasks settle which rows count, so a
 * change there reaches several reports. Nothing here writes to `context.data`.
 */
import type { ProjectRow, RecordingRow, TaskRow } from '../data.ts'
import { inWorkspace, matches } from '../rest/lists.ts'
import { canSee } from '../views/access.ts'
import { updatesOf } from '../views/projects.ts'
import { isCompleted, statusOf } from '../views/statuses.ts'
import { canSeeTask, viewTask } from '../views/tasks.ts'
import { byId, summarizeUser } from '../views/viewer.ts'
import { runTool, say, type Plan } from './acts.ts'
import type { Question } from './question.ts'

/**
 * In milliseconds, to be added to or taken from `Date.now()`.
 */
const DAY = 24 * 60 * 60_000

/**
 * Newest first, and callers rely on it: `summarizeMeeting` falls back to the first match, and
 * `findInMeetings` cuts its list from the end. Comparing the start times as text gives their order
 * in time as long as they share one ISO format.
 */
const meetingsOf = ({ context }: Question): RecordingRow[] =>
  inWorkspace(context.data.recordings, context.workspace)
    .filter((recording) => recording.status === 'processed' && canSee(context, recording))
    .toSorted((a, b) => b.start_time.localeCompare(a.start_time))

const openTasksOf = ({ context }: Question): TaskRow[] =>
  inWorkspace(context.data.tasks, context.workspace).filter(
    (task) => canSeeTask(context, task) && !isCompleted(statusOf(context.data.taskStatuses, task.status_id)),
  )

/**
 * Square brackets in a title would break the label of the Markdown link, so they are dropped:
 * “Plan [draft]” is shown as “Plan draft”.
 */
const linkMeeting = ({ path }: Question, { id, title }: RecordingRow) =>
  `[${title.replace(/[[\]]/g, '')}](${path(`recordings/${id}`)})`

/**
 * Only shows a step: the caller has already read the rows and passes their number, so the tool
 * gets no arguments and no work to do. `what` is both the end of the tool's name and the English
 * noun.
 */
const search = ({ tell }: Question, what: 'meetings' | 'tasks' | 'projects', count: number) => {
  const names = { meetings: 'cuộc họp', tasks: 'công việc', projects: 'dự án' }
  return runTool(
    `search_${what}`,
    {},
    {
      doing: tell(`Searching ${what}`, `Đang tìm ${names[what]}`),
      done: tell(`Looked at ${count} ${what}`, `Đã xem ${count} ${names[what]}`),
    },
  )
}

export function* summarizeMeeting(question: Question): Plan {
  const { thread, tell } = question
  const meetings = meetingsOf(question)
  // The meeting that the thread is about comes first, then the newest one with a summary, then the
  // newest of all. The lookup goes through the filtered list, so an entity that isn't a processed,
  // visible meeting falls through to the next choice.
  const meeting = byId(meetings, thread.entity_id) ?? meetings.find(({ summary }) => summary.length > 0) ?? meetings[0]
  yield search(question, 'meetings', meetings.length)
  // The search step has been yielded by now, so an empty workspace shows a count of 0 before this
  // sentence ends the plan.
  if (!meeting) return yield say(tell('There are no meetings yet.', 'Chưa có cuộc họp nào.'))
  const people = meeting.participants.map(({ name }) => name).join(', ')
  const sections = meeting.summary.map(({ title, content }) => `### ${title}\n\n${content}`)
  const intro = tell(
    `**${linkMeeting(question, meeting)}** with ${people}:`,
    `**${linkMeeting(question, meeting)}** với ${people}:`,
  )
  const nothing = tell('It has no summary yet.', 'Cuộc họp này chưa có bản tóm tắt.')
  yield say([intro, ...(sections.length ? sections : [nothing])].join('\n\n'))
}

export function* listActionItems(question: Question): Plan {
  const { tell } = question
  // `toISOString` gives UTC in a fixed width, which lets the start times be compared with it as
  // text.
  const since = new Date(Date.now() - 7 * DAY).toISOString()
  const meetings = meetingsOf(question).filter(({ start_time }) => start_time > since)
  yield search(question, 'meetings', meetings.length)
  const items = meetings.flatMap((meeting) => {
    // Takes the first section whose title contains one of these words in either language, such as
    // “Next steps”. A meeting without one adds nothing to the list, though the search step has
    // counted it.
    const next = meeting.summary.find(({ title }) => /next|action|việc|tiếp/i.test(title))
    return next ? [`**${linkMeeting(question, meeting)}**\n\n${next.content}`] : []
  })
  yield say(
    items.length > 0
      ? [tell('These were agreed on this week:', 'Những việc đã thống nhất trong tuần:'), ...items].join('\n\n')
      : tell('No meeting of this week has action items.', 'Không có cuộc họp nào trong tuần có việc cần làm.'),
  )
}

/** What was said about something, in the speakers' own words. */
export function* findInMeetings(question: Question, subject: string): Plan {
  const { tell } = question
  const meetings = meetingsOf(question)
  yield search(question, 'meetings', meetings.length)
  // At most two captions come from one meeting and six lines reach the answer, so three meetings
  // with two matches each fill it, the newest first.
  const found = meetings.flatMap((meeting) =>
    meeting.transcript.captions
      .filter(({ text }) => matches(subject, text))
      .slice(0, 2)
      .map(({ text, speaker_id }) => {
        const speaker = meeting.speakers.find(({ id }) => id === speaker_id)?.name ?? ''
        return `- ${linkMeeting(question, meeting)}: **${speaker}** “${text}”`
      }),
  )
  yield say(
    found.length > 0
      ? `${tell(`“${subject}” came up here:`, `“${subject}” được nhắc đến ở:`)}\n\n${found.slice(0, 6).join('\n')}`
      : tell(
          `Nobody has mentioned “${subject}” in a meeting that you can see.`,
          `Chưa ai nhắc đến “${subject}” trong các cuộc họp bạn có thể xem.`,
        ),
  )
}

/**
 * Shows the first 12 tasks in the order given, while the caller's sentence has the full number: of
 * 15 tasks, the last three are counted but not listed. A “|” in a title would start a new cell,
 * hence the slash.
 */
function tabulate(question: Question, tasks: TaskRow[]): string {
  const { context, tell, path } = question
  const rows = tasks.slice(0, 12).map((row) => {
    const { id, key, title, assignee, due_at } = viewTask(context, row)
    const day = due_at ? new Date(due_at).toLocaleDateString(tell('en', 'vi'), { month: 'short', day: 'numeric' }) : '–'
    return `| [${key}](${path(`tasks/${id}`)}) | ${title.replaceAll('|', '/')} | ${assignee?.name ?? '–'} | ${day} |`
  })
  const head = tell('| Task | Title | Assignee | Due |', '| Mã | Tiêu đề | Người phụ trách | Hạn |')
  return [head, '| --- | --- | --- | --- |', ...rows].join('\n')
}

export function* listDueTasks(question: Question, which: 'soon' | 'overdue'): Plan {
  const { context, text, tell } = question
  // “my” has to be a whole word, so “Amy” doesn't narrow the list to the asker's own tasks.
  const isMine = /\bmy\b|của tôi/i.test(text)
  const open = openTasksOf(question).filter(({ assignee_id }) => !isMine || assignee_id === context.user.id)
  yield search(question, 'tasks', open.length)
  // Both limits are ISO texts in UTC, compared as such with `due_at`. The start of the week
  // belongs to it and the end doesn't: asked on Monday at 10:00, a task due at that very moment is
  // “soon”, and one due next Monday at 10:00 is left out.
  const now = new Date().toISOString()
  const week = new Date(Date.now() + 7 * DAY).toISOString()
  // Tasks without a due date are dropped before the sort, which is what makes its `!` hold.
  const due = open
    .filter(({ due_at }) => due_at !== null && (which === 'overdue' ? due_at < now : due_at >= now && due_at < week))
    .toSorted((a, b) => a.due_at!.localeCompare(b.due_at!))
  if (due.length === 0) return yield say(tell('None. Enjoy the quiet.', 'Không có công việc nào.'))
  const intro =
    which === 'overdue'
      ? tell(`${due.length} tasks are overdue:`, `${due.length} công việc đã quá hạn:`)
      : tell(`${due.length} tasks are due within a week:`, `${due.length} công việc đến hạn trong một tuần:`)
  yield say(`${intro}\n\n${tabulate(question, due)}`)
}

export function* breakDownTasks(question: Question): Plan {
  const { context, tell } = question
  const open = openTasksOf(question)
  yield search(question, 'tasks', open.length)
  const counts = new Map<string, number>()
  for (const { assignee_id } of open) {
    // Tasks are grouped by the name shown. Those without an assignee, or with one that can't be
    // resolved, are counted together under “Nobody”.
    const name = summarizeUser(context, assignee_id)?.name ?? tell('Nobody', 'Chưa giao')
    counts.set(name, (counts.get(name) ?? 0) + 1)
  }
  // The sort is stable and the map keeps the order of insertion, so people with equal counts stay
  // in the order in which their first tasks were met.
  const rows = [...counts].toSorted((a, b) => b[1] - a[1]).map(([name, count]) => `| ${name} | ${count} |`)
  const head = tell('| Assignee | Open tasks |', '| Người phụ trách | Công việc đang mở |')
  yield say([tell('Who has how much:', 'Số việc theo người:'), '', head, '| --- | ---: |', ...rows].join('\n'))
}

/**
 * Tries a name that matches the words, then the thread's project, then one that the asker leads,
 * then the first of the workspace. Blank words skip the match by name. The result is undefined
 * only if the workspace has no projects.
 */
export const findProject = ({ context, thread }: Question, words: string): ProjectRow | undefined => {
  const projects = inWorkspace(context.data.projects, context.workspace)
  return (
    (words.trim() && projects.find(({ name }) => matches(words, name))) ||
    byId(projects, thread.project_id) ||
    projects.find(({ lead_id }) => lead_id === context.user.id) ||
    projects[0]
  )
}

export function* reportOnProject(question: Question, words: string): Plan {
  const { context, tell, path } = question
  const project = findProject(question, words)
  yield search(question, 'projects', inWorkspace(context.data.projects, context.workspace).length)
  if (!project) return yield say(tell('There are no projects yet.', 'Chưa có dự án nào.'))
  const tasks = context.data.tasks.filter(({ project_id }) => project_id === project.id)
  const done = tasks.filter(({ status_id }) => isCompleted(statusOf(context.data.taskStatuses, status_id)))
  // Counts on `updatesOf` giving the newest update first, as `findQuietProjects` does too.
  const [latest] = updatesOf(context, project.id)
  // Up to three unfinished tasks in the order in which they are stored, not by due date.
  const next = tasks.filter((task) => !done.includes(task)).slice(0, 3)
  const link = `[${project.name}](${path(`projects/${project.id}`)})`
  // The parts about next tasks and the last update may be `false` or undefined. They are filtered
  // out before the join, so that they leave no stray text or empty paragraphs.
  yield say(
    [
      tell(
        `**${link}**: ${done.length} of ${tasks.length} tasks are done${project.end_date ? `, and it ends on ${project.end_date.slice(0, 10)}` : ''}.`,
        `**${link}**: hoàn thành ${done.length}/${tasks.length} công việc${project.end_date ? `, kết thúc ngày ${project.end_date.slice(0, 10)}` : ''}.`,
      ),
      next.length > 0 && `${tell('Next:', 'Tiếp theo:')}\n\n${next.map(({ title }) => `- ${title}`).join('\n')}`,
      latest &&
        tell(
          `The last update was on ${latest.created_at.slice(0, 10)}.`,
          `Cập nhật gần nhất: ${latest.created_at.slice(0, 10)}.`,
        ),
    ]
      .filter(Boolean)
      .join('\n\n'),
  )
}

export function* findQuietProjects(question: Question): Plan {
  const { context, tell, path } = question
  const projects = inWorkspace(context.data.projects, context.workspace).filter(
    ({ status_id }) => !isCompleted(statusOf(context.data.projectStatuses, status_id)),
  )
  yield search(question, 'projects', projects.length)
  const since = new Date(Date.now() - 14 * DAY).toISOString()
  const quiet = projects.filter(({ id }) => (updatesOf(context, id)[0]?.created_at ?? '') < since)
  // The answer lists eight projects at most and doesn't say how many more there are.
  const list = quiet.slice(0, 8).map(({ id, name }) => `- [${name}](${path(`projects/${id}`)})`)
  yield say(
    quiet.length > 0
      ? `${tell('No update for two weeks:', 'Hai tuần chưa có cập nhật:')}\n\n${list.join('\n')}`
      : tell('All open projects have a recent update.', 'Mọi dự án đang mở đều có cập nhật gần đây.'),
  )
}

export function* countOnTime(question: Question): Plan {
  const { context, tell } = question
  const tasks = inWorkspace(context.data.tasks, context.workspace).filter(
    (task) => task.due_at !== null && isCompleted(statusOf(context.data.taskStatuses, task.status_id)),
  )
  yield search(question, 'tasks', tasks.length)
  // The last status change in the stored order stands for the moment of completion, so activities
  // have to be appended as they happen.
  const endOf = ({ id }: TaskRow) =>
    context.data.activities.findLast(({ subject_id, detail }) => subject_id === id && detail.type === 'status_changed')
      ?.created_at
  // A task without a recorded status change falls back to its own due date and so counts as on
  // time. Finishing exactly at the due time does as well.
  const onTime = tasks.filter((task) => (endOf(task) ?? task.due_at!) <= task.due_at!)
  // Rounded to whole percents: 5 of 8 is 62.5 and becomes 63. Without tasks the share is set to
  // 100, as 0 / 0 would give NaN.
  const share = tasks.length > 0 ? Math.round((onTime.length / tasks.length) * 100) : 100
  yield say(
    tell(
      `**${onTime.length} of ${tasks.length}** tasks with a due date were finished on time, which is ${share}%.`,
      `**${onTime.length}/${tasks.length}** công việc có hạn đã hoàn thành đúng hạn, tức ${share}%.`,
    ),
  )
}
