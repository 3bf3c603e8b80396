/*
 * Draws the burndown chart of one project inside a report card. The outer component turns the two
 * dates into a range and gives up when there is none; the inner one holds the chosen metric,
 * queries the task series for that range and hands the answer to buildBurndownRows. The resulting
 * rows, one for each day, feed three lines that share a time axis.
 */
import { useMemo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, ReportMetric, Timestamp } from '~/api/index.ts'
import { formatDate } from '~/ui/format/format.ts'
import { REPORT_COLORS } from '../../../tasks/reports/chartColors.ts'
import { ReportCard } from '../../../tasks/reports/ReportCard.tsx'
import { ReportChart } from '../../../tasks/reports/ReportChart.tsx'
import { formatCompactCount, formatCount } from '../../../tasks/reports/reportFormats.ts'
import { REPORT_METRIC_OPTIONS, translateOptions } from '../../../tasks/reports/reportOptions.ts'
import { useTaskTimeSeriesReport } from '../../../tasks/reports/reportQueries.ts'
import { ReportResult } from '../../../tasks/reports/ReportResult.tsx'
import { ReportSelect } from '../../../tasks/reports/ReportSelect.tsx'
import { buildBurndownRows, burndownRange, type BurndownRange, type BurndownRow } from './burndown.ts'

export interface ProjectBurndownCardProps {
  workspaceId: Id
  projectId: Id
  startDate: Timestamp
  endDate: Timestamp
  /** Numbered from Monday, which is 1. */
  workingDays: readonly number[]
}

/** How much open work was left on each day of the project. Dates that make no span of time give no card. */
export function ProjectBurndownCard({ startDate, endDate, ...card }: ProjectBurndownCardProps) {
  // Keeps the same Date objects between renders until one of the two date strings changes.
  const range = useMemo(() => burndownRange(startDate, endDate), [startDate, endDate])
  // A null range renders nothing. The query lives in the inner component because a hook can't be
  // called conditionally, so no request is made without a range.
  return range && <BurndownCard {...card} range={range} />
}

type BurndownCardProps = Omit<ProjectBurndownCardProps, 'startDate' | 'endDate'> & { range: BurndownRange }

function BurndownCard({ workspaceId, projectId, workingDays, range }: BurndownCardProps) {
  const { t } = useLingui()
  const [metric, setMetric] = useState<ReportMetric>('count')
  // The two midnights lay out the days of the chart, while the two query strings bound the
  // request. The latter reach to the end of the last day, so points from its afternoon count too.
  const { start, end, queryFrom, queryTo } = range
  const query = useTaskTimeSeriesReport(workspaceId, { metric, from: queryFrom, to: queryTo, project_id: projectId })
  return (
    <ReportCard
      title={t`Burndown`}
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
        {({ data }) => {
          // The working days shape only the ideal line; they are not part of the query.
          const rows = buildBurndownRows(data, start, end, workingDays)
          // Without open work in the answer there are no rows, and the card stays with its title
          // and metric choice but no chart.
          return rows.length > 0 ? <BurndownChart rows={rows} metric={metric} /> : null
        }}
      </ReportResult>
    </ReportCard>
  )
}

function BurndownChart({ rows, metric }: { rows: BurndownRow[]; metric: ReportMetric }) {
  const { t, i18n } = useLingui()
  // Shared defaults, spread first in each series so that a later key wins: the actual line
  // replaces the neutral color with the accent.
  const line = { type: 'line', color: REPORT_COLORS.neutral } as const
  return (
    <ReportChart
      label={t`Burndown`}
      data={rows}
      x={{
        dataKey: 'timestamp',
        type: 'number',
        domain: ['dataMin', 'dataMax'],
        // The axis is numeric, so it passes the midnight timestamps of the rows, not Date objects.
        tickFormatter: (day: number) => formatDate(i18n, day, { month: 'short', day: 'numeric' }),
      }}
      y={{ allowDecimals: metric === 'estimate', tickFormatter: formatCompactCount }}
      series={[
        { ...line, dataKey: 'actual', name: t`Actual remaining`, color: REPORT_COLORS.accent },
        { ...line, dataKey: 'totalScope', name: t`Total scope`, strokeDasharray: '2 2' },
        { ...line, dataKey: 'ideal', name: t`Ideal line`, strokeDasharray: '4 4' },
      ]}
      tooltip={{
        titleFormatter: (day: number) => formatDate(i18n, day, { month: 'short', day: 'numeric', year: 'numeric' }),
        valueFormatter: formatCount,
      }}
    />
  )
}
