import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { isValid, parseISO } from 'date-fns'
import type { Id, Priority, Sorted, TaskListQuery, Timestamp } from '~/api/index.ts'
import { laneCategory, type TaskFilterPreset } from './statusLanes.ts'

export type TaskSortKey = 'position' | 'priority' | 'due_at' | 'estimate' | 'created_at'
export type TaskSort = Required<Sorted<Exclude<TaskSortKey, 'position'>>>

/** What the sort menu offers. `position` is the order that people give by hand, when nothing is chosen. */
export const TASK_SORT_KEYS = ['created_at', 'due_at', 'priority', 'estimate'] as const

export const TASK_SORT_LABELS: Record<TaskSortKey, MessageDescriptor> = {
  position: msg`Default`,
  priority: msg`Priority`,
  due_at: msg`Due date`,
  estimate: msg`Estimate`,
  created_at: msg`Date created`,
}

/** Null is no filter. An empty text asks for tasks without an assignee, or without a project. */
export interface TaskListFilters {
  teamId: Id | null
  assigneeId: Id | '' | null
  projectId: Id | '' | null
  /** A lane's. */
  statusGroupId: string | null
  priority: Priority | null
  dueFrom: Timestamp | null
  dueTo: Timestamp | null
}

export const EMPTY_TASK_FILTERS: TaskListFilters = {
  teamId: null,
  assigneeId: null,
  projectId: null,
  statusGroupId: null,
  priority: null,
  dueFrom: null,
  dueTo: null,
}

/** Stands in addresses for the empty text. */
export const NONE_PARAM = 'none'

/** A text with a day alone means its beginning here, not in Greenwich. */
export function parseDateParam(text: string): Date | null {
  const date = parseISO(text)
  return isValid(date) ? date : null
}

/** Both ends of the due range are one filter. */
export function countActiveFilters({ dueFrom, dueTo, ...filters }: TaskListFilters): number {
  const set = Object.values(filters).filter((value) => value !== null).length
  return dueFrom !== null || dueTo !== null ? set + 1 : set
}

const QUERY_NAMES = {
  teamId: 'team_id',
  assigneeId: 'assignee_id',
  projectId: 'project_id',
  priority: 'priority',
  dueFrom: 'due_at_after',
  dueTo: 'due_at_before',
} as const satisfies Record<Exclude<keyof TaskListFilters, 'statusGroupId'>, keyof TaskListQuery>

export function buildTaskListQuery({ statusGroupId, ...filters }: TaskListFilters, fixedProjectId?: Id): TaskListQuery {
  const given = { ...filters, projectId: fixedProjectId ?? filters.projectId }
  const set = Object.entries(given).filter(([, value]) => value !== null)
  const category = laneCategory(statusGroupId)
  return {
    ...Object.fromEntries(set.map(([filter, value]) => [QUERY_NAMES[filter as keyof typeof QUERY_NAMES], value])),
    ...(category && { status_category: category, status_name: statusGroupId!.slice(category.length + 1) }),
  }
}

/** A link to the tasks page below a workspace's path. */
export function buildTasksUrl(
  base: string,
  { filter, assigneeId, teamId }: { filter?: TaskFilterPreset; assigneeId?: Id | '' | null; teamId?: Id | null } = {},
): string {
  const search = new URLSearchParams()
  if (filter && filter !== 'all') search.set('status', filter)
  if (assigneeId !== undefined && assigneeId !== null) search.set('assignee', assigneeId || NONE_PARAM)
  if (teamId) search.set('team', teamId)
  return search.size > 0 ? `${base}/tasks?${search}` : `${base}/tasks`
}
