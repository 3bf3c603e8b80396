import { changeTask, recordActivity } from '../activities.ts'
import { changeAttachments, viewAttachments } from '../attachments.ts'
import type { TaskRow } from '../data.ts'
import { createTaskRow } from '../rows.ts'
import { viewContext } from '../views/entities.ts'
import { isCompleted, statusOf } from '../views/statuses.ts'
import { canSeeTask, viewTask, viewTaskStatus } from '../views/tasks.ts'
import { byId } from '../views/viewer.ts'
import { canSeeTeam } from '../views/workspaces.ts'
import type { Call, CallAt, Handlers } from './handler.ts'
import { inWorkspace, passes, priorityRank, sorted } from './lists.ts'
import { changeContext } from './projects.ts'
import { findRecord } from './records.ts'
import { business, checkText, notFound } from './refusal.ts'

export function findTask(call: CallAt<'task_id'>): TaskRow {
  const task = findRecord(call, 'task_id', call.data.tasks, 'task')
  if (!canSeeTask(call, task)) throw notFound('task')
  return task
}

/** A filter's empty text asks for rows without the value. */
const has = (filter: string | null, value: string | null) => filter === null || filter === (value ?? '')

function isWanted({ data, query }: Call<'listTasks'>, task: TaskRow): boolean {
  const status = statusOf(data.taskStatuses, task.status_id)
  const linked = query.get('linked_entity_id')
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
  for (let id = parentId ?? null; id !== null; id = byId(data.tasks, id)?.parent_task_id ?? null) {
    if (id === task.id) throw business('task_parent_cycle')
  }
}

export const taskHandlers = {
  listTasks(call) {
    const rows = inWorkspace(call.data.tasks, call.workspace)
      .filter((task) => canSeeTask(call, task) && isWanted(call, task))
      .toSorted((a, b) => a.position - b.position || a.created_at.localeCompare(b.created_at))
    return sorted<TaskRow>(rows, call.query, {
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
    const { context = [], ref_task_suggestion_id: _, ...fields } = body
    const numbers = data.tasks.filter(({ team_id }) => team_id === body.team_id).map(({ number }) => number)
    const task = createTaskRow({
      ...fields,
      workspace_id: workspace.id,
      number: Math.max(0, ...numbers) + 1,
      context_ids: changeContext([], { linking_context: context }),
    })
    data.tasks.push(task)
    recordActivity(call, task, { type: 'created' })
    return viewTask(call, task)
  },

  updateTask(call) {
    const task = findTask(call)
    checkText('title', call.body.title, 1, 200)
    checkParent(call, task, call.body.parent_task_id)
    const {
      linking_context,
      unlinking_context,
      linking_attachments,
      unlinking_attachment_ids,
      ref_task_suggestion_id: _,
      ...fields
    } = call.body
    const context_ids = changeContext(task.context_ids, { linking_context, unlinking_context })
    const attachment_ids = changeAttachments(call, task.workspace_id, task.attachment_ids, {
      linking_attachments,
      unlinking_attachment_ids,
    })
    return viewTask(call, changeTask(call, task, { ...fields, context_ids, attachment_ids }))
  },

  deleteTask(call) {
    const task = findTask(call)
    call.data.tasks = call.data.tasks.filter((other) => other !== task)
  },

  listTaskAttachments: (call) => viewAttachments(call, findTask(call).attachment_ids),
  listTaskContext: (call) => viewContext(call, findTask(call).context_ids),

  listTaskStatuses(call) {
    const { data, workspace, query } = call
    const team = query.get('team_id')
    const rows = inWorkspace(data.taskStatuses, workspace).filter(
      ({ team_id }) => (!team || team === team_id) && canSeeTeam(call, byId(data.teams, team_id)!),
    )
    return { items: rows.map((status) => viewTaskStatus(call, status)), capabilities: { can_create: true } }
  },
} satisfies Handlers
