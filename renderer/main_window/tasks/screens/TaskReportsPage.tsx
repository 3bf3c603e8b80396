/*
 * Shows four report cards that share one scope of workspace, team, assignee and dates. Team and
 * assignee live in the address, so a link carries them; the dates live in the component. The
 * selects and the date input in the toolbar write these values, and the next render passes the new
 * scope to each card.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { parseAsString } from 'nuqs'
import { AppLayoutToolbar, AppLayoutToolbarLeading } from '~/ui/app-layout/AppLayoutHeader.tsx'
import { DateRangeInput } from '~/ui/calendar/DateRangeInput.tsx'
import { Column } from '~/ui/layout/Column.tsx'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { TeamSelect } from '../../workspaces/TeamSelect.tsx'
import { CumulativeFlowCard } from '../reports/CumulativeFlowCard.tsx'
import { LifecycleCard } from '../reports/LifecycleCard.tsx'
import { OnTimePerformanceCard } from '../reports/OnTimePerformanceCard.tsx'
import { defaultReportRange, type ReportDateRange } from '../reports/reportRange.ts'
import { TaskBreakdownCard } from '../reports/TaskBreakdownCard.tsx'

/**
 * A missing parameter reads as null, while `assignee_id=` reads as empty text. The two mean
 * different things: anyone, and unassigned.
 */
const PARAMS = { team_id: parseAsString, assignee_id: parseAsString }

function TaskReportsPage() {
  const { t } = useLingui()
  const { id: workspaceId, url_key } = useWorkspace()
  const { state, set } = useUrlState(PARAMS)
  // Being local state, the range starts from its default again whenever the page is mounted anew.
  // The function form works the default out only on the first render.
  const [dateRange, setDateRange] = useState<ReportDateRange | undefined>(() => defaultReportRange())
  // `??` replaces null alone, so the empty assignee passes through to the cards. With `||` it
  // would turn into undefined, and the filter for unassigned tasks would be lost.
  const scope = {
    workspaceId,
    teamId: state.team_id ?? undefined,
    assigneeId: state.assignee_id ?? undefined,
    dateRange,
  }
  return (
    <AppPage
      title={t`Task reports`}
      toolbar={
        <AppLayoutToolbar>
          <AppLayoutToolbarLeading>
            <TeamSelect
              workspaceId={workspaceId}
              value={state.team_id}
              onValueChange={(team_id) => set({ team_id })}
              placeholder={t`Any team`}
              intent="filter"
              size="sm"
              fullWidth={false}
            />
            <MemberSelect
              workspaceId={workspaceId}
              value={state.assignee_id}
              onValueChange={(assignee_id) => set({ assignee_id })}
              placeholder={t`Any assignee`}
              intent="filter"
              size="sm"
              fullWidth={false}
            />
            <DateRangeInput value={dateRange} onValueChange={setDateRange} size="sm" fullWidth={false} />
          </AppLayoutToolbarLeading>
        </AppLayoutToolbar>
      }
    >
      <Column gap="xl" paddingInline="xl" paddingBlock="xl">
        <TaskBreakdownCard {...scope} />
        <CumulativeFlowCard {...scope} />
        <OnTimePerformanceCard {...scope} />
        <LifecycleCard {...scope} workspaceUrlKey={url_key} />
      </Column>
    </AppPage>
  )
}

export { TaskReportsPage as component }
