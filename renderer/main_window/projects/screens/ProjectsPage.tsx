/*
 * Puts the filters, the sorting and the choice of view above either the table or the timeline of
 * projects. Two hooks hold the state: one for the view mode, one for filters and sorting. The
 * toolbar and the chosen view read from the same state object, so a change made in one shows in
 * the other. The preset tabs and the end date range belong to the table alone and leave the
 * toolbar with it.
 */
import { msg } from '@lingui/core/macro'
import { useLingui } from '@lingui/react/macro'
import { ChartBarHorizontalIcon } from '@phosphor-icons/react/ChartBarHorizontal'
import { ListBulletsIcon } from '@phosphor-icons/react/ListBullets'
import {
  AppLayoutToolbar,
  AppLayoutToolbarLeading,
  AppLayoutToolbarTrailing,
} from '~/ui/app-layout/AppLayoutHeader.tsx'
import { DateRangeInput } from '~/ui/calendar/DateRangeInput.tsx'
import { FilterMenu, FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { SortMenu } from '~/ui/sort-menu/SortMenu.tsx'
import { Tab, Tabs, TabsList } from '~/ui/tabs/Tabs.tsx'
import { IconToggles } from '~/ui/toggle/IconToggles.tsx'
import { AppPage } from '../../core/page/AppPage.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { TeamSelect } from '../../workspaces/TeamSelect.tsx'
import { CreateProjectDialog } from '../CreateProjectDialog.tsx'
import {
  PROJECT_LIST_FILTER_LABELS,
  PROJECT_LIST_FILTERS,
  PROJECT_SORT_KEYS,
  PROJECT_SORT_LABELS,
} from '../projectLabels.ts'
import { ProjectsListView } from './ProjectsListView.tsx'
import { ProjectsTimelineView } from './ProjectsTimelineView.tsx'
import {
  useProjectFilterState,
  useProjectsViewMode,
  type ProjectFilterState,
  type ProjectsViewMode,
} from './useProjectFilterState.ts'

/** All projects of the workspace, as a table or over time. */
export function ProjectsPage() {
  const { t, i18n } = useLingui()
  const { id: workspaceId } = useWorkspace()
  const { viewMode, handleViewModeChange } = useProjectsViewMode()
  const state = useProjectFilterState()
  // Taken apart for what both the toolbar and the views use; the rest is read from `state` where
  // it is needed.
  const { filter, setFilter, teamId, memberId, sort, setSort } = state
  const isList = viewMode === 'list'

  // The leading part stays in place when the tabs are gone, so the toolbar keeps its two sides in
  // the timeline. The sort menu writes through the same `setSort` as the table's headers, which
  // keeps the two in step.
  const toolbar = (
    <AppLayoutToolbar>
      <AppLayoutToolbarLeading>
        {isList && (
          <Tabs value={filter} onValueChange={setFilter}>
            <TabsList appearance="pill">
              {PROJECT_LIST_FILTERS.map((preset) => (
                <Tab key={preset} value={preset}>
                  {i18n._(PROJECT_LIST_FILTER_LABELS[preset])}
                </Tab>
              ))}
            </TabsList>
          </Tabs>
        )}
      </AppLayoutToolbarLeading>
      <AppLayoutToolbarTrailing>
        <ProjectsViewSwitch value={viewMode} onValueChange={handleViewModeChange} />
        <ProjectFilterMenu workspaceId={workspaceId} state={state} isList={isList} />
        <SortMenu
          options={PROJECT_SORT_KEYS}
          labelMsgs={PROJECT_SORT_LABELS}
          defaultLabelMsg={msg`Default`}
          value={sort}
          onValueChange={setSort}
        />
      </AppLayoutToolbarTrailing>
    </AppLayoutToolbar>
  )

  // The timeline gets the team, the member and the sorting, but neither the preset nor the end
  // date range. Both stay in the state meanwhile, since switching the view doesn't clear them
  // here, and they apply again when the table returns.
  return (
    <AppPage title={t`Projects`} actions={<CreateProjectDialog />} toolbar={toolbar} fill>
      {isList ? (
        <ProjectsListView
          workspaceId={workspaceId}
          filter={filter}
          teamId={teamId}
          userId={memberId}
          endDateRange={state.endDateRange}
          sort={sort}
          onSortChange={setSort}
          activeFilterCount={state.activeFilterCount}
          onClearFilters={state.clearFilters}
        />
      ) : (
        <ProjectsTimelineView workspaceId={workspaceId} teamId={teamId} userId={memberId} sort={sort} />
      )}
    </AppPage>
  )
}

/**
 * The same two props that `IconToggles` takes, so they are spread onto it as they are.
 */
interface ProjectsViewSwitchProps {
  value: ProjectsViewMode
  onValueChange: (mode: ProjectsViewMode) => void
}

/**
 * The option values are the view modes themselves; a further mode would need an option here and a
 * branch in the page.
 */
function ProjectsViewSwitch(props: ProjectsViewSwitchProps) {
  const { t } = useLingui()
  return (
    <IconToggles
      aria-label={t`View as`}
      {...props}
      options={[
        { value: 'list', label: t`List view`, Icon: ListBulletsIcon },
        { value: 'timeline', label: t`Timeline view`, Icon: ChartBarHorizontalIcon },
      ]}
    />
  )
}

/**
 * Takes the whole filter state, because the menu needs the setters and the clearing as well as the
 * values.
 */
interface ProjectFilterMenuProps {
  workspaceId: string
  state: ProjectFilterState
  /**
   * Decides both whether the end date field is there and how the filters are counted.
   */
  isList: boolean
}

/**
 * A filter that has no field in the menu mustn't be counted on it. With a team and an end date
 * range chosen, the timeline counts 1, for the team. The list takes the state's own count, the
 * same number that the table's footer shows.
 */
function ProjectFilterMenu({ workspaceId, state, isList }: ProjectFilterMenuProps) {
  const { t } = useLingui()
  const { teamId, memberId, endDateRange } = state
  // The timeline shows all of its days.
  const activeCount = isList ? state.activeFilterCount : [teamId, memberId].filter(Boolean).length
  // Clearing is the same in both views: it calls the state's `clearFilters`, not one setter after
  // another.
  return (
    <FilterMenu activeCount={activeCount} onClearAll={state.clearFilters}>
      <FilterMenuField label={t`Team`}>
        <TeamSelect
          intent="filter"
          workspaceId={workspaceId}
          placeholder={t`Any team`}
          value={teamId}
          onValueChange={state.setTeamId}
        />
      </FilterMenuField>
      <FilterMenuField label={t`Member`}>
        <MemberSelect
          workspaceId={workspaceId}
          placeholder={t`Any member`}
          unselectedLabel={t`Any member`}
          value={memberId}
          onValueChange={state.setMemberId}
        />
      </FilterMenuField>
      {isList && (
        <FilterMenuField label={t`End date`}>
          <DateRangeInput
            placeholder={t`Any time`}
            value={endDateRange}
            onValueChange={state.setEndDateRange}
            clearable
          />
        </FilterMenuField>
      )}
    </FilterMenu>
  )
}

export { ProjectsPage as component }
