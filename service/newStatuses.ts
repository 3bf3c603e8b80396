/*
 * Builds the status rows that a new team or workspace begins with, out of short tables of key,
 * name and category. Task statuses go through the project builder with the team as their scope and
 * then get their team fields, so both kinds share one way of making ids and positions. Nothing is
 * stored here.
 */
import type { Id, StatusCategory } from '~/api/records.ts'

export type Named = [key: string, name: string, category: StatusCategory][]

/** What a team starts with. */
export const TASK_STATUSES: Named = [
  ['backlog', 'Backlog', 'backlog'],
  ['to-do', 'To do', 'unstarted'],
  ['in-progress', 'In progress', 'started'],
  ['in-review', 'In review', 'started'],
  ['done', 'Done', 'completed'],
  ['canceled', 'Canceled', 'canceled'],
  ['duplicate', 'Duplicate', 'canceled'],
]

/** What a workspace starts with. */
export const PROJECT_STATUSES: Named = [
  ['idea', 'Idea', 'backlog'],
  ['planned', 'Planned', 'unstarted'],
  ['in-progress', 'In progress', 'started'],
  ['completed', 'Completed', 'completed'],
  ['canceled', 'Canceled', 'canceled'],
]

/** `eng-in-progress`, `senna-planned`: an id is made of where the status holds and its key. */
export const newProjectStatuses = (workspace_id: Id, names = PROJECT_STATUSES, scope = workspace_id) =>
  names.map(([key, name, category], position) => ({
    id: `${scope}-${key}`,
    workspace_id,
    name,
    category,
    description: null,
    position,
  }))

/**
 * Team `eng` gets `eng-to-do` at position 1. The duplicate flag goes by the shown name, not the
 * key, so a list with another name for that status has no flagged row.
 */
export const newTaskStatuses = (workspace_id: Id, team_id: Id, names = TASK_STATUSES) =>
  newProjectStatuses(workspace_id, names, team_id).map((status) => ({
    ...status,
    team_id,
    is_duplicate: status.name === 'Duplicate',
  }))
