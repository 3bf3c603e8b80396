/*
 * Lists a workspace's projects in a table, page by page. The props become one service query, whose
 * pages are gathered by `usePagedList` and passed through `useSteadyRows` before they are drawn.
 * Until there are rows it shows a loading or an error state, and for an empty result a way onward.
 * Filters and sorting belong to the parent: changes go up through the callbacks and come back as
 * props.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { KanbanIcon } from '@phosphor-icons/react/Kanban'
import * as stylex from '@stylexjs/stylex'
import type { Id, ProjectListQuery } from '~/api/index.ts'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'
import { ClearFiltersFooter } from '~/ui/clear-filters-footer/ClearFiltersFooter.tsx'
import { LoadMore } from '~/ui/load-more/LoadMore.tsx'
import { useSteadyRows } from '~/ui/popover/useSteadyRows.ts'
import { ScrollArea } from '~/ui/scroll-area/ScrollArea.tsx'
import { EmptyState } from '~/ui/state/EmptyState.tsx'
import { PageErrorState } from '~/ui/state/ErrorState.tsx'
import { PageLoadingState } from '~/ui/state/LoadingState.tsx'
import { spacing } from '~/ui/tokens.stylex'
import { usePagedList } from '../../core/page/usePagedList.ts'
import { dayRangeInstants } from '../../core/navigation/localDays.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { CreateProjectDialog } from '../CreateProjectDialog.tsx'
import { projectListFilterQuery, type ProjectListFilter } from '../projectLabels.ts'
import { useProjectsQuery } from '../projectQueries.ts'
import { ProjectsTable } from './ProjectsTable.tsx'
import type { ProjectSort } from './useProjectFilterState.ts'

export interface ProjectsListViewProps {
  workspaceId: Id
  filter: ProjectListFilter
  teamId: Id | null
  /** A member's projects. */
  userId: Id | null
  endDateRange: DateRange | undefined
  sort: ProjectSort
  onSortChange: (sort: ProjectSort) => void
  activeFilterCount: number
  onClearFilters: () => void
}

/**
 * The props that shape the request. The count and the callbacks are left out, as they have no part
 * in it.
 */
type ListedQuery = Pick<ProjectsListViewProps, 'filter' | 'teamId' | 'userId' | 'endDateRange' | 'sort'>

/**
 * Null means "not chosen" in the props and becomes undefined in the query. The preset is spread
 * first, so a field set below it would win over one of the same name, even when undefined.
 */
function projectListQuery({ filter, teamId, userId, endDateRange, sort }: ListedQuery): ProjectListQuery {
  // The range is in the user's calendar days, while the query takes instants for both of its ends.
  const { from, to } = dayRangeInstants(endDateRange)
  return {
    ...projectListFilterQuery(filter),
    team_id: teamId ?? undefined,
    user_id: userId ?? undefined,
    end_date_after: from,
    end_date_before: to,
    sort_by: sort.sort_by ?? undefined,
    sort_direction: sort.sort_direction ?? undefined,
  }
}

export function ProjectsListView(props: ProjectsListViewProps) {
  const { workspaceId, sort, onSortChange, activeFilterCount, onClearFilters } = props
  const { t } = useLingui()
  const query = useProjectsQuery(workspaceId, projectListQuery(props), FOLLOWED)
  const { items, error, hasMore, loadingMore, loadMore } = usePagedList(t`Couldn't load projects`, query)
  const projects = useSteadyRows(items)
  const filtered = activeFilterCount > 0

  // The error takes the page only while there are no rows to show; once there are, a failure
  // leaves the table standing.
  if (!projects) {
    return error ? (
      <PageErrorState title={t`Couldn't load projects`} error={error} />
    ) : (
      <PageLoadingState label={t`Loading projects`} />
    )
  }
  // With filters on, the emptiness may be due to them, so clearing is offered; without them,
  // creating a project is.
  if (projects.length === 0) {
    return (
      <NoProjects
        action={
          filtered ? (
            <ClearFiltersFooter compact count={activeFilterCount} onClear={onClearFilters} />
          ) : (
            <CreateProjectDialog source="empty_state" />
          )
        }
      />
    )
  }
  // The footer to clear filters is repeated under the rows, after the control that loads more.
  return (
    <ScrollArea style={styles.scroller}>
      <div {...stylex.props(styles.list)}>
        <ProjectsTable projects={projects} sort={sort} onSortChange={onSortChange} />
        <div {...stylex.props(styles.end)}>
          <LoadMore hasMore={hasMore} loading={loadingMore} onLoadMore={loadMore} />
          {filtered && <ClearFiltersFooter count={activeFilterCount} onClear={onClearFilters} />}
        </div>
      </div>
    </ScrollArea>
  )
}

/**
 * The timeline uses it too, without an action.
 */
export function NoProjects({ action }: { action?: ReactNode }) {
  const { t } = useLingui()
  return (
    <EmptyState
      media={{ Icon: KanbanIcon }}
      title={t`No projects`}
      description={t`Plan work and track progress in a project.`}
      action={action}
    />
  )
}

/**
 * `list` is at least as wide as its content, so the table can outgrow the scroller. `end` sticks
 * to the left at the width of the query container, which keeps its controls in view when the
 * columns are scrolled sideways.
 */
const styles = stylex.create({
  // Both ways: the columns stay above their values, and the way to those at the side is always in reach.
  scroller: { flexGrow: 1, flexShrink: 1, flexBasis: 0, '--scroll-padding': '44px 0px 0px 264px' },
  list: { minWidth: 'min-content', paddingBottom: spacing.md },
  end: { position: 'sticky', left: 0, width: '100cqi' },
})
