/*
 * Decides what fills a task view: a loading state, an error, an empty state, or the lanes as a
 * board or a list. The statuses are checked first, because neither view can be drawn without them.
 * While filters are active, a way to clear them is offered both below the tasks and in the empty
 * state.
 */
import { useLingui } from '@lingui/react/macro'
import { CheckSquareIcon } from '@phosphor-icons/react/CheckSquare'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { buildTaskListQuery } from '../taskFilters.ts'
import { TaskBoard } from './TaskBoard.tsx'
import { TaskList } from './TaskList.tsx'
import type { TaskViewState } from './useTaskView.ts'

export function TaskViewContent({ view }: { view: TaskViewState }) {
  const { t } = useLingui()
  const { workspaceId, project, statuses, visibleLanes, activeFilterCount, clearFilters } = view
  // The sorting goes in only with a `sort_by`. A direction alone would order nothing, and without
  // a field tasks can still be reordered by hand.
  const query = { ...buildTaskListQuery(view.filters, project?.id), ...(view.sort.sort_by && view.sort) }

  if (view.status === 'pending') return <PageLoadingState label={t`Loading task statuses`} />
  // Goes by the missing statuses, not by `view.error`: statuses that are there stay in view even
  // when an error is set.
  if (!statuses) return <PageErrorState title={t`Couldn't load task statuses`} error={view.error} />

  const filtered = activeFilterCount > 0
  if (visibleLanes.length === 0) {
    return (
      <EmptyState
        media={{ Icon: CheckSquareIcon }}
        title={filtered ? t`No matching tasks` : t`No statuses`}
        description={filtered ? undefined : t`Add a task status in settings to get started.`}
        action={filtered && <ClearFiltersFooter compact count={activeFilterCount} onClear={clearFilters} />}
      />
    )
  }
  // Any mode but 'board' gives the list here, 'timeline' included.
  const View = view.viewMode === 'board' ? TaskBoard : TaskList
  return (
    <>
      <View workspaceId={workspaceId} lanes={visibleLanes} statuses={statuses} query={query} />
      {filtered && <ClearFiltersFooter count={activeFilterCount} onClear={clearFilters} />}
    </>
  )
}
