/*
 * Turns task rows into what the client gets, resolving their ids against the tables in
 * `viewer.data`. `viewTask` puts the full record together, and passes a parent to
 * `viewParentTask`, which doesn't look up a parent in turn, so nesting stops after one level. The
 * ids of workspace, team and status must exist in the data, while project, parent and assignee may
 * be missing and become null.
 */
import type { Id, ParentTask, Task, TaskRelationType, TaskStatus } from '~/api/records.ts'
import type { ServiceData, TaskRow, TaskStatusRow } from '../data.ts'
import { isCompleted, statusOf } from './statuses.ts'
import { byId, pick, referToWorkspace, summarizeUser, type Viewer } from './viewer.ts'
import { canSeeTeam, viewTeam } from './workspaces.ts'

export const canSeeTask = (viewer: Viewer, { team_id }: TaskRow) =>
  canSeeTeam(viewer, byId(viewer.data.teams, team_id)!)

/**
 * Counts direct children, not their own subtasks. With one completed, one canceled and one open
 * child the result is `{ completed: 2, total: 3 }`, as `isCompleted` takes canceled ones for done.
 */
function subtaskProgressOf(data: ServiceData, id: Id) {
  const subtasks = data.tasks.filter((task) => task.parent_task_id === id)
  const completed = subtasks.filter((task) => isCompleted(statusOf(data.taskStatuses, task.status_id)))
  return { completed: completed.length, total: subtasks.length }
}

/**
 * Number 12 in a team with the key `ENG` gives `ENG-12`, or plain `12` where the workspace's
 * prefix mode is `none`.
 */
function keyOf(data: ServiceData, { workspace_id, team_id, number }: TaskRow): string {
  const bare = byId(data.workspaces, workspace_id)!.task_key_prefix_mode === 'none'
  return bare ? String(number) : `${byId(data.teams, team_id)!.key}-${number}`
}

const viewParentTask = (viewer: Viewer, row: TaskRow): ParentTask => ({
  ...pick(row, 'id', 'title', 'workspace_id'),
  key: keyOf(viewer.data, row),
  status: pick(statusOf(viewer.data.taskStatuses, row.status_id), 'category'),
  workspace: referToWorkspace(viewer, row.workspace_id),
  subtask_progress: subtaskProgressOf(viewer.data, row.id),
})

/** Each relation seen from its other side. */
export const INVERSE_RELATIONS: Record<TaskRelationType, TaskRelationType> = {
  blocked_by: 'blocking',
  blocking: 'blocked_by',
  relates_to: 'relates_to',
  duplicate: 'duplicated_by',
  duplicated_by: 'duplicate',
}

function countRelations({ taskRelations }: ServiceData, id: Id): Task['relation_counts'] {
  const counts = { blocked_by: 0, blocking: 0, relates_to: 0, duplicate: 0, duplicated_by: 0 }
  for (const { task_id, related_task_id, relation_type } of taskRelations) {
    // One row serves both ends: if A is `blocked_by` B, the row adds 1 to `blocked_by` for A and 1
    // to `blocking` for B.
    if (task_id === id) counts[relation_type] += 1
    else if (related_task_id === id) counts[INVERSE_RELATIONS[relation_type]] += 1
  }
  return counts
}

/** The members of its team and the admins may change a task. */
export const taskCapabilitiesOf = (viewer: Viewer, { team_id }: TaskRow) =>
  viewTeam(viewer, byId(viewer.data.teams, team_id)!).capabilities

export function viewTask(viewer: Viewer, row: TaskRow): Task {
  const { data } = viewer
  // `byId` gives undefined for a null id as well as for an unknown one, so both end up as null in
  // the result.
  const project = byId(data.projects, row.project_id)
  const parent = byId(data.tasks, row.parent_task_id)
  return {
    ...pick(row, 'id', 'workspace_id', 'title', 'description', 'status_id', 'priority', 'assignee_id', 'project_id'),
    ...pick(row, 'estimate', 'start_date', 'due_at', 'created_at'),
    workspace: referToWorkspace(viewer, row.workspace_id),
    key: keyOf(data, row),
    team: viewTeam(viewer, byId(data.teams, row.team_id)!),
    status: statusOf(data.taskStatuses, row.status_id),
    assignee: summarizeUser(viewer, row.assignee_id),
    project: project ? pick(project, 'id', 'name', 'accessory') : null,
    parent_task: parent ? viewParentTask(viewer, parent) : null,
    subtask_progress: subtaskProgressOf(data, row.id),
    relation_counts: countRelations(data, row.id),
    capabilities: taskCapabilitiesOf(viewer, row),
  }
}

export const viewTaskStatus = (viewer: Viewer, row: TaskStatusRow): TaskStatus => ({
  ...row,
  capabilities: viewTeam(viewer, byId(viewer.data.teams, row.team_id)!).capabilities,
})
