/*
 * Queries and results for reports on tasks: a breakdown by two dimensions, punctuality by period,
 * the time that completed tasks took, and series over time. The queries share a scope of team,
 * project and assignee, and all but the time series can also filter by priority and status. Each
 * requires its own time range.
 */
import type { Id, Timestamp } from './base.ts'
import type { Priority, StatusCategory } from './work.ts'

export type ReportMetric = 'count' | 'estimate'
export type ReportGranularity = 'week' | 'month' | 'quarter'
export type BreakdownDimension =
  | 'status'
  | 'status_category'
  | 'priority'
  | 'assignee'
  | 'estimate'
  | 'team'
  | 'project'

/** Which tasks a report counts. */
export interface ReportScope {
  team_id?: Id
  project_id?: Id
  assignee_id?: Id
}
export interface ReportFilter extends ReportScope {
  priority?: Priority
  status_id?: Id
}

/** A row or segment; the id of a category or priority is the value itself. */
export interface BreakdownItem {
  id: string
  type: BreakdownDimension
  /**
   * The types don't link these details to `type`: a row of type `'team'` may still have `team`
   * missing or null, so a fallback is needed.
   */
  assignee?: { name: string; avatar_url: string | null } | null
  status?: { name: string } | null
  project?: { name: string } | null
  team?: { name: string } | null
  estimate?: number | null
}
export interface BreakdownSegment extends BreakdownItem {
  /** Large sums come as text. */
  value: number | string
}
export interface TaskBreakdown {
  /**
   * Rows follow `group_by`, and the segments within them `segment_by`. Grouping by status and
   * segmenting by priority gives one row per status, split by priority. A row has no total of its
   * own; when adding up segments, convert text values first, since `'12' + 3` is `'123'`.
   */
  data: (BreakdownItem & { segments: BreakdownSegment[] })[]
}
export interface TaskBreakdownQuery extends ReportFilter {
  group_by: BreakdownDimension
  segment_by: BreakdownDimension
  metric: ReportMetric
  created_from: Timestamp
  created_to: Timestamp
}

export interface DueCounts {
  on_time: number
  late: number
  overdue: number
}
export interface DuePeriod {
  period_start: string
  period_end: string
  counts: DueCounts
}
export interface TaskDuePerformance {
  periods: DuePeriod[]
  /**
   * `no_date` exists only in the summary, as a task without a due date belongs to no period.
   */
  summary: DueCounts & { no_date: number }
}
export interface TaskDuePerformanceQuery extends ReportFilter {
  granularity: ReportGranularity
  due_from: Timestamp
  due_to: Timestamp
}

/** How long a completed task took, in seconds. */
export interface TaskLifecycleItem {
  task_id: Id
  completed_at: Timestamp
  /** From its start. */
  cycle_time: number
  /** From its creation. */
  lead_time: number
}
export interface TaskLifecycleMetrics {
  data: TaskLifecycleItem[]
}
export interface TaskLifecycleQuery extends ReportFilter {
  completed_from: Timestamp
  completed_to: Timestamp
}

/**
 * One interface serves both types of series, so checking `type` doesn't narrow `status` or
 * `category`; each can be missing or null.
 */
export interface TaskSeries {
  id: string
  type: 'status' | 'status_category'
  status?: { name: string; category: StatusCategory } | null
  category?: StatusCategory | null
  points: { date: string; value: number }[]
}
export interface TaskTimeSeries {
  data: TaskSeries[]
}
export interface TaskTimeSeriesQuery extends ReportScope {
  metric: ReportMetric
  from: Timestamp
  to: Timestamp
}
