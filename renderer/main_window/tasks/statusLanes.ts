import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { Id, Status, StatusCategory, TaskStatus } from '~/api/index.ts'
import type { Translate } from '~/ui/format/format.ts'
import { STATUS_CATEGORY_LABELS } from './taskLabels.ts'

/** All statuses of one name and category, whichever team has them: one heading or column of a task list. */
export interface StatusLane {
  id: string
  name: string
  category: StatusCategory
  /** Another category has a status of this name. */
  sharesName: boolean
  query: { status_name: string; status_category: StatusCategory }
}

export const STATUS_LANE_ORDER: readonly StatusCategory[] = ['started', 'unstarted', 'backlog', 'completed', 'canceled']

export const statusLaneId = ({ category, name }: Pick<Status, 'category' | 'name'>): string => `${category}:${name}`

/** The lanes of every team, or of one; a name that only another team uses twice still counts as shared. */
export function buildStatusLanes(statuses: TaskStatus[], teamId?: Id | null): StatusLane[] {
  const categoryOfName = new Map<string, StatusCategory>()
  const sharedNames = new Set<string>()
  const lanes = new Map<string, TaskStatus>()
  for (const status of statuses) {
    const seen = categoryOfName.get(status.name)
    if (seen && seen !== status.category) sharedNames.add(status.name)
    categoryOfName.set(status.name, status.category)
    if (teamId && status.team_id !== teamId) continue
    const id = statusLaneId(status)
    const first = lanes.get(id)
    if (!first || status.position < first.position) lanes.set(id, status)
  }
  const order = ({ category }: TaskStatus) => STATUS_LANE_ORDER.indexOf(category)
  return [...lanes.values()]
    .sort((a, b) => order(a) - order(b) || a.position - b.position || a.name.localeCompare(b.name))
    .map((status) => ({
      id: statusLaneId(status),
      name: status.name,
      category: status.category,
      sharesName: sharedNames.has(status.name),
      query: { status_name: status.name, status_category: status.category },
    }))
}

export function statusLaneLabel(translate: Translate, lane: Pick<StatusLane, 'name' | 'category' | 'sharesName'>) {
  if (!lane.sharesName) return lane.name
  const { name } = lane
  const category = translate(STATUS_CATEGORY_LABELS[lane.category])
  return translate(msg`${name} (${category})`)
}

/** A lane's id begins with its category. */
export const laneCategory = (laneId: string | null | undefined): StatusCategory | undefined =>
  STATUS_LANE_ORDER.find((category) => laneId?.startsWith(`${category}:`))

export type TaskFilterPreset = 'all' | 'active' | 'backlog'

export const TASK_FILTER_PRESETS: readonly TaskFilterPreset[] = ['all', 'active', 'backlog']

export const TASK_FILTER_PRESET_LABELS: Record<TaskFilterPreset, MessageDescriptor> = {
  all: msg`All`,
  active: msg`Active`,
  backlog: msg`Backlog`,
}

export const PRESET_CATEGORIES: Record<TaskFilterPreset, readonly StatusCategory[]> = {
  all: STATUS_LANE_ORDER,
  active: ['unstarted', 'started'],
  backlog: ['backlog'],
}

/** The lane that was chosen, or all that the preset shows. */
export const filterLanesByPreset = (
  lanes: StatusLane[],
  preset: TaskFilterPreset,
  laneId: string | null | undefined,
): StatusLane[] =>
  lanes.filter((lane) => (laneId ? lane.id === laneId : PRESET_CATEGORIES[preset].includes(lane.category)))

/** A lane that the preset leaves out is shown among all. */
export function presetForLane(preset: TaskFilterPreset, laneId: string | null | undefined): TaskFilterPreset {
  const category = laneCategory(laneId)
  return category && !PRESET_CATEGORIES[preset].includes(category) ? 'all' : preset
}
