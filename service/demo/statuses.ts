import type { StatusCategory } from '~/api/records.ts'
import type { ServiceData } from '../data.ts'
import { otherTeams } from './year/colleagues.ts'

type Named = [key: string, name: string, category: StatusCategory][]

const TASK_STATUSES: Named = [
  ['backlog', 'Backlog', 'backlog'],
  ['to-do', 'To do', 'unstarted'],
  ['in-progress', 'In progress', 'started'],
  ['in-review', 'In review', 'started'],
  ['done', 'Done', 'completed'],
  ['canceled', 'Canceled', 'canceled'],
  ['duplicate', 'Duplicate', 'canceled'],
]
/** What some teams have beside these. They don't agree on what a pause is. */
const OWN_STATUSES: Record<string, Named> = {
  care: [
    ['waiting', 'Waiting for the clinic', 'started'],
    ['paused', 'Paused', 'started'],
  ],
  eng: [['paused', 'Paused', 'backlog']],
}
const PROJECT_STATUSES: Named = [
  ['idea', 'Idea', 'backlog'],
  ['planned', 'Planned', 'unstarted'],
  ['in-progress', 'In progress', 'started'],
  ['completed', 'Completed', 'completed'],
  ['canceled', 'Canceled', 'canceled'],
]
const GARDEN_STATUSES: Named = [
  ['open', 'Cần làm', 'unstarted'],
  ['doing', 'Đang làm', 'started'],
  ['done', 'Xong', 'completed'],
]

/** `eng-in-progress`, `senna-planned`: an id is made of where the status holds and its key. */
const statuses = (workspace_id: string, scope: string, names: Named) =>
  names.map(([key, name, category], position) => ({
    id: `${scope}-${key}`,
    workspace_id,
    name,
    category,
    description: null,
    position,
  }))

const ofTeam = (workspace_id: string, team_id: string, names: Named) =>
  statuses(workspace_id, team_id, names).map((status) => ({
    ...status,
    team_id,
    is_duplicate: status.name === 'Duplicate',
  }))

export const createStatuses = () =>
  ({
    taskStatuses: [
      ...['pd', 'eng', 'care', ...otherTeams.map(({ key }) => key.toLowerCase())].flatMap((team) =>
        ofTeam('senna', team, [...TASK_STATUSES, ...(OWN_STATUSES[team] ?? [])]),
      ),
      ...ofTeam('garden', 'v', GARDEN_STATUSES),
    ],
    projectStatuses: [
      ...statuses('senna', 'senna', PROJECT_STATUSES),
      ...statuses('garden', 'garden', GARDEN_STATUSES),
    ],
  }) satisfies Partial<ServiceData>
