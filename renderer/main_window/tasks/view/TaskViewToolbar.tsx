/*
 * Draws the bar of a task view: tabs for the presets, the filter menu, the sorting and the switch
 * between views. It keeps no state of its own: values are read from `view`, and changes go back
 * through the functions that `view` brings along. A given project changes the order of the tabs,
 * takes away the project filter and allows the timeline.
 */
import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import {
  AppLayoutToolbar,
  AppLayoutToolbarLeading,
  AppLayoutToolbarTrailing,
} from '~/ui/app-layout/AppLayoutHeader.tsx'
import { FilterMenu, FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { SortMenu } from '~/ui/sort-menu/SortMenu.tsx'
import { Tab, Tabs, TabsList } from '~/ui/tabs/Tabs.tsx'
import { ProjectSelect } from '../../projects/ProjectSelect.tsx'
import { MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { TeamSelect } from '../../workspaces/TeamSelect.tsx'
import { TASK_FILTER_PRESET_LABELS, TASK_FILTER_PRESETS, type TaskFilterPreset } from '../statusLanes.ts'
import { TaskFilterFields } from '../fields/TaskFilterFields.tsx'
import { TASK_SORT_KEYS, TASK_SORT_LABELS } from '../taskFilters.ts'
import type { TaskViewState } from './useTaskView.ts'
import { TaskViewSwitch } from './TaskViewSwitch.tsx'

/** In a project the work at hand comes first. */
const PROJECT_PRESETS: readonly TaskFilterPreset[] = ['active', 'all', 'backlog']

/** `children` stand at its end. */
export function TaskViewToolbar({ view, children }: { view: TaskViewState; children?: ReactNode }) {
  // The preset labels are messages made outside of rendering, so they are translated here, with
  // `i18n._`, and follow the current language.
  const { i18n } = useLingui()
  const { project, viewMode, filter, setFilter } = view
  // The list sets which tabs there are as well as their order: a new preset gets no tab in
  // projects until it is added to `PROJECT_PRESETS`.
  const presets = project ? PROJECT_PRESETS : TASK_FILTER_PRESETS
  // The timeline has no preset tabs, but the filters, the sorting and the switch stay, so there is
  // a way back to the other views.
  return (
    <AppLayoutToolbar>
      <AppLayoutToolbarLeading>
        {viewMode !== 'timeline' && (
          <Tabs value={filter} onValueChange={setFilter}>
            <TabsList appearance="pill">
              {presets.map((preset) => (
                <Tab key={preset} value={preset}>
                  {i18n._(TASK_FILTER_PRESET_LABELS[preset])}
                </Tab>
              ))}
            </TabsList>
          </Tabs>
        )}
      </AppLayoutToolbarLeading>
      <AppLayoutToolbarTrailing>
        <TaskFilterMenu view={view} />
        <SortMenu
          options={TASK_SORT_KEYS}
          labelMsgs={TASK_SORT_LABELS}
          defaultLabelMsg={TASK_SORT_LABELS.position}
          value={view.sort}
          onValueChange={view.setSort}
        />
        <TaskViewSwitch
          value={viewMode}
          allowTimeline={project !== undefined}
          onValueChange={view.handleViewModeChange}
        />
        {children}
      </AppLayoutToolbarTrailing>
    </AppLayoutToolbar>
  )
}

/**
 * The fields hand over their own change alone, such as `{ teamId }`, and `updateFilters` leaves
 * the filters that aren't named as they are. The project field is missing within a project, where
 * the list is already bound to that one and a second choice could only contradict it.
 */
function TaskFilterMenu({ view }: { view: TaskViewState }) {
  const { t } = useLingui()
  // The fields get `lanes`, whereas the content draws `visibleLanes`: what can be chosen isn't
  // tied to what is on screen.
  const { workspaceId, project, lanes, filters, updateFilters } = view
  return (
    <FilterMenu activeCount={view.activeFilterCount} onClearAll={view.clearFilters}>
      <FilterMenuField label={t`Team`}>
        <TeamSelect
          intent="filter"
          workspaceId={workspaceId}
          placeholder={t`Any team`}
          value={filters.teamId}
          onValueChange={(teamId) => updateFilters({ teamId })}
        />
      </FilterMenuField>
      <FilterMenuField label={t`Assignee`}>
        <MemberSelect
          intent="filter"
          workspaceId={workspaceId}
          placeholder={t`Any assignee`}
          value={filters.assigneeId}
          onValueChange={(assigneeId) => updateFilters({ assigneeId })}
        />
      </FilterMenuField>
      {!project && (
        <FilterMenuField label={t`Project`}>
          <ProjectSelect
            intent="filter"
            workspaceId={workspaceId}
            value={filters.projectId}
            onValueChange={(projectId) => updateFilters({ projectId })}
          />
        </FilterMenuField>
      )}
      <TaskFilterFields lanes={lanes} filters={filters} onFiltersChange={updateFilters} />
    </FilterMenu>
  )
}
