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

export function buildTaskListQuery(filters: TaskListFilters, fixedProjectId?: Id): TaskListQuery {
  const category = laneCategory(filters.statusGroupId)
  const query = {
    team_id: filters.teamId,
    assignee_id: filters.assigneeId,
    project_id: fixedProjectId ?? filters.projectId,
    status_category: category,
    status_name: category && filters.statusGroupId?.slice(category.length + 1),
    priority: filters.priority,
    due_at_after: filters.dueFrom,
    due_at_before: filters.dueTo,
  }
  return Object.fromEntries(
    Object.entries(query).filter(([, value]) => value !== null && value !== undefined),
  ) as TaskListQuery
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
