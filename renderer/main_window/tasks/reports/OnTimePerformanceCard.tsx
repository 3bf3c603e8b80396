/*
 * Compares tasks finished on time, late or still overdue, per period and in total. The chosen
 * granularity goes into the query, whose answer carries both the periods and a ready summary.
 * Periods become rows for stacked bars plus a percentage line on an axis of its own. The summary
 * feeds the figures above the chart and is not added up again from the rows.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, ReportFilter, ReportGranularity, TaskDuePerformance } from '~/api/index.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { REPORT_COLORS } from './chartColors.ts'
import { dueSummaryTotal, shapeDuePeriods, type DuePeriodRow } from './duePeriods.ts'
import { ReportCard } from './ReportCard.tsx'
import { ReportChart } from './ReportChart.tsx'
import { ReportFigures } from './ReportFigures.tsx'
import { formatPercent, formatRoundedCount, formatShare } from './reportFormats.ts'
import { DUE_OUTCOME_LABELS, GRANULARITY_OPTIONS, translateOptions } from './reportOptions.ts'
import { useTaskDuePerformanceReport } from './reportQueries.ts'
import { reportInstants, type ReportDateRange } from './reportRange.ts'
import { ReportResult } from './ReportResult.tsx'
import { ReportSelect } from './ReportSelect.tsx'
import { toReportFilter, type ReportFilterProps } from './reportFilter.ts'

export interface OnTimePerformanceCardProps extends ReportFilterProps {
  workspaceId: Id
  dateRange?: ReportDateRange
}

/** Whether the tasks that were due have been completed on time. */
export function OnTimePerformanceCard({ workspaceId, dateRange, ...filters }: OnTimePerformanceCardProps) {
  const { t, i18n } = useLingui()
  const [granularity, setGranularity] = useState<ReportGranularity>('week')
  // Here the range applies to due dates, so a task counts by when it was due and not by when it
  // was completed.
  const { from, to } = reportInstants(dateRange)
  const filter: ReportFilter = toReportFilter(filters)
  const query = useTaskDuePerformanceReport(workspaceId, { granularity, due_from: from, due_to: to, ...filter })
  return (
    <ReportCard
      title={t`On-time performance`}
      tooltip={{
        label: t`About on-time performance`,
        content: t`See how many tasks were completed on time or late.`,
      }}
      actions={
        <ReportSelect
          label={t`Granularity`}
          value={granularity}
          items={translateOptions(GRANULARITY_OPTIONS, t)}
          onValueChange={setGranularity}
        />
      }
    >
      <ReportResult query={query}>
        {({ periods, summary }) => {
          // Periods without tasks are dropped, so the bars stand side by side even if time lies
          // between them. If none is left, the summary is not shown either.
          const rows = shapeDuePeriods(periods ?? [], i18n).filter(({ total }) => total > 0)
          return rows.length === 0 ? null : (
            <Column gap="xl3">
              {summary && <DuePerformanceSummary summary={summary} />}
              <DuePerformanceChart rows={rows} />
            </Column>
          )
        }}
      </ReportResult>
    </ReportCard>
  )
}

/**
 * Shows four outcomes, one more than the chart: tasks without a due date belong to no period and
 * so have no bar.
 */
function DuePerformanceSummary({ summary }: { summary: TaskDuePerformance['summary'] }) {
  const { t } = useLingui()
  // The common base for all four shares.
  const total = dueSummaryTotal(summary)
  const figure = (label: string, count: number) => ({
    label,
    value: formatRoundedCount(count),
    share: formatShare(count, total),
  })
  return (
    <ReportFigures
      figures={[
        figure(t(DUE_OUTCOME_LABELS.onTime), summary.on_time),
        figure(t(DUE_OUTCOME_LABELS.late), summary.late),
        figure(t(DUE_OUTCOME_LABELS.overdue), summary.overdue),
        figure(t`No due date`, summary.no_date),
      ]}
    />
  )
}

function DuePerformanceChart({ rows }: { rows: DuePeriodRow[] }) {
  const { t } = useLingui()
  // The key selects the field of the row, the label and the colour at once, so all three must use
  // the same names. The shared stackId puts the outcomes on top of each other in one bar.
  const bar = (dataKey: keyof typeof DUE_OUTCOME_LABELS) =>
    ({
      type: 'bar',
      stackId: 'counts',
      dataKey,
      name: t(DUE_OUTCOME_LABELS[dataKey]),
      color: REPORT_COLORS[dataKey],
    }) as const
  // The yAxisId has to equal the id of the right axis below. On the left axis, values up to 100
  // would squash or dwarf the bars, which count tasks.
  const percentage = {
    type: 'line',
    dataKey: 'onTimePercentage',
    name: t`On-time %`,
    color: REPORT_COLORS.accent,
    dashed: true,
    yAxisId: 'percentage',
  } as const
  // A year later the same day comes again: only the full name is one place.
  const ticks = new Map(rows.map(({ periodLabel, periodTick }) => [periodLabel, periodTick]))
  // The x axis is keyed by the full label and shows the short one from the map, falling back to
  // the full label if there is none.
  return (
    <ReportChart
      label={t`On-time performance`}
      data={rows}
      x={{ dataKey: 'periodLabel', tickFormatter: (label: string) => ticks.get(label) ?? label, minTickGap: 24 }}
      y={[
        { title: t`Tasks`, allowDecimals: false, tickFormatter: formatRoundedCount },
        {
          id: 'percentage',
          orientation: 'right',
          domain: [0, 100],
          allowDecimals: false,
          title: t`On-time %`,
          tickFormatter: formatPercent,
        },
      ]}
      series={[bar('onTime'), bar('late'), bar('overdue'), percentage]}
      tooltip={{
        // Bars and line share one tooltip, so the data key decides whether a value reads as a
        // percentage or as a count.
        valueFormatter: (value, { dataKey }) =>
          dataKey === percentage.dataKey ? formatPercent(value) : formatRoundedCount(value),
      }}
    />
  )
}
