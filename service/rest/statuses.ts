/*
 * Keeps the statuses of tasks, which belong to a team, and of projects, which belong to the
 * workspace. Both go through the same checks: `checkStatus` for text and a free name,
 * `checkRemoval` before deleting. The finders return the stored row itself, so handlers change it
 * in place and compare rows by identity. Every check has to come before the change, as nothing is
 * rolled back.
 */
import type { Id, StatusCategory } from '~/api/records.ts'
import type { ProjectStatusRow, TaskStatusRow } from '../data.ts'
import { viewProjectStatus } from '../views/projects.ts'
import { viewTaskStatus } from '../views/tasks.ts'
import { byId } from '../views/viewer.ts'
import { canSeeTeam, isAdmin, viewTeam } from '../views/workspaces.ts'
import type { CallAt, Handlers } from './handler.ts'
import { inWorkspace } from './lists.ts'
import { findRecord } from './records.ts'
import { business, checkText, forbidden, notFound } from './refusal.ts'

interface StatusText {
  name?: string
  description?: string | null
}
/**
 * What both kinds of status have in common, so that the checks below serve either.
 */
interface StatusRow {
  id: Id
  name: string
  category: StatusCategory
  position: number
}

/** `others` are those of the same team, or of all projects. */
function checkStatus({ name, description }: StatusText, others: StatusRow[]): void {
  // An update may leave out either field: `checkText` passes undefined, and an undefined name
  // equals no other status's name. Names are compared exactly, so `Done` and `done` can stand side
  // by side.
  checkText('name', name, 1, 25)
  checkText('description', description, 0, 255)
  if (others.some((status) => status.name === name)) throw business('status_name_taken')
}

/**
 * The -1 makes the first position 0 when there are no rows. Positions 0, 1 and 4 give 5: gaps
 * aren't filled.
 */
const nextPosition = (rows: StatusRow[]) => Math.max(-1, ...rows.map(({ position }) => position)) + 1

/** A status goes when nothing has it and its category keeps another. */
function checkRemoval(status: StatusRow, siblings: StatusRow[], items: { status_id: Id }[]): void {
  // Comes first, so a status that is both in use and the last of its category is refused as in
  // use.
  if (items.some(({ status_id }) => status_id === status.id)) throw business('status_in_use')
  // `siblings` includes the status itself, so fewer than 2 means that it is the last one.
  if (siblings.filter(({ category }) => category === status.category).length < 2) {
    throw business('status_category_requires_status')
  }
}

/**
 * A status of a team that the caller can't see is not found, whatever the action; `forbidden` is
 * only for those who may see it. The team has to exist, as `!` takes for granted.
 */
function findTaskStatus(call: CallAt<'task_status_id'>, action?: 'update' | 'delete'): TaskStatusRow {
  const status = findRecord(call, 'task_status_id', call.data.taskStatuses, 'task_status')
  if (!canSeeTeam(call, byId(call.data.teams, status.team_id)!)) throw notFound('task_status')
  if (action && !viewTaskStatus(call, status).capabilities[`can_${action}`]) throw forbidden(action, 'task_status')
  return status
}

/**
 * Any member of the workspace may read these; only an action needs an admin.
 */
function findProjectStatus(call: CallAt<'project_status_id'>, action?: 'update' | 'delete'): ProjectStatusRow {
  const status = findRecord(call, 'project_status_id', call.data.projectStatuses, 'project_status')
  if (action && !isAdmin(call, status.workspace_id)) throw forbidden(action, 'project_status')
  return status
}

const siblingsOf = (rows: TaskStatusRow[], teamId: Id) => rows.filter(({ team_id }) => team_id === teamId)

export const statusHandlers = {
  createTeamTaskStatus(call) {
    const { data, workspace, body } = call
    const team = findRecord(call, 'team_id', data.teams, 'team')
    if (!viewTeam(call, team).capabilities.can_update) throw forbidden('create', 'task_status')
    const siblings = siblingsOf(data.taskStatuses, team.id)
    checkStatus(body, siblings)
    // The body is spread first, so the id, the owner and the position set here win over fields of
    // the same name in it.
    const status: TaskStatusRow = {
      ...body,
      id: crypto.randomUUID(),
      workspace_id: workspace.id,
      team_id: team.id,
      position: nextPosition(siblings),
      is_duplicate: false,
    }
    data.taskStatuses.push(status)
    return viewTaskStatus(call, status)
  },

  fetchTaskStatus: (call) => viewTaskStatus(call, findTaskStatus(call)),

  updateTaskStatus(call) {
    const status = findTaskStatus(call, 'update')
    const siblings = siblingsOf(call.data.taskStatuses, status.team_id)
    // The status itself is left out, or an update that sends its present name would be refused as
    // taken.
    checkStatus(
      call.body,
      siblings.filter((other) => other !== status),
    )
    return viewTaskStatus(call, Object.assign(status, call.body))
  },

  deleteTaskStatus(call) {
    const { data } = call
    const status = findTaskStatus(call, 'delete')
    checkRemoval(status, siblingsOf(data.taskStatuses, status.team_id), data.tasks)
    data.taskStatuses = data.taskStatuses.filter((other) => other !== status)
  },

  /** Answers the status that was it before too. */
  markTaskStatusAsDuplicate(call) {
    const status = findTaskStatus(call, 'update')
    if (status.category !== 'canceled') throw business('task_status_duplicate_requires_canceled')
    // Picks the chosen status and any marked before. The flag is then set on the chosen one and
    // cleared on the rest, so a team ends up with one. If the chosen one had it already, it alone
    // is answered.
    const changed = siblingsOf(call.data.taskStatuses, status.team_id).filter(
      (other) => other === status || other.is_duplicate,
    )
    return changed.map((other) => viewTaskStatus(call, Object.assign(other, { is_duplicate: other === status })))
  },

  createProjectStatus(call) {
    const { data, workspace, body } = call
    if (!isAdmin(call, workspace.id)) throw forbidden('create', 'project_status')
    // Project statuses have no team, so names and positions are shared by the whole workspace.
    const siblings = inWorkspace(data.projectStatuses, workspace)
    checkStatus(body, siblings)
    const status: ProjectStatusRow = {
      ...body,
      id: crypto.randomUUID(),
      workspace_id: workspace.id,
      position: nextPosition(siblings),
    }
    data.projectStatuses.push(status)
    return viewProjectStatus(call, status)
  },

  fetchProjectStatus: (call) => viewProjectStatus(call, findProjectStatus(call)),

  updateProjectStatus(call) {
    const status = findProjectStatus(call, 'update')
    const siblings = inWorkspace(call.data.projectStatuses, call.workspace)
    checkStatus(
      call.body,
      siblings.filter((other) => other !== status),
    )
    return viewProjectStatus(call, Object.assign(status, call.body))
  },

  deleteProjectStatus(call) {
    const { data, workspace } = call
    const status = findProjectStatus(call, 'delete')
    // Counts projects where the task version counts tasks; the status stays if any of them has it.
    checkRemoval(status, inWorkspace(data.projectStatuses, workspace), data.projects)
    data.projectStatuses = data.projectStatuses.filter((other) => other !== status)
  },
} satisfies Handlers
