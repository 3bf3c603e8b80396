/*
 * Changes stored records and writes the history that goes with each change. `changeTask`,
 * `changeProject` and `changeEntity` compare the new values with the row, push one activity for
 * each real difference through `recordActivity`, and only then assign the values to the row. The
 * order matters, because the old values are read from that same row. Tasks and projects have a
 * describing function per field, while the other entities map each field to a name in
 * `ENTITY_FIELDS`. A field in neither table is written all the same, but leaves no trace in the
 * history.
 */
import type { ActivityField, ActivityValue, Id, Priority } from '~/api/records.ts'
import type { ActivityDetail, ActivityRow, ProjectRow, ServiceData, TaskRow } from './data.ts'
import type { StoredEntity } from './views/access.ts'
import { byId, pick, type Viewer } from './views/viewer.ts'

interface Subject {
  id: Id
  workspace_id: Id
}

/**
 * Adds to the history of an entity, a project or a task. Changed fields add theirs by themselves: see `changeTask`,
 * `changeProject` and `changeEntity`.
 */
export function recordActivity(
  { data, user }: Pick<Viewer, 'data' | 'user'>,
  { id, workspace_id }: Subject,
  detail: ActivityDetail,
  fields: Partial<Pick<ActivityRow, 'user_id' | 'is_ai' | 'created_at'>> = {},
): void {
  // `fields` is spread last, so a caller can put another user, the AI mark or another time in
  // place of the defaults. A key that is present but `undefined` would replace its default too.
  data.activities.push({
    id: crypto.randomUUID(),
    workspace_id,
    subject_id: id,
    user_id: user.id,
    is_ai: false,
    created_at: new Date().toISOString(),
    detail,
    ...fields,
  })
}

/** Both ends of a link tell of it. */
export function recordLink(viewer: Viewer, type: 'link_added' | 'link_removed', one: Subject, other: Subject): void {
  // Linking A to B leaves an entry on A that targets B and one on B that targets A, each in the
  // workspace of its own subject.
  recordActivity(viewer, one, { type, target_id: other.id })
  recordActivity(viewer, other, { type, target_id: one.id })
}

type Describe<Value> = (data: ServiceData, from: Value, to: Value) => ActivityDetail
/**
 * Each key is optional: leaving one out is how a field is kept out of the history.
 */
type Descriptions<Row> = { [Key in keyof Row]?: Describe<Row[Key]> }

const statusIn = (rows: ServiceData['taskStatuses' | 'projectStatuses'], id: Id) => {
  const status = rows.find((row) => row.id === id)
  // An id that no status has is described as null rather than refused, so the change still gets
  // its entry.
  return status ? pick(status, 'name', 'category') : null
}
const userNamed = ({ users }: ServiceData, id: Id | null) => {
  const user = byId(users, id)
  return user ? pick(user, 'name') : null
}
const projectNamed = ({ projects, workspaces }: ServiceData, id: Id | null) => {
  const project = byId(projects, id)
  if (!project) return null
  // The workspace of a project must be among the data: the lookup is asserted, not checked.
  return { ...pick(project, 'id', 'name'), workspace: pick(byId(workspaces, project.workspace_id)!, 'url_key') }
}

/**
 * Spread into both tables below. The object has no declared type, so without `as const` each
 * `type` would widen to `string` and no longer fit `ActivityDetail`.
 */
const SHARED = {
  priority: (_: ServiceData, from_priority: Priority, to_priority: Priority) => ({
    type: 'priority_changed' as const,
    from_priority,
    to_priority,
  }),
  start_date: (_: ServiceData, from_start_date: string | null, to_start_date: string | null) => ({
    type: 'start_date_changed' as const,
    from_start_date,
    to_start_date,
  }),
}

const TASK: Descriptions<TaskRow> = {
  ...SHARED,
  status_id: ({ taskStatuses }, from, to) => ({
    type: 'status_changed',
    from_status: statusIn(taskStatuses, from),
    to_status: statusIn(taskStatuses, to),
  }),
  assignee_id: (data, from, to) => ({
    type: 'assignee_changed',
    from_assignee: userNamed(data, from),
    to_assignee: userNamed(data, to),
  }),
  estimate: (_, from_estimate, to_estimate) => ({ type: 'estimate_changed', from_estimate, to_estimate }),
  project_id: (data, from, to) => ({
    type: 'project_changed',
    from_project: projectNamed(data, from),
    to_project: projectNamed(data, to),
  }),
  due_at: (_, from_due_at, to_due_at) => ({ type: 'due_at_changed', from_due_at, to_due_at }),
}

const PROJECT: Descriptions<ProjectRow> = {
  ...SHARED,
  status_id: ({ projectStatuses }, from, to) => ({
    type: 'status_changed',
    from_status: statusIn(projectStatuses, from),
    to_status: statusIn(projectStatuses, to),
  }),
  lead_id: (data, from, to) => ({
    type: 'lead_changed',
    from_lead: userNamed(data, from),
    to_lead: userNamed(data, to),
  }),
  end_date: (_, from_end_date, to_end_date) => ({ type: 'end_date_changed', from_end_date, to_end_date }),
}

/** The fields whose changes an entity's history tells. */
const ENTITY_FIELDS: Record<StoredEntity['type'], Record<string, ActivityField>> = {
  recording: {
    title: 'recording_title',
    language: 'recording_language',
    transcription_terms: 'recording_transcription_terms',
    expected_speaker_count: 'recording_expected_speaker_count',
    summary_template_id: 'summary_template',
  },
  contact: {
    name: 'contact_name',
    email: 'contact_email',
    phone: 'contact_phone',
    job_title: 'contact_job_title',
    image_url: 'contact_image',
    description: 'contact_description',
    summary_template_id: 'summary_template',
  },
  company: {
    name: 'company_name',
    domain: 'company_domain',
    image_url: 'company_image',
    description: 'company_description',
    industry: 'company_industry',
    employee_range: 'company_employee_range',
    summary_template_id: 'summary_template',
  },
  file: { summary_template_id: 'summary_template' },
}

/**
 * Missing and null count as equal, so going from `undefined` to null is no change. The rest is
 * compared by its JSON text: two lists with the same items in the same order are equal, but `['a',
 * 'b']` and `['b', 'a']` differ.
 */
const differs = (a: unknown, b: unknown) => JSON.stringify(a ?? null) !== JSON.stringify(b ?? null)

function change<Row extends Subject>(viewer: Viewer, row: Row, fields: Partial<Row>, descriptions: Descriptions<Row>) {
  for (const key of Object.keys(fields) as (keyof Row)[]) {
    const describe = descriptions[key]
    // Skips fields without a description, fields given as `undefined` and values that stay the
    // same, so saving a form unchanged adds nothing to the history.
    if (!describe || fields[key] === undefined || !differs(row[key], fields[key])) continue
    recordActivity(viewer, row, describe(viewer.data, row[key], fields[key]!))
  }
  // Changes the stored row itself and returns that same object, so whoever already holds the row
  // sees the new values.
  return Object.assign(row, fields)
}

/** Writes the fields into the task, and what they change into its history. */
export const changeTask = (viewer: Viewer, task: TaskRow, fields: Partial<TaskRow>) =>
  change(viewer, task, fields, TASK)

/**
 * The time is spread after the caller's fields and wins over theirs. It is renewed even when
 * nothing differs, and as `PROJECT` doesn't describe it, it makes no entry.
 */
export const changeProject = (viewer: Viewer, project: ProjectRow, fields: Partial<ProjectRow>) =>
  change(viewer, project, { ...fields, updated_at: new Date().toISOString() }, PROJECT)

/** The same for a contact, a company, a recording or a file. */
export function changeEntity<Stored extends StoredEntity>(
  viewer: Viewer,
  { type, row }: Stored,
  fields: Partial<Stored['row']>,
): Stored['row'] {
  // The same object under a looser type, so that it can be read by any key; nothing is copied.
  const known = row as unknown as Record<string, ActivityValue>
  for (const [key, to] of Object.entries(fields) as [string, ActivityValue][]) {
    const field = ENTITY_FIELDS[type][key]
    const from = known[key] ?? null
    if (!field || to === undefined || !differs(from, to)) continue
    // Renaming a contact from An to Binh records the field `contact_name`, from `An`, to `Binh`.
    recordActivity(viewer, row, { type: 'field_changed', change: { field, from, to } })
  }
  // As with projects, the time comes last and is set on each call, whether or not a field
  // differed.
  return Object.assign(row, fields, { updated_at: new Date().toISOString() })
}
