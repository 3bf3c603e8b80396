/*
 * Links tasks to each other. A relation is stored once, on the task it was created from, and reads
 * through INVERSE_RELATIONS from the other end. Creating one looks for the same relation from both
 * sides before storing it, and a duplicate also closes one of the two tasks.
 */
import type { TaskRelation } from '~/api/records.ts'
import { changeTask } from '../activities.ts'
import type { TaskRelationRow, TaskRow } from '../data.ts'
import { canSeeTask, INVERSE_RELATIONS, viewTask } from '../views/tasks.ts'
import { byId, type Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { business, find, notFound } from './refusal.ts'
import { findTask, findTaskToChange } from './tasks.ts'

/** As it reads from this task's side. */
function viewRelation(viewer: Viewer, row: TaskRelationRow, task: TaskRow): TaskRelation {
  const isOwner = row.task_id === task.id
  // The linked task is whichever end isn't this one. If it is gone or hidden from the viewer, the
  // relation is still listed, with null in its place.
  const linked = byId(viewer.data.tasks, isOwner ? row.related_task_id : row.task_id)
  return {
    ...row,
    relation_type: isOwner ? row.relation_type : INVERSE_RELATIONS[row.relation_type],
    linked_task: linked && canSeeTask(viewer, linked) ? viewTask(viewer, linked) : null,
  }
}

/** A duplicate is closed with its team's status for that. */
function closeDuplicate(viewer: Viewer, task: TaskRow): void {
  const status = viewer.data.taskStatuses.find(({ team_id, is_duplicate }) => is_duplicate && team_id === task.team_id)
  if (!status) throw business('task_duplicate_status_not_configured')
  changeTask(viewer, task, { status_id: status.id })
}

export const taskRelationHandlers = {
  listTaskRelations(call) {
    const task = findTask(call)
    return call.data.taskRelations
      .filter(({ task_id, related_task_id }) => task_id === task.id || related_task_id === task.id)
      .map((row) => viewRelation(call, row, task))
  },

  createTaskRelation(call) {
    const { data, body } = call
    const task = findTaskToChange(call, 'update')
    const { related_task_id, relation_type } = body
    if (related_task_id === task.id) throw business('task_relation_self_reference')
    const related = byId(data.tasks, related_task_id)
    if (!related || related.workspace_id !== task.workspace_id || !canSeeTask(call, related)) throw notFound('task')

    // Compares a stored row with a relation type as this task would word it. A row stored on the
    // other task says the same thing when it points here with the inverse type, so both directions
    // have to be tried.
    const isSame = (row: TaskRelationRow, type: TaskRelation['relation_type']) =>
      row.task_id === task.id
        ? row.related_task_id === related.id && row.relation_type === type
        : row.task_id === related.id && row.related_task_id === task.id && row.relation_type === INVERSE_RELATIONS[type]
    if (data.taskRelations.some((row) => isSame(row, relation_type))) throw business('task_relation_exists')
    if (relation_type.startsWith('duplicate')) {
      // Without this, two tasks could each be marked as the duplicate of the other.
      if (data.taskRelations.some((row) => isSame(row, INVERSE_RELATIONS[relation_type]))) {
        throw business('task_relation_reverse_duplicate_exists')
      }
      // Comes before the push, so that a team without a status for duplicates refuses the request
      // with no relation stored.
      closeDuplicate(call, relation_type === 'duplicate' ? task : related)
    }
    const row = { id: crypto.randomUUID(), task_id: task.id, related_task_id, relation_type }
    data.taskRelations.push(row)
    return viewRelation(call, row, task)
  },

  deleteTaskRelation(call) {
    const { data, path } = call
    const task = findTaskToChange(call, 'update')
    // A relation can be deleted only from the task it is stored on, not from the related one.
    const owned = data.taskRelations.filter(({ task_id }) => task_id === task.id)
    const row = find(owned, 'id', path.task_relation_id, 'task_relation')
    data.taskRelations = data.taskRelations.filter((other) => other !== row)
  },
} satisfies Handlers
