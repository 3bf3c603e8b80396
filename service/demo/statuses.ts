/*
 * Builds the task and project statuses of both workspaces: teams in `senna` share `TASK_STATUSES`
 * and may add their own, while `garden` replaces the shared set.
 */
import type { ServiceData } from '../data.ts'
import { newProjectStatuses, newTaskStatuses, TASK_STATUSES, type Named } from '../newStatuses.ts'
import { otherTeams } from './year/colleagues.ts'

/** What some teams have beside these. They don't agree on what a pause is. */
const OWN_STATUSES: Record<string, Named> = {
  care: [
    ['waiting', 'Waiting for the clinic', 'started'],
    ['paused', 'Paused', 'started'],
  ],
  eng: [['paused', 'Paused', 'backlog']],
}
const GARDEN_STATUSES: Named = [
  ['open', 'Cần làm', 'unstarted'],
  ['doing', 'Đang làm', 'started'],
  ['done', 'Xong', 'completed'],
]

/**
 * Team keys are lower-cased to match the keys of `OWN_STATUSES`; a team without an entry there
 * adds nothing. `createTasks` refers to these statuses by team and key, as in `care-paused`.
 */
export const createStatuses = () =>
  ({
    taskStatuses: [
      ...['pd', 'eng', 'care', ...otherTeams.map(({ key }) => key.toLowerCase())].flatMap((team) =>
        newTaskStatuses('senna', team, [...TASK_STATUSES, ...(OWN_STATUSES[team] ?? [])]),
      ),
      ...newTaskStatuses('garden', 'v', GARDEN_STATUSES),
    ],
    projectStatuses: [...newProjectStatuses('senna'), ...newProjectStatuses('garden', GARDEN_STATUSES)],
  }) satisfies Partial<ServiceData>
