import type { StatusCategory } from '~/api/records.ts'
import type { ServiceData } from '../data.ts'

type Named = [name: string, category: StatusCategory][]

const TASK_STATUSES: Named = [
  ['Backlog', 'backlog'],
  ['To do', 'unstarted'],
  ['In progress', 'started'],
  ['In review', 'started'],
  ['Done', 'completed'],
  ['Canceled', 'canceled'],
  ['Duplicate', 'canceled'],
]
const PROJECT_STATUSES: Named = [
  ['Idea', 'backlog'],
  ['Planned', 'unstarted'],
  ['In progress', 'started'],
  ['Completed', 'completed'],
  ['Canceled', 'canceled'],
]
const GARDEN_STATUSES: Named = [
  ['Cần làm', 'unstarted'],
  ['Đang làm', 'started'],
  ['Xong', 'completed'],
]

/** `eng-in-progress`, `senna-planned`: an id is made of where the status holds and what it is called. */
const statuses = (workspace_id: string, scope: string, names: Named) =>
  names.map(([name, category], position) => ({
    id: `${scope}-${name.toLowerCase().replaceAll(' ', '-')}`,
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
      ...['pd', 'eng', 'care'].flatMap((team) => ofTeam('senna', team, TASK_STATUSES)),
      ...ofTeam('garden', 'v', GARDEN_STATUSES),
    ],
    projectStatuses: [
      ...statuses('senna', 'senna', PROJECT_STATUSES),
      ...statuses('garden', 'garden', GARDEN_STATUSES),
    ],
  }) satisfies Partial<ServiceData>
