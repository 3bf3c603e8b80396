import { useMemo, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Id, ReportMetric, Timestamp } from '~/api/index.ts'
import { formatDate } from '~/ui/format/format.ts'
import { useApiQuery } from '../../../core/query/useOperation.ts'
import { REPORT_COLORS } from '../../../tasks/reports/chartColors.ts'
import { ReportCard, ReportCardBody } from '../../../tasks/reports/ReportCard.tsx'
import { ReportChart } from '../../../tasks/reports/ReportChart.tsx'
import { ReportSelect } from '../../../tasks/reports/ReportSelect.tsx'
import { ReportEmpty, ReportError, ReportLoading } from '../../../tasks/reports/ReportStates.tsx'
import { buildBurndownRows, burndownRange, type BurndownRow } from './burndown.ts'

export interface ProjectBurndownCardProps {
  workspaceId: Id
  projectId: Id
  startDate: Timestamp
  endDate: Timestamp
  /** Numbered from Monday, which is 1. */
  workingDays: readonly number[]
}

/** How much open work was left on each day of the project. */
export function ProjectBurndownCard(props: ProjectBurndownCardProps) {
  const { workspaceId, projectId, startDate, endDate, workingDays } = props
  const { t } = useLingui()
  const [metric, setMetric] = useState<ReportMetric>('count')
  const range = useMemo(() => burndownRange(startDate, endDate), [startDate, endDate])
  const { data, error, isPending } = useApiQuery(
    'queryTaskTimeSeries',
    {
      path: { workspace_id: workspaceId },
      query: { metric, from: range?.queryFrom ?? '', to: range?.queryTo ?? '', project_id: projectId },
    },
    { enabled: range !== null },
  )
  const rows = useMemo(
    () => (data && range ? buildBurndownRows(data.data, range.start, range.end, workingDays) : []),
    [data, range, workingDays],
  )
  if (!range) return null
  return (
    <ReportCard
      title={t`Burndown`}
      actions={
        <ReportSelect
          label={t`Metric`}
          value={metric}
          onValueChange={setMetric}
          items={[
            { value: 'count', label: t`Task count` },
            { value: 'estimate', label: t`Estimate` },
          ]}
        />
      }
    >
      <ReportCardBody>
        {isPending ? (
          <ReportLoading />
        ) : !data ? (
          <ReportError error={error} />
        ) : rows.length > 0 ? (
          <BurndownChart rows={rows} metric={metric} />
        ) : (
          <ReportEmpty />
        )}
      </ReportCardBody>
    </ReportCard>
  )
}

function BurndownChart({ rows, metric }: { rows: BurndownRow[]; metric: ReportMetric }) {
  const { t, i18n } = useLingui()
  const line = { type: 'line', color: REPORT_COLORS.neutral } as const
  return (
    <ReportChart
      label={t`Burndown`}
      data={rows}
      x={{
        dataKey: 'timestamp',
        type: 'number',
        domain: ['dataMin', 'dataMax'],
        tickFormatter: (day: number) => formatDate(i18n, day, { month: 'short', day: 'numeric' }),
      }}
      y={{ allowDecimals: metric === 'estimate' }}
      series={[
        { ...line, dataKey: 'actual', name: t`Actual remaining`, color: REPORT_COLORS.accent },
        { ...line, dataKey: 'totalScope', name: t`Total scope`, strokeDasharray: '2 2' },
        { ...line, dataKey: 'ideal', name: t`Ideal line`, strokeDasharray: '4 4' },
      ]}
      tooltip={{
        titleFormatter: (day: number) => formatDate(i18n, day, { month: 'short', day: 'numeric', year: 'numeric' }),
      }}
    />
  )
}
