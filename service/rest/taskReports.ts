/*
 * Computes reports on the tasks of a workspace: a breakdown by two dimensions, how due dates were
 * kept, cycle and lead times, and daily amounts by status. All start from scopeOf, which applies
 * visibility and the common filters, and those that look at the past read each task's stages
 * through readStages. Calendar days are whole numbers counted in the user's time zone, so periods
 * and series come down to plain arithmetic.
 */
import type {
  BreakdownDimension,
  BreakdownItem,
  DueCounts,
  Id,
  ReportGranularity,
  StatusCategory,
  TaskSeries,
} from '~/api/records.ts'
import type { TaskRow } from '../data.ts'
import { completionOf, readStages, startOf } from '../taskHistory.ts'
import { statusOf } from '../views/statuses.ts'
import { canSeeTask } from '../views/tasks.ts'
import { byId, pick, summarizeUser, type Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace } from './lists.ts'
import { Refusal } from './refusal.ts'

const DAY = 24 * 60 * 60_000
/** From what is done to what is yet to come. */
const FLOW: StatusCategory[] = ['canceled', 'completed', 'started', 'unstarted', 'backlog']

interface ReportCall extends Viewer {
  workspace: { id: Id }
  query: { get(name: string): string | null }
}

/**
 * These names serve both as query parameters and as fields of a task, so scopeOf can compare them
 * in one loop.
 */
const FILTERS = ['team_id', 'project_id', 'assignee_id', 'priority', 'status_id'] as const

/** The tasks that a report counts. */
function scopeOf(call: ReportCall): TaskRow[] {
  // An absent filter is dropped, but an empty one is kept and matches tasks whose field is null,
  // so an empty assignee_id finds the unassigned ones.
  const wanted = FILTERS.map((name) => [name, call.query.get(name)] as const).filter(([, value]) => value !== null)
  return inWorkspace(call.data.tasks, call.workspace).filter(
    (task) => canSeeTask(call, task) && wanted.every(([name, value]) => (task[name] ?? '') === value),
  )
}

/**
 * Both bounds are inclusive and either may be missing. A number is taken as milliseconds, and a
 * null time is never within, even without bounds.
 */
function isWithin(call: ReportCall, name: string, time: string | number | null): boolean {
  const [from, to] = [call.query.get(`${name}_from`), call.query.get(`${name}_to`)]
  const moment = typeof time === 'string' ? Date.parse(time) : time
  return moment !== null && (!from || moment >= Date.parse(from)) && (!to || moment <= Date.parse(to))
}

/**
 * Each task weighs 1, or its estimate under that metric, where a task without one adds 0.
 */
const measure = ({ query }: ReportCall, task: TaskRow) =>
  query.get('metric') === 'estimate' ? (task.estimate ?? 0) : 1

const DIMENSIONS = ['status', 'status_category', 'priority', 'assignee', 'estimate', 'team', 'project'] as const

/**
 * Returning the known entry, not the query text, gives the result its type. A missing name is
 * refused like an unknown one.
 */
function readDimension({ query }: ReportCall, name: string): BreakdownDimension {
  const dimension = DIMENSIONS.find((known) => known === query.get(name))
  if (!dimension) throw new Refusal({ code: 'invalid_argument', message: `${name} names no dimension.` })
  return dimension
}

/**
 * The id is the key that queryTaskBreakdown groups by, so tasks that belong together must yield
 * the same one. Tasks without an assignee, estimate or project share the id 'none' and so form a
 * group of their own.
 */
function describe(viewer: Viewer, task: TaskRow, type: BreakdownDimension): BreakdownItem {
  const { data } = viewer
  const status = statusOf(data.taskStatuses, task.status_id)
  const user = summarizeUser(viewer, task.assignee_id)
  const project = byId(data.projects, task.project_id)
  switch (type) {
    case 'status':
      return { type, id: status.id, status: pick(status, 'name') }
    case 'status_category':
      return { type, id: status.category }
    case 'priority':
      return { type, id: task.priority }
    case 'assignee':
      return { type, id: user?.id ?? 'none', assignee: user && pick(user, 'name', 'avatar_url') }
    case 'estimate':
      return { type, id: String(task.estimate ?? 'none'), estimate: task.estimate }
    case 'team':
      return { type, id: task.team_id, team: pick(byId(data.teams, task.team_id)!, 'name') }
    case 'project':
      return { type, id: project?.id ?? 'none', project: project ? pick(project, 'name') : null }
  }
}

/** What has an order of its own. */
const RANKS = ['backlog', 'unstarted', 'started', 'completed', 'canceled', 'urgent', 'high', 'medium', 'low', 'none']
/**
 * Estimates rank by number, a missing one last. Other ids rank by their place in RANKS; ids of
 * users, teams and the like aren't in it and get -1, which puts them ahead of 'none'.
 */
const rankOf = ({ id, type, estimate }: BreakdownItem) =>
  type === 'estimate' ? (estimate ?? Infinity) : RANKS.indexOf(id)
const byRank = (a: BreakdownItem, b: BreakdownItem) => {
  const [first, second] = [rankOf(a), rankOf(b)]
  // Infinity minus Infinity is NaN, so equal ranks are settled before subtracting.
  return first === second ? 0 : first - second
}

/** Days counted from 1970, as the user's calendar has them. */
function dayCounter({ user }: Viewer): (time: number) => number {
  // The en-CA format writes a date as 2024-03-05, which Date.parse reads as midnight UTC, so the
  // division by DAY gives a whole number. At 23:30 UTC on that date, a user in Tokyo is already
  // counted in the next day.
  const format = new Intl.DateTimeFormat('en-CA', { timeZone: user.timezone ?? 'UTC' })
  return (time) => Date.parse(format.format(time)) / DAY
}
const dateOf = (day: number) => new Date(day * DAY).toISOString().slice(0, 10)

/** The first day of the period that a day is in, and the last. */
function periodOf(day: number, granularity: ReportGranularity): [number, number] {
  // Weeks run from Monday to Sunday. For day 0, (0 + 3) % 7 is 3, so its week goes from day -3 to
  // day 3.
  const date = new Date(day * DAY)
  // 1 January 1970 was a Thursday.
  if (granularity === 'week') return [day - ((day + 3) % 7), day - ((day + 3) % 7) + 6]
  const months = granularity === 'quarter' ? 3 : 1
  // May is month 4: by quarters this gives 3, which is April, and by months it stays 4.
  const first = Math.floor(date.getUTCMonth() / months) * months
  const start = (month: number) => Date.UTC(date.getUTCFullYear(), month) / DAY
  // Date.UTC carries month 12 over into January of the next year, so the day before it is right
  // for December as well.
  return [start(first), start(first + months) - 1]
}

export const taskReportHandlers = {
  queryTaskBreakdown(call) {
    const [groupBy, segmentBy] = [readDimension(call, 'group_by'), readDimension(call, 'segment_by')]
    // Groups hold their segments in a second map, and both are filled as tasks come up, so a group
    // or segment without tasks doesn't appear.
    const rows = new Map<string, BreakdownItem & { segments: Map<string, BreakdownItem & { value: number }> }>()
    for (const task of scopeOf(call).filter(({ created_at }) => isWithin(call, 'created', created_at))) {
      const item = describe(call, task, groupBy)
      const row = rows.get(item.id) ?? { ...item, segments: new Map() }
      const part = describe(call, task, segmentBy)
      const segment = row.segments.get(part.id) ?? { ...part, value: 0 }
      segment.value += measure(call, task)
      row.segments.set(part.id, segment)
      rows.set(item.id, row)
    }
    const data = [...rows.values()].map((row) => ({ ...row, segments: [...row.segments.values()].toSorted(byRank) }))
    const sizeOf = ({ segments }: (typeof data)[number]) => segments.reduce((sum, { value }) => sum + value, 0)
    // Estimates stay in numeric order; for other groupings the largest total comes first.
    return { data: data.toSorted(groupBy === 'estimate' ? byRank : (a, b) => sizeOf(b) - sizeOf(a)) }
  },

  queryTaskDuePerformance(call) {
    const dayOf = dayCounter(call)
    const granularity = (call.query.get('granularity') ?? 'week') as ReportGranularity
    const tasks = scopeOf(call).filter(
      ({ status_id }) => statusOf(call.data.taskStatuses, status_id).category !== 'canceled',
    )
    const stages = readStages(call.data, tasks)
    // A function, so that the summary and each period get counts of their own and don't share one
    // object.
    const none = (): DueCounts => ({ on_time: 0, late: 0, overdue: 0 })
    const summary = { ...none(), no_date: 0 }
    const periods = new Map<number, { period_start: string; period_end: string; counts: DueCounts }>()
    for (const task of tasks) {
      // Counted before the range is looked at, since a task without a due date can't fall into
      // one.
      if (task.due_at === null) summary.no_date += 1
      if (task.due_at === null || !isWithin(call, 'due', task.due_at)) continue
      const due = Date.parse(task.due_at)
      const completed = completionOf(stages.get(task.id)!)
      // What is still to be done in time counts nowhere yet.
      if (completed === null && due > Date.now()) continue
      // Finishing exactly at the due time is still on time. An open task that gets this far has
      // reached its due time.
      const outcome = completed === null ? 'overdue' : completed <= due ? 'on_time' : 'late'
      // The due date picks the period, not the date of completion, so a task due in March and
      // finished in April counts as late in March.
      const [first, last] = periodOf(dayOf(due), granularity)
      const period = periods.get(first) ?? { period_start: dateOf(first), period_end: dateOf(last), counts: none() }
      periods.set(first, period)
      period.counts[outcome] += 1
      summary[outcome] += 1
    }
    return { periods: [...periods].toSorted(([a], [b]) => a - b).map(([, period]) => period), summary }
  },

  queryTaskLifecycleMetrics(call) {
    const tasks = scopeOf(call)
    const stages = readStages(call.data, tasks)
    const data = tasks.flatMap(({ id }) => {
      const past = stages.get(id)!
      const completed = completionOf(past)
      // The empty array makes flatMap drop tasks that are still open or were completed outside the
      // range.
      if (completed === null || !isWithin(call, 'completed', completed)) return []
      const seconds = (from: number) => Math.max(0, Math.round((completed - from) / 1000))
      return {
        task_id: id,
        completed_at: new Date(completed).toISOString(),
        cycle_time: seconds(startOf(past)),
        lead_time: seconds(past[0]!.from),
      }
    })
    return { data }
  },

  /** How much there was of each status at the end of each day: by name for a team, else by category. */
  queryTaskTimeSeries(call) {
    const { data, query } = call
    const dayOf = dayCounter(call)
    const first = dayOf(Date.parse(query.get('from') ?? new Date().toISOString()))
    // The series ends today at the latest, even if a later day is asked for.
    const last = Math.min(dayOf(Date.parse(query.get('to') ?? new Date().toISOString())), dayOf(Date.now()))
    const team = query.get('team_id')
    const tasks = scopeOf(call)
    // By how much each day differs from the one before.
    const changes = new Map<string, number[]>()
    // For a team, a past status is matched by name among that team's statuses; a name it doesn't
    // have falls back to the category. Without a team the category is the key.
    const idOf = ({ name, category }: { name: string; category: StatusCategory }) =>
      team
        ? (data.taskStatuses.find((status) => status.team_id === team && status.name === name)?.id ?? category)
        : category
    const history = readStages(data, tasks)
    for (const task of tasks) {
      const value = measure(call, task)
      const stages = history.get(task.id)!
      stages.forEach(({ from, status }, index) => {
        const begin = Math.max(dayOf(from), first)
        // A stage lasts up to the day on which the next begins, and the latest one runs past the
        // end of the range. A stage entered and left on the same day gets begin equal to end and
        // is skipped, because only the status at the end of a day counts.
        const end = Math.max(index + 1 < stages.length ? dayOf(stages[index + 1]!.from) : last + 1, first)
        if (begin >= end || begin > last) return
        const id = idOf(status)
        // One slot for each day and a spare one for stages that outlast the range: days 10 to 12
        // need 4 slots.
        const days = changes.get(id) ?? Array<number>(last - first + 2).fill(0)
        changes.set(id, days)
        // With a range of days 10 to 13, a task of value 1 in this status on days 11 and 12 adds 1
        // to slot 1 and takes 1 from slot 3. The running sum then reads 0, 1, 1, 0.
        days[begin - first]! += value
        days[Math.min(end, last + 1) - first]! -= value
      })
    }
    const series = [...changes].map(([id, days]): TaskSeries => {
      let value = 0
      // Cuts off the spare slot; the rest is summed up from day to day.
      const points = days
        .slice(0, -1)
        .map((change, index) => ({ date: dateOf(first + index), value: (value += change) }))
      // An id that no status has is a category that idOf fell back to.
      const status = byId(data.taskStatuses, id)
      return status
        ? { id, type: 'status', status: pick(status, 'name', 'category'), category: status.category, points }
        : { id, type: 'status_category', category: id as StatusCategory, points }
    })
    const rank = ({ category }: TaskSeries) => FLOW.indexOf(category!)
    return { data: series.toSorted((a, b) => rank(a) - rank(b)) }
  },
} satisfies Handlers
