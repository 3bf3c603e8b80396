/*
 * Lists, creates, changes and deletes projects, and keeps the favorites, linked items and history
 * that belong to them. A change is first checked against the project as it would become, then the
 * new lists of linked items and attachments are worked out, and only then is the row written.
 * After a write that may alter the links, `tellOfMeetings` compares the old links with the new
 * ones and brings the history into line. `findProject`, `isOnProject` and `changeContext` are
 * exported for use elsewhere.
 */
import type { EntityReference, Id, ProjectListQuery } from '~/api/records.ts'
import { changeProject, recordActivity } from '../activities.ts'
import { changeAttachments, viewAttachments } from '../attachments.ts'
import type { ProjectRow } from '../data.ts'
import { createProjectRow } from '../rows.ts'
import { updatesOf, viewProject, viewProjectStatus, viewProjectUpdate } from '../views/projects.ts'
import { isCompleted, statusOf } from '../views/statuses.ts'
import { viewContext } from '../views/entities.ts'
import type { Viewer } from '../views/viewer.ts'
import type { CallAt, Handlers } from './handler.ts'
import { inWorkspace, passes, priorityRank, sorted } from './lists.ts'
import { findRecord } from './records.ts'
import { business, checkText, find, forbidden } from './refusal.ts'
import { acceptSuggestion } from './suggestions.ts'

/** The lead counts as a member. */
export const isOnProject = ({ lead_id, member_user_ids }: ProjectRow, userId: Id): boolean =>
  lead_id === userId || member_user_ids.includes(userId)

export const findProject = (call: CallAt<'project_id'>) => findRecord(call, 'project_id', call.data.projects, 'project')

function findProjectToChange(call: CallAt<'project_id'>, action: 'update' | 'delete'): ProjectRow {
  const project = findProject(call)
  // The action picks the capability by name, so `delete` reads `can_delete`. The names in the view
  // must keep to this pattern.
  if (!viewProject(call, project).capabilities[`can_${action}`]) throw forbidden(action, 'project')
  return project
}

/** Whether the project as it would be makes sense. */
function checkProject({ data }: Viewer, workspace: { id: Id }, project: Partial<ProjectRow>): void {
  // Expects a whole project, not just the changed fields. Missing teams default to an empty list
  // and are refused below, so an update has to merge the stored row in first.
  const { name, status_id, lead_id, member_user_ids = [], team_ids = [], start_date, end_date } = project
  checkText('name', name, 1, 100)
  find(inWorkspace(data.projectStatuses, workspace), 'id', status_id!, 'project_status')
  const members = inWorkspace(data.members, workspace)
  // A lead is looked up like any other member, but null or a missing lead is allowed.
  for (const id of [...member_user_ids, ...(lead_id ? [lead_id] : [])]) find(members, 'user_id', id, 'user')
  for (const id of team_ids) find(inWorkspace(data.teams, workspace), 'id', id, 'team')
  if (team_ids.length === 0) throw business('project_team_required', 'A project needs a team.')
  // The dates are compared as text, and a project may start and end on the same day. With either
  // date missing there is nothing to compare.
  if (start_date && end_date && start_date > end_date) throw business('invalid_date_range')
}

/** The related items after a change that links some and unlinks others. */
export function changeContext(
  ids: Id[],
  {
    linking_context = [],
    unlinking_context = [],
  }: { linking_context?: EntityReference[]; unlinking_context?: EntityReference[] },
): Id[] {
  // Unlinking comes before linking, so an id named in both stays linked and moves to the end. From
  // a and b, unlinking a and linking b and c gives b and c; the set drops the second b.
  const kept = ids.filter((id) => !unlinking_context.some(({ entity_id }) => entity_id === id))
  return [...new Set([...kept, ...linking_context.map(({ entity_id }) => entity_id)])]
}

/** A meeting stands in the project's history for as long as it is linked. */
function tellOfMeetings(viewer: Viewer, project: ProjectRow, before: Id[]): void {
  const { data } = viewer
  const isMeeting = (id: Id) => data.recordings.some((recording) => recording.id === id)
  // Only ids that are new and belong to a recording get an entry. Going from meeting M to meeting
  // N adds an entry for N here, and the filter below removes the one for M.
  for (const recording_id of project.context_ids.filter((id) => !before.includes(id) && isMeeting(id))) {
    recordActivity(viewer, project, { type: 'recording', recording_id })
  }
  // Ids of other kinds of items may be in this list too; they do no harm, as only activities of
  // type `recording` are compared with it.
  const gone = before.filter((id) => !project.context_ids.includes(id))
  data.activities = data.activities.filter(
    ({ subject_id, detail }) =>
      subject_id !== project.id || detail.type !== 'recording' || !gone.includes(detail.recording_id),
  )
}

function mark(call: CallAt<'project_id'>, favorite: boolean) {
  const project = findProject(call)
  // Taking the user out first keeps them from appearing twice when a favorite is marked again.
  const others = project.favorite_of.filter((id) => id !== call.user.id)
  project.favorite_of = favorite ? [...others, call.user.id] : others
}

export const projectHandlers = {
  listProjects(call) {
    const { data, user, query, workspace } = call
    const [member, team, linked] = [query.get('user_id'), query.get('team_id'), query.get('linked_entity_id')]
    const [after, before] = [query.get('end_date_after'), query.get('end_date_before')]
    // A parameter that is absent or empty lets every project through. Both date limits are
    // inclusive, and a project without an end date fails either of them: the empty string sorts
    // before any date, and null is ruled out outright.
    const rows = inWorkspace(data.projects, workspace).filter(
      (project) =>
        (!member || isOnProject(project, member)) &&
        (!team || project.team_ids.includes(team)) &&
        (!linked || project.context_ids.includes(linked)) &&
        (!after || (project.end_date ?? '') >= after) &&
        (!before || (project.end_date !== null && project.end_date <= before)) &&
        passes(query.get('is_favorite'), project.favorite_of.includes(user.id)) &&
        passes(query.get('is_completed'), isCompleted(statusOf(data.projectStatuses, project.status_id))),
    )
    // The result is a list of functions, not views, so that a project's view need only be built if
    // it lands on the page that is returned.
    return sorted<ProjectListQuery, ProjectRow>(rows, query, {
      name: ({ name }) => name,
      created_at: ({ created_at }) => created_at,
      updated_at: ({ updated_at }) => updated_at,
      start_date: ({ start_date }) => start_date,
      end_date: ({ end_date }) => end_date,
      priority: priorityRank,
    }).map((project) => () => viewProject(call, project))
  },

  fetchProject: (call) => viewProject(call, findProject(call)),

  createProject(call) {
    const { data, workspace, user, body } = call
    checkProject(call, workspace, body)
    const { context = [], ref_project_suggestion_id, ...fields } = body
    // Split in two because the project has no id yet. The second step, `accept`, waits until the
    // row exists.
    const accept = acceptSuggestion(call, 'project', ref_project_suggestion_id)
    // The creator becomes the lead unless the body names one; a null in the body also wins, as the
    // fields are spread later.
    const project = createProjectRow({
      lead_id: user.id,
      ...fields,
      workspace_id: workspace.id,
      context_ids: changeContext([], { linking_context: context }),
    })
    data.projects.push(project)
    recordActivity(call, project, { type: 'created' })
    accept(project.id)
    tellOfMeetings(call, project, [])
    return viewProject(call, project)
  },

  updateProject(call) {
    const project = findProjectToChange(call, 'update')
    // Checking the merged project catches clashes between new and stored values. If the stored
    // start is the 10th and only an end on the 1st of that month is sent, the change is refused.
    checkProject(call, call.workspace, { ...project, ...call.body })
    const {
      linking_context,
      unlinking_context,
      linking_attachments,
      unlinking_attachment_ids,
      ref_project_suggestion_id,
      ...fields
    } = call.body
    const accept = acceptSuggestion(call, 'project', ref_project_suggestion_id)
    const context_ids = changeContext(project.context_ids, { linking_context, unlinking_context })
    const attachment_ids = changeAttachments(call, project.workspace_id, project.attachment_ids, {
      linking_attachments,
      unlinking_attachment_ids,
    })
    accept(project.id)
    // Must be read before `changeProject`, because afterwards the old links could no longer be
    // told from the new. `changeContext` built a new array, so this one still holds the old ids.
    const before = project.context_ids
    changeProject(call, project, { ...fields, context_ids, attachment_ids })
    tellOfMeetings(call, project, before)
    return viewProject(call, project)
  },

  /** Its tasks stay, without a project. */
  deleteProject(call) {
    const { data } = call
    const project = findProjectToChange(call, 'delete')
    data.projects = data.projects.filter((other) => other !== project)
    data.projectUpdates = data.projectUpdates.filter(({ project_id }) => project_id !== project.id)
    // The texts of updates and the replies to them carry the project's id as well, so this one
    // filter clears them along with other comments.
    data.projectComments = data.projectComments.filter(({ project_id }) => project_id !== project.id)
    for (const task of data.tasks) if (task.project_id === project.id) task.project_id = null
  },

  markProjectAsFavorite: (call) => mark(call, true),
  unmarkProjectAsFavorite: (call) => mark(call, false),

  listProjectStatuses: (call) =>
    inWorkspace(call.data.projectStatuses, call.workspace).map((status) => viewProjectStatus(call, status)),

  listProjectUpdates: (call) => updatesOf(call, call.path.project_id).map((update) => viewProjectUpdate(call, update)),

  listProjectAttachments: (call) => viewAttachments(call, findProject(call).attachment_ids),
  listProjectContext: (call) => viewContext(call, findProject(call).context_ids),
} satisfies Handlers
