/*
 * Serves the tasks of a workspace, together with their order, subscribers, attachments, context
 * and statuses. Requests for one task start from findTask or findTaskToChange, which refuse what
 * the caller can't see or may not do. In creating and updating, the title, status and suggestion
 * are checked before the task is written, so those refusals leave it as it was. New rows pass
 * through storeTask, and edits to fields through changeTask, while position and the subscriber
 * list are also set directly on the row.
 */
import type { Id, TaskListQuery } from '~/api/records.ts'
import { changeTask, recordActivity } from '../activities.ts'
import { changeAttachments, viewAttachments } from '../attachments.ts'
import type { TaskRow, TeamRow } from '../data.ts'
import { notifyOthers, type Notifier } from '../notifications.ts'
import { createTaskRow } from '../rows.ts'
import { viewContext } from '../views/entities.ts'
import { isCompleted, statusOf } from '../views/statuses.ts'
import { canSeeTask, taskCapabilitiesOf, viewTask, viewTaskStatus } from '../views/tasks.ts'
import { byId, summarizeUsers, type Viewer } from '../views/viewer.ts'
import { canSeeTeam } from '../views/workspaces.ts'
import type { Call, CallAt, Handlers } from './handler.ts'
import { inWorkspace, passes, priorityRank, sorted } from './lists.ts'
import { changeContext } from './projects.ts'
import { findRecord } from './records.ts'
import { business, checkText, find, forbidden, notFound } from './refusal.ts'
import { acceptSuggestion } from './suggestions.ts'

/**
 * Asks for no more than storing a task needs, so it can be done without a whole call.
 */
type Actor = Pick<Viewer, 'data' | 'user'>

/**
 * A task that the caller can't see is answered as if it didn't exist.
 */
export function findTask(call: CallAt<'task_id'>): TaskRow {
  const task = findRecord(call, 'task_id', call.data.tasks, 'task')
  if (!canSeeTask(call, task)) throw notFound('task')
  return task
}

/**
 * Visibility comes first: a hidden task gives not found, and only a visible one that the caller
 * may not change gives forbidden.
 */
export function findTaskToChange(call: CallAt<'task_id'>, action: 'update' | 'delete'): TaskRow {
  const task = findTask(call)
  if (!taskCapabilitiesOf(call, task)[`can_${action}`]) throw forbidden(action, 'task')
  return task
}

/** A filter's empty text asks for rows without the value. */
const has = (filter: string | null, value: string | null) => filter === null || filter === (value ?? '')

function isWanted({ data, query }: Call<'listTasks'>, task: TaskRow): boolean {
  const status = statusOf(data.taskStatuses, task.status_id)
  const linked = query.get('linked_entity_id')
  // Due times are compared as text, which follows time only while both sides are written in the
  // same ISO form. A task without a due date fails either bound: an empty text sorts before any
  // lower bound, and the upper one needs its own test for null, since an empty text would pass.
  const [after, before] = [query.get('due_at_after'), query.get('due_at_before')]
  return (
    has(query.get('team_id'), task.team_id) &&
    has(query.get('assignee_id'), task.assignee_id) &&
    has(query.get('project_id'), task.project_id) &&
    has(query.get('parent_task_id'), task.parent_task_id) &&
    has(query.get('priority'), task.priority) &&
    has(query.get('status_name'), status.name) &&
    has(query.get('status_category'), status.category) &&
    passes(query.get('is_completed'), isCompleted(status)) &&
    (!linked || task.context_ids.includes(linked)) &&
    (!after || (task.due_at ?? '') >= after) &&
    (!before || (task.due_at !== null && task.due_at <= before))
  )
}

/** A task is never nested below itself. */
function checkParent({ data }: Call<'updateTask'>, task: TaskRow, parentId: string | null | undefined): void {
  // Climbs from the wanted parent to the top. If B lies below A, making B the parent of A climbs
  // from B to A and meets the task itself. Null, undefined and an id that no task has end the
  // climb without a refusal.
  for (let id = parentId ?? null; id !== null; id = byId(data.tasks, id)?.parent_task_id ?? null) {
    if (id === task.id) throw business('task_parent_cycle')
  }
}

/** Each team has statuses of its own. */
function checkStatus({ data }: Viewer, teamId: Id, statusId: Id | undefined): void {
  if (statusId === undefined) return
  const status = find(data.taskStatuses, 'id', statusId, 'task_status')
  // A status of another team is answered as if it didn't exist.
  if (status.team_id !== teamId) throw notFound('task_status')
}

/**
 * Where positions are equal, the older task comes first.
 */
const inOrder = (a: TaskRow, b: TaskRow) => a.position - b.position || a.created_at.localeCompare(b.created_at)

/** All tasks of a workspace have one order, since the neighbours of a task may belong to another team. */
function placeTask({ data }: Viewer, task: TaskRow, previousId: Id | null, nextId: Id | null): void {
  // The task is taken out before the neighbours are looked up, so their indexes are right for
  // putting it back in.
  const others = inWorkspace(data.tasks, { id: task.workspace_id })
    .filter((other) => other !== task)
    .toSorted(inOrder)
  const indexOf = (id: Id | null) => others.findIndex((other) => other.id === id)
  const after = indexOf(previousId)
  const before = indexOf(nextId)
  // The previous neighbour decides, then the next one, and if neither is found the task goes to
  // the end. Among A, B, C with A as the previous, it is inserted at index 1, which gives A, task,
  // B, C.
  others.splice(after >= 0 ? after + 1 : before >= 0 ? before : others.length, 0, task)
  // Numbers the whole workspace afresh from 0, so no gaps or equal positions remain.
  others.forEach((other, position) => (other.position = position))
}

/** Where a task of the user's begins when nobody says so. */
export function beginningOf({ data, user }: Actor, teams: TeamRow[]): Pick<TaskRow, 'team_id' | 'status_id'> {
  // A team that the user belongs to is preferred over the first one. The list must not be empty,
  // and the chosen team must have at least one status.
  const team = teams.find(({ member_ids }) => member_ids.includes(user.id)) ?? teams[0]!
  const statuses = data.taskStatuses.filter(({ team_id }) => team_id === team.id)
  const status = statuses.find(({ category }) => category === 'unstarted') ?? statuses[0]!
  return { team_id: team.id, status_id: status.id }
}

/**
 * Stores the fields without checking them, so callers do that first. The user and the assignee
 * become subscribers, listed once if they are the same person.
 */
export function storeTask(actor: Actor, fields: Omit<Parameters<typeof createTaskRow>[0], 'number'>, is_ai = false) {
  const { data, user } = actor
  // Numbers run within a team: after 1, 2 and 5 comes 6, and a team without tasks starts at 1
  // because of the 0 in Math.max.
  const numbers = data.tasks.filter(({ team_id }) => team_id === fields.team_id).map(({ number }) => number)
  const task = createTaskRow({
    ...fields,
    number: Math.max(0, ...numbers) + 1,
    subscriber_ids: [...new Set([user.id, fields.assignee_id ?? user.id])],
  })
  data.tasks.push(task)
  recordActivity(actor, task, { type: 'created' }, { is_ai })
  return task
}

/**
 * Reads the assignee from the row, so it has to be called after the new one is stored.
 */
const tellAssignee = (call: Notifier, { workspace_id, assignee_id, id, title }: TaskRow) =>
  notifyOthers(call, workspace_id, [assignee_id], {
    type: 'task_assigned',
    task_id: id,
    task_title: title,
    assigned_by_name: call.user.name,
  })

const viewSubscribers = (viewer: Viewer, { subscriber_ids }: TaskRow) =>
  summarizeUsers(viewer, subscriber_ids).map((user) => ({ user }))

export const taskHandlers = {
  listTasks(call) {
    const rows = inWorkspace(call.data.tasks, call.workspace)
      .filter((task) => canSeeTask(call, task) && isWanted(call, task))
      .toSorted(inOrder)
    // The rows come back as functions, so a task's view is built only when its function is called.
    return sorted<TaskListQuery, TaskRow>(rows, call.query, {
      created_at: ({ created_at }) => created_at,
      due_at: ({ due_at }) => due_at,
      priority: priorityRank,
      estimate: ({ estimate }) => estimate,
    }).map((task) => () => viewTask(call, task))
  },

  fetchTask: (call) => viewTask(call, findTask(call)),

  createTask(call) {
    const { data, workspace, body } = call
    checkText('title', body.title, 1, 200)
    const team = find(inWorkspace(data.teams, workspace), 'id', body.team_id, 'team')
    if (!canSeeTeam(call, team)) throw notFound('team')
    checkStatus(call, team.id, body.status_id)
    // The context and the suggestion aren't stored under these names, so they are kept out of the
    // fields.
    const { context = [], ref_task_suggestion_id, ...fields } = body
    const accept = acceptSuggestion(call, 'task', ref_task_suggestion_id)
    const context_ids = changeContext([], { linking_context: context })
    const task = storeTask(call, { ...fields, workspace_id: workspace.id, context_ids })
    // Needs the task to be stored already, since linking it to the suggestion's entity looks it up
    // by id.
    accept(task.id)
    tellAssignee(call, task)
    return viewTask(call, task)
  },

  updateTask(call) {
    const task = findTaskToChange(call, 'update')
    checkStatus(call, task.team_id, call.body.status_id)
    checkText('title', call.body.title, 1, 200)
    checkParent(call, task, call.body.parent_task_id)
    const {
      linking_context,
      unlinking_context,
      linking_attachments,
      unlinking_attachment_ids,
      ref_task_suggestion_id,
      ...fields
    } = call.body
    const accept = acceptSuggestion(call, 'task', ref_task_suggestion_id)
    const context_ids = changeContext(task.context_ids, { linking_context, unlinking_context })
    const attachment_ids = changeAttachments(call, task.workspace_id, task.attachment_ids, {
      linking_attachments,
      unlinking_attachment_ids,
    })
    accept(task.id)
    // Whoever gets a task hears of it from then on.
    const subscriber_ids = [...new Set([...task.subscriber_ids, ...(fields.assignee_id ? [fields.assignee_id] : [])])]
    // Has to be worked out before changeTask puts the new assignee on the row. An undefined
    // assignee means no change, while null takes the task from its assignee.
    const isReassigned = fields.assignee_id !== undefined && fields.assignee_id !== task.assignee_id
    changeTask(call, task, { ...fields, context_ids, attachment_ids, subscriber_ids })
    if (isReassigned) tellAssignee(call, task)
    return viewTask(call, task)
  },

  reorderTask(call) {
    const { body } = call
    const task = findTaskToChange(call, 'update')
    // Must come before placeTask, which renumbers stored rows at once; a refusal after it would
    // leave the new order behind.
    checkStatus(call, task.team_id, body.status_id)
    placeTask(call, task, body.previous_task_id, body.next_task_id)
    return viewTask(call, changeTask(call, task, { status_id: body.status_id }))
  },

  deleteTask(call) {
    const { data } = call
    const task = findTaskToChange(call, 'delete')
    data.tasks = data.tasks.filter((other) => other !== task)
    // Subtasks outlive their parent and move to the top level, so no task names a parent that is
    // gone.
    for (const other of data.tasks) if (other.parent_task_id === task.id) other.parent_task_id = null
    // Comments go with the task, and so do relations, whichever end of them it was.
    data.taskComments = data.taskComments.filter(({ task_id }) => task_id !== task.id)
    data.taskRelations = data.taskRelations.filter(
      ({ task_id, related_task_id }) => task_id !== task.id && related_task_id !== task.id,
    )
  },

  listTaskSubscribers: (call) => viewSubscribers(call, findTask(call)),

  updateTaskSubscribers(call) {
    const { data, workspace, body } = call
    const task = findTask(call)
    const members = inWorkspace(data.members, workspace)
    // Every id is looked up among the members before the list is touched, so one unknown user
    // refuses the whole change.
    for (const id of body.user_ids) find(members, 'user_id', id, 'user')
    // Replaces the list instead of adding to it. Repeated ids count once, and an empty list leaves
    // no subscribers.
    task.subscriber_ids = [...new Set(body.user_ids)]
    return viewSubscribers(call, task)
  },

  listTaskAttachments: (call) => viewAttachments(call, findTask(call).attachment_ids),
  listTaskContext: (call) => viewContext(call, findTask(call).context_ids),

  listTaskStatuses(call) {
    const { data, workspace, query } = call
    const team = query.get('team_id')
    // Without a team_id, the statuses of every team that the caller can see are listed.
    const rows = inWorkspace(data.taskStatuses, workspace).filter(
      ({ team_id }) => (!team || team === team_id) && canSeeTeam(call, byId(data.teams, team_id)!),
    )
    return { items: rows.map((status) => viewTaskStatus(call, status)), capabilities: { can_create: true } }
  },
} satisfies Handlers
