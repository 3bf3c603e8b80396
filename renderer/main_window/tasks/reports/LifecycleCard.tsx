/*
 * Plots each completed task as a point at its completion time and the time it took, with a
 * trailing average and a deviation band. The card owns the metric and the scale and loads the
 * tasks; both choices are applied on the client, so switching them changes no query parameter. The
 * inner chart shapes the tasks into parallel lists, merges these into one row per task, and
 * derives axis, ticks and figures from them. A click on a point leads to its task.
 */
import { useMemo, useState } from 'react'
import { useNavigate } from '@tanstack/react-router'
import { useLingui } from '@lingui/react/macro'
import type { Id, TaskLifecycleItem } from '~/api/index.ts'
import { formatDate } from '~/ui/format/format.ts'
import { Column } from '~/ui/layout/Column.tsx'
import { taskPath } from '../../core/links.ts'
import { REPORT_COLORS } from './chartColors.ts'
import { shapeLifecycle, summarizeLifecycle, type LifecycleMetric, type LifecyclePoint } from './lifecycle.ts'
import { durationTicks, lifecycleDomain, type ValueScale } from './lifecycleAxis.ts'
import { LifecyclePointTooltip } from './LifecyclePointTooltip.tsx'
import { ReportCard } from './ReportCard.tsx'
import { ReportChart } from './ReportChart.tsx'
import { ReportFigures } from './ReportFigures.tsx'
import { toReportFilter, type ReportFilterProps } from './reportFilter.ts'
import { formatCount, formatDurationTick, formatReportDuration } from './reportFormats.ts'
import { LIFECYCLE_METRIC_OPTIONS, SCALE_OPTIONS, translateOptions } from './reportOptions.ts'
import { useTaskLifecycleReport } from './reportQueries.ts'
import { reportInstants, type ReportDateRange } from './reportRange.ts'
import { ReportResult } from './ReportResult.tsx'
import { ReportSelect } from './ReportSelect.tsx'

export interface LifecycleCardProps extends ReportFilterProps {
  workspaceId: Id
  /** For the links to the tasks. */
  workspaceUrlKey: string
  dateRange?: ReportDateRange
}

/** How long each completed task took. */
export function LifecycleCard({ workspaceId, workspaceUrlKey, dateRange, ...filters }: LifecycleCardProps) {
  const { t } = useLingui()
  const [metric, setMetric] = useState<LifecycleMetric>('cycle_time')
  // Logarithmic at first, which keeps short tasks apart even when a few took far longer.
  const [scale, setScale] = useState<ValueScale>('log')
  const { from, to } = reportInstants(dateRange)
  // The date range limits when tasks were completed, not when they were created.
  const query = useTaskLifecycleReport(workspaceId, {
    ...toReportFilter(filters),
    completed_from: from,
    completed_to: to,
  })
  return (
    <ReportCard
      title={t`Cycle time / lead time`}
      tooltip={{
        label: t`About cycle time and lead time`,
        content: t`Lead time runs from request to completion. Cycle time runs from work starting to completion.`,
      }}
      actions={
        <>
          <ReportSelect
            label={t`Metric`}
            value={metric}
            items={translateOptions(LIFECYCLE_METRIC_OPTIONS, t)}
            onValueChange={setMetric}
          />
          <ReportSelect
            label={t`Scale`}
            value={scale}
            items={translateOptions(SCALE_OPTIONS, t)}
            onValueChange={setScale}
          />
        </>
      }
    >
      <ReportResult query={query}>
        {({ data }) =>
          data?.length > 0 ? <LifecycleChart {...{ workspaceId, workspaceUrlKey, metric, scale }} items={data} /> : null
        }
      </ReportResult>
    </ReportCard>
  )
}

interface LifecycleChartProps extends Pick<LifecycleCardProps, 'workspaceId' | 'workspaceUrlKey'> {
  items: readonly TaskLifecycleItem[]
  metric: LifecycleMetric
  scale: ValueScale
}

function LifecycleChart({ workspaceId, workspaceUrlKey, items, metric, scale }: LifecycleChartProps) {
  const { t, i18n } = useLingui()
  const navigate = useNavigate()
  // Three lists in the same order, with one entry per task. They hold plain and logarithmic values
  // side by side, so the scale is not needed here and a switch of scale does not shape the tasks
  // again.
  const { scatter, averages, band } = useMemo(() => shapeLifecycle(items, metric), [items, metric])
  const isLog = scale === 'log'
  // The chart reads every series from one row, so the lists are joined by index. They must stay
  // equally long and in the same order, or a point would get the average and band of another task.
  const rows = useMemo(
    () =>
      scatter.map((point, index) => {
        const { lower, upper, logLower, logUpper } = band[index]!
        return {
          ...point,
          ...averages[index]!,
          // One task alone has no deviation.
          deviation: index > 0 ? (isLog ? [logLower, logUpper] : [lower, upper]) : undefined,
        }
      }),
    [scatter, averages, band, isLog],
  )
  // The domain comes from the points alone, while the ticks may have to reach further. With a high
  // of 10 and band tops of 8 and 13, the ticks run up to 13 on a linear axis and stop at 10 on a
  // logarithmic one. There allowDataOverflow holds the domain and cuts off the band beyond it.
  const [domain, ticks] = useMemo(() => {
    const [low, high] = lifecycleDomain(scatter, scale)
    // A linear axis grows with the band.
    const top = isLog ? high : band.reduce((most, { upper }) => Math.max(most, upper), high)
    return [[low, high] as [number, number], durationTicks([low, top], scale)]
  }, [scatter, band, scale, isLog])
  // Worked out from the plotted points, so the figures follow the metric but not the scale.
  const { average, min, max, count } = summarizeLifecycle(scatter)
  // Relies on each metric having an entry among the options; one without would throw here.
  const metricLabel = t(LIFECYCLE_METRIC_OPTIONS.find(({ value }) => value === metric)!.label)
  // Receives the whole row of the clicked point, of which the task id is enough to build the link.
  const open = ({ taskId }: LifecyclePoint) =>
    void navigate({ href: taskPath({ id: taskId, workspace: { url_key: workspaceUrlKey } }) })

  return (
    <Column gap="xl3">
      <ReportFigures
        figures={[
          { label: t`Average`, value: formatReportDuration(average) },
          { label: t`Min time`, value: formatReportDuration(min) },
          { label: t`Max time`, value: formatReportDuration(max) },
          { label: t`Tasks shown`, value: formatCount(count) },
        ]}
      />
      <ReportChart
        label={metricLabel}
        data={rows}
        grid="both"
        x={{
          dataKey: 'completedAt',
          type: 'number',
          domain: ['auto', 'auto'],
          // Completion times stay numbers on the axis, so the gaps between points match the time
          // between tasks.
          tickFormatter: (time: number) => formatDate(i18n, time, { month: 'short', day: 'numeric' }),
        }}
        y={{ width: 96, scale, domain, allowDataOverflow: isLog, ticks, tickFormatter: formatDurationTick }}
        series={[
          {
            type: 'scatter',
            dataKey: isLog ? 'logValue' : 'value',
            name: metricLabel,
            color: REPORT_COLORS.accent,
            onPointClick: open,
          },
          {
            type: 'line',
            dataKey: isLog ? 'logAverage' : 'average',
            name: t`Trailing average`,
            color: REPORT_COLORS.onTime,
            dashed: true,
            connectNulls: true,
          },
          ...(rows.length > 1
            ? [
                {
                  type: 'area' as const,
                  dataKey: 'deviation',
                  name: t`Standard deviation`,
                  color: REPORT_COLORS.late,
                  stroke: 'none',
                  fillOpacity: 0.3,
                },
              ]
            : []),
        ]}
        tooltip={{
          // The tooltip reads the plain value from the row, so it shows a real duration even while
          // the points are placed by their logarithm.
          content: (hover) => (
            <LifecyclePointTooltip
              {...hover}
              workspaceId={workspaceId}
              label={metric === 'cycle_time' ? t`Completed in` : metricLabel}
            />
          ),
        }}
      />
    </Column>
  )
}
