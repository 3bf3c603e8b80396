/*
 * Lays out the reports of a project under one date range picker. The picked range is state of this
 * tab and goes to the four task reports through a shared scope object, whereas the burndown gets
 * the project's start and end dates and the working days of the workspace.
 */
import { useState } from 'react'
import type { Project } from '~/api/index.ts'
import { DateRangeInput } from '~/ui/calendar/DateRangeInput.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { Row } from '~/ui/layout/Row.tsx'
import { useWorkspace } from '../../../core/session/session.ts'
import { CumulativeFlowCard } from '../../../tasks/reports/CumulativeFlowCard.tsx'
import { LifecycleCard } from '../../../tasks/reports/LifecycleCard.tsx'
import { OnTimePerformanceCard } from '../../../tasks/reports/OnTimePerformanceCard.tsx'
import { defaultReportRange, type ReportDateRange } from '../../../tasks/reports/reportRange.ts'
import { TaskBreakdownCard } from '../../../tasks/reports/TaskBreakdownCard.tsx'
import { ProjectBurndownCard } from './ProjectBurndownCard.tsx'

/** Monday to Friday. */
const DEFAULT_WORKING_DAYS = [1, 2, 3, 4, 5]

/** The burndown tells of the project's own time, the other reports of the chosen one. */
export function ProjectReportsTab({ project }: { project: Project }) {
  const { url_key, workday_schedule } = useWorkspace()
  // The initializer is a function, so the default range is worked out on the first render only.
  // The state may also be undefined, and the cards are handed that as it is.
  const [dateRange, setDateRange] = useState<ReportDateRange | undefined>(() => defaultReportRange())
  // An empty schedule falls back to the default week. The numbers are later compared with ISO
  // weekdays, so Sunday has to be 7.
  const workingDays = workday_schedule.length > 0 ? workday_schedule.map(({ day }) => day) : DEFAULT_WORKING_DAYS
  const { workspace_id: workspaceId, id: projectId, start_date, end_date } = project
  const scope = { workspaceId, projectId, dateRange }
  // The burndown needs both project dates and is left out when either is missing.
  return (
    <Column gap="xl" paddingInline="xl" paddingBlock="xl">
      <Row justify="end">
        <DateRangeInput value={dateRange} onValueChange={setDateRange} size="sm" fullWidth={false} />
      </Row>
      {start_date && end_date && (
        <ProjectBurndownCard {...{ workspaceId, projectId, workingDays }} startDate={start_date} endDate={end_date} />
      )}
      <TaskBreakdownCard {...scope} />
      <CumulativeFlowCard {...scope} />
      <OnTimePerformanceCard {...scope} />
      <LifecycleCard {...scope} workspaceUrlKey={url_key} />
    </Column>
  )
}
