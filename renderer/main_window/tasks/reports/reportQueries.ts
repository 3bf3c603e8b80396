/*
 * Gives each of four task reports its own hook around useApiQuery. The workspace goes into the
 * path, the query is passed on unchanged, and the optional settings are typed for the same
 * operation. As hooks they must be called unconditionally, from a component or another hook.
 */
import type {
  Id,
  TaskBreakdownQuery,
  TaskDuePerformanceQuery,
  TaskLifecycleQuery,
  TaskTimeSeriesQuery,
} from '~/api/index.ts'
import type { QuerySettings } from '../../core/query/settings.ts'
import { useApiQuery } from '../../core/query/useOperation.ts'

const pathOf = (workspaceId: Id) => ({ workspace_id: workspaceId })

/**
 * The operation is named twice, in the type of the settings and in the call; both have to agree,
 * here and in the hooks below.
 */
export const useTaskBreakdownReport = (
  workspaceId: Id,
  query: TaskBreakdownQuery,
  settings?: QuerySettings<'queryTaskBreakdown'>,
) => useApiQuery('queryTaskBreakdown', { path: pathOf(workspaceId), query }, settings)

export const useTaskDuePerformanceReport = (
  workspaceId: Id,
  query: TaskDuePerformanceQuery,
  settings?: QuerySettings<'queryTaskDuePerformance'>,
) => useApiQuery('queryTaskDuePerformance', { path: pathOf(workspaceId), query }, settings)

export const useTaskLifecycleReport = (
  workspaceId: Id,
  query: TaskLifecycleQuery,
  settings?: QuerySettings<'queryTaskLifecycleMetrics'>,
) => useApiQuery('queryTaskLifecycleMetrics', { path: pathOf(workspaceId), query }, settings)

export const useTaskTimeSeriesReport = (
  workspaceId: Id,
  query: TaskTimeSeriesQuery,
  settings?: QuerySettings<'queryTaskTimeSeries'>,
) => useApiQuery('queryTaskTimeSeries', { path: pathOf(workspaceId), query }, settings)
