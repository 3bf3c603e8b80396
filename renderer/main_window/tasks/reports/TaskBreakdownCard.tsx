/*
 * Shows how tasks spread over two dimensions, as stacked bars and as a table beneath them. The
 * user's choice is kept in state as it was made; in each render it is resolved against the
 * dimensions that the team filter allows, and only the resolved pair reaches the query and the
 * selects. The response is shaped once, and chart and table both draw on that shape, so their
 * segments, colours and order agree.
 */
import { useMemo, useState, type ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { BreakdownDimension, BreakdownItem, Id, ReportMetric, TaskBreakdown } from '~/api/index.ts'
import { Avatar } from '~/ui/avatar/Avatar.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import {
  breakdownDimensionsFor,
  chooseGroupBy,
  findSegments,
  initialBreakdown,
  resolveBreakdown,
  shapeBreakdown,
} from './breakdown.ts'
import { BreakdownTable } from './BreakdownTable.tsx'
import { chartColor } from './chartColors.ts'
import { ReportCard } from './ReportCard.tsx'
import { ReportChart } from './ReportChart.tsx'
import { toReportFilter, type ReportFilterProps } from './reportFilter.ts'
import { formatReportNumber, formatReportValue, toReportNumber } from './reportFormats.ts'
import { BREAKDOWN_DIMENSIONS, REPORT_METRIC_OPTIONS, translateOptions } from './reportOptions.ts'
import { useTaskBreakdownReport } from './reportQueries.ts'
import { reportInstants, type ReportDateRange } from './reportRange.ts'
import { ReportResult } from './ReportResult.tsx'
import { ReportSelect } from './ReportSelect.tsx'

export interface TaskBreakdownCardProps extends ReportFilterProps {
  workspaceId: Id
  dateRange?: ReportDateRange
}

/** How the tasks that were created are distributed. */
export function TaskBreakdownCard({ workspaceId, dateRange, ...filters }: TaskBreakdownCardProps) {
  const { t } = useLingui()
  const available = breakdownDimensionsFor(filters.teamId)
  // The initial choice is worked out on the first render only. Later changes of the team filter
  // are met by resolving the choice, not by setting it anew.
  const [choice, setChoice] = useState(() => initialBreakdown(available))
  const [metric, setMetric] = useState<ReportMetric>('count')
  // The choice itself stays as it is, and holds again once a team is chosen.
  const { groupBy, segmentBy } = resolveBreakdown(available, choice)

  const { from, to } = reportInstants(dateRange)
  const query = useTaskBreakdownReport(workspaceId, {
    group_by: groupBy,
    segment_by: segmentBy,
    metric,
    created_from: from,
    created_to: to,
    ...toReportFilter(filters),
  })
  const dimensions = translateOptions(available, t)
  // A new grouping goes through `chooseGroupBy`, as it may collide with the segments. A new
  // segment needs no such step, because its list leaves out the current grouping; it is laid over
  // the raw choice, so a grouping that is unavailable just now is kept. When the data is empty the
  // child gives null, which makes ReportResult show its empty state.
  return (
    <ReportCard
      title={t`Task breakdown`}
      tooltip={{
        label: t`About task breakdown`,
        content: t`See how tasks are distributed across the selected categories.`,
      }}
      actions={
        <>
          <ReportSelect
            label={t`Group by`}
            value={groupBy}
            items={dimensions}
            onValueChange={(value) => setChoice(chooseGroupBy(available, choice, value))}
          />
          <ReportSelect
            label={t`Segment by`}
            value={segmentBy}
            items={dimensions.filter(({ value }) => value !== groupBy)}
            onValueChange={(value) => setChoice({ ...choice, segmentBy: value })}
          />
          <ReportSelect
            label={t`Metric`}
            value={metric}
            items={translateOptions(REPORT_METRIC_OPTIONS, t)}
            onValueChange={setMetric}
          />
        </>
      }
    >
      <ReportResult query={query}>
        {({ data }) => (data?.length > 0 ? <BreakdownChart data={data} metric={metric} groupBy={groupBy} /> : null)}
      </ReportResult>
    </ReportCard>
  )
}

interface BreakdownChartProps {
  /**
   * Holds at least one group: the card renders nothing for an empty list.
   */
  data: TaskBreakdown['data']
  metric: ReportMetric
  /**
   * The resolved grouping, not the raw choice, so that the table's heading fits the data.
   */
  groupBy: BreakdownDimension
}

/**
 * Tasks without an assignee get no avatar, just like the other dimensions.
 */
const iconOf = ({ type, assignee }: BreakdownItem): ReactNode =>
  type === 'assignee' && assignee ? (
    <Avatar size="sm" name={assignee.name} src={assignee.avatar_url} autoColor />
  ) : undefined

function BreakdownChart({ data, metric, groupBy }: BreakdownChartProps) {
  const { t } = useLingui()
  const { chartRows, segmentDetails } = useMemo(() => shapeBreakdown(data, t), [data, t])
  // Stands after the hook, which has to run in each render. No rows means that no group had a
  // segment.
  if (chartRows.length === 0) return null
  // The shaped segments carry only id and label, so the icons come from the raw ones. Both lists
  // are built by `findSegments` from the same data, which is why they match by index.
  const icons = findSegments(data).map(iconOf)
  const segments = segmentDetails.map((segment, index) => ({
    ...segment,
    color: chartColor(index),
    icon: icons[index],
  }))
  // Leaves out the row's id and turns the values into numbers for the chart; the table gets the
  // rows as they were shaped.
  const bars = chartRows.map((row) => ({
    label: row.label,
    ...Object.fromEntries(segments.map(({ id }) => [id, toReportNumber(row[id])])),
  }))
  // The shared stack id piles the segments of a group into one bar. Rows are shaped one for one
  // from the data, so `data[index]` is the group behind the row. Counts are whole, hence no
  // decimals on their axis.
  return (
    <Column gap="xl3">
      <ReportChart
        label={t`Task breakdown`}
        data={bars}
        x={{ dataKey: 'label', interval: 'preserveStart', minTickGap: 12 }}
        y={{ allowDecimals: metric !== 'count', tickFormatter: formatReportNumber }}
        series={segments.map(({ id, label, color }) => ({
          type: 'bar',
          dataKey: id,
          name: label,
          color,
          stackId: 'task-breakdown',
          maxBarSize: 48,
        }))}
        legendOutlined
        tooltip={{ valueFormatter: formatReportValue }}
      />
      <BreakdownTable
        rows={chartRows.map((row, index) => ({ row, icon: iconOf(data[index]!) }))}
        segments={segments}
        groupLabel={t(BREAKDOWN_DIMENSIONS.find(({ value }) => value === groupBy)!.label)}
      />
    </Column>
  )
}
