/*
 * Shows the number of tasks per status over time as stacked areas, with a choice of what is
 * measured. The card holds the chosen metric and asks for the series that belong to it. Once the
 * answer has at least one point, the inner chart labels the statuses, reshapes the series into
 * rows by timestamp and passes them to the shared chart.
 */
import { useMemo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, ReportMetric, TaskTimeSeries } from '~/api/index.ts'
import { formatDate } from '~/ui/format/format.ts'
import { chartColor } from './chartColors.ts'
import { ReportCard } from './ReportCard.tsx'
import { ReportChart } from './ReportChart.tsx'
import type { ReportFilterProps } from './reportFilter.ts'
import { formatCompactCount, formatCount } from './reportFormats.ts'
import { REPORT_METRIC_OPTIONS, translateOptions } from './reportOptions.ts'
import { useTaskTimeSeriesReport } from './reportQueries.ts'
import { reportInstants, type ReportDateRange } from './reportRange.ts'
import { ReportResult } from './ReportResult.tsx'
import { ReportSelect } from './ReportSelect.tsx'
import { labelTimeSeries, shapeTimeSeries } from './timeSeries.ts'

export interface CumulativeFlowCardProps extends Pick<ReportFilterProps, 'teamId' | 'projectId' | 'assigneeId'> {
  workspaceId: Id
  dateRange?: ReportDateRange
}

/** How much there was in each status, day by day. */
export function CumulativeFlowCard(props: CumulativeFlowCardProps) {
  const { workspaceId, teamId, projectId, assigneeId, dateRange } = props
  const { t } = useLingui()
  // Lives in the card and not in the chart, because the query needs it too.
  const [metric, setMetric] = useState<ReportMetric>('count')
  // The metric is one of the query's parameters, so another choice asks for other data instead of
  // reshaping what is there.
  const query = useTaskTimeSeriesReport(workspaceId, {
    metric,
    ...reportInstants(dateRange),
    team_id: teamId,
    project_id: projectId,
    assignee_id: assigneeId,
  })
  return (
    <ReportCard
      title={t`Cumulative flow diagram`}
      tooltip={{
        label: t`About cumulative flow diagram`,
        content: t`Shows task counts by status over time. A widening band means work is accumulating in that status.`,
      }}
      actions={
        <ReportSelect
          label={t`Metric`}
          value={metric}
          items={translateOptions(REPORT_METRIC_OPTIONS, t)}
          onValueChange={setMetric}
        />
      }
    >
      <ReportResult query={query}>
        {({ data }) =>
          // Without a point there is no row either.
          data?.some(({ points }) => points.length > 0) ? <CumulativeFlowChart data={data} metric={metric} /> : null
        }
      </ReportResult>
    </ReportCard>
  )
}

function CumulativeFlowChart({ data, metric }: { data: TaskTimeSeries['data']; metric: ReportMetric }) {
  const { t, i18n } = useLingui()
  // One row per point in time, holding a value under the id of each series; those ids serve as
  // data keys below. Memoized so that a render with the same data and language keeps the same
  // rows.
  const { rows, series } = useMemo(() => shapeTimeSeries(labelTimeSeries(data, t)), [data, t])
  return (
    <ReportChart
      label={t`Cumulative flow diagram`}
      data={rows}
      x={{
        dataKey: 'timestamp',
        type: 'number',
        domain: ['dataMin', 'dataMax'],
        tickFormatter: (time: number) => formatDate(i18n, time, { month: 'short', day: 'numeric' }),
      }}
      y={{ allowDecimals: metric !== 'count', tickFormatter: formatCompactCount }}
      series={series.map(({ id, label }, index) => ({
        type: 'area',
        dataKey: id,
        name: label,
        color: chartColor(index),
        stackId: 'cumulative-flow',
      }))}
      tooltip={{
        titleFormatter: (time: number) => formatDate(i18n, time, { month: 'short', day: 'numeric', year: 'numeric' }),
        valueFormatter: formatCount,
      }}
    />
  )
}
