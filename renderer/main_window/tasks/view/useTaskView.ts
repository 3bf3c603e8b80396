/*
 * Gathers the state behind a page of tasks: the view mode from the address, the filters, and the
 * status lanes built from the workspace's statuses. Filters narrow the lanes to visibleLanes,
 * while lanes keeps those of every team.
 */
import { useMemo } from 'react'
import { parseAsStringLiteral } from 'nuqs'
import type { Id, Project } from '~/api/index.ts'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import { FOLLOWED } from '../../core/query/lostAccess.ts'
import { buildStatusLanes, filterLanesByPreset } from '../statusLanes.ts'
import { useTaskStatusItemsQuery } from '../taskQueries.ts'
import { useTaskFilterState } from '../useTaskFilterState.ts'

export type TaskViewMode = 'list' | 'board' | 'timeline'

const VIEW_PARAMS = { view: parseAsStringLiteral(['list', 'board', 'timeline'] satisfies TaskViewMode[]) }

/** Kept in the page's address. Only a project has a timeline. */
export function useTaskViewMode(allowTimeline: boolean) {
  // The address may ask for a timeline where none is allowed. It is then shown as a list, and the
  // address stays as it is.
  const { state, set } = useUrlState(VIEW_PARAMS)
  const chosen = state.view ?? 'list'
  const viewMode: TaskViewMode = chosen === 'timeline' && !allowTimeline ? 'list' : chosen
  // The list is the default and is stored as null, which the fallback above reads as 'list' again.
  const handleViewModeChange = (mode: TaskViewMode) => set({ view: mode === 'list' ? null : mode })
  return { viewMode, handleViewModeChange }
}

/** All that a page of tasks shows, for its `TaskViewToolbar` and `TaskViewContent`; `project` keeps it to one. */
export function useTaskView(workspaceId: Id, project?: Project) {
  // Within a project the filter starts from 'active' and is tied to the project's id; elsewhere it
  // starts from 'all'.
  const filterState = useTaskFilterState(project ? 'active' : 'all', project?.id)
  const { data: statuses, error, isPending } = useTaskStatusItemsQuery(workspaceId, undefined, FOLLOWED)
  const { filter, filters } = filterState
  const { teamId, statusGroupId } = filters

  const lanes = useMemo(() => buildStatusLanes(statuses ?? []), [statuses])
  // With a team chosen, the lanes are built anew from its statuses alone, and only then does the
  // preset filter them.
  const visibleLanes = useMemo(
    () => filterLanesByPreset(teamId ? buildStatusLanes(statuses ?? [], teamId) : lanes, filter, statusGroupId),
    [statuses, lanes, teamId, filter, statusGroupId],
  )
  // Statuses that are there win over an error: if a later read fails, status stays 'success' and
  // the lanes remain.
  return {
    workspaceId,
    project,
    ...filterState,
    ...useTaskViewMode(project !== undefined),
    /** Every team's statuses. */
    statuses,
    status: statuses ? ('success' as const) : isPending ? ('pending' as const) : ('error' as const),
    error,
    lanes,
    visibleLanes,
  }
}

export type TaskViewState = ReturnType<typeof useTaskView>
