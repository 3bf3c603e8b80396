/*
 * Keeps the filters, sort order and view mode of the project list in URL parameters. Both hooks
 * read their parameters through useUrlState and return typed values together with setters that
 * write back to the address, so they hold no React state of their own. Components see the two end
 * dates as one range and the two sort parameters as one object.
 */
import { parseAsString, parseAsStringLiteral } from 'nuqs'
import type { Id } from '~/api/index.ts'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'
import type { SortValue } from '~/ui/sort-menu/SortMenu.tsx'
import { parseAsLocalDay, toDayRange } from '../../core/navigation/localDays.ts'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import {
  PROJECT_LIST_FILTERS,
  PROJECT_SORT_KEYS,
  type ProjectListFilter,
  type ProjectSortKey,
} from '../projectLabels.ts'

export type ProjectsViewMode = 'list' | 'timeline'
export type ProjectSort = SortValue<ProjectSortKey>

/**
 * The keys are the names used in the address, so renaming one makes older addresses lose that
 * setting. An unknown status reads as 'all', an unknown sort or dir as null.
 */
const PARAMS = {
  status: parseAsStringLiteral(PROJECT_LIST_FILTERS).withDefault('all'),
  member: parseAsString,
  team: parseAsString,
  end_from: parseAsLocalDay,
  end_to: parseAsLocalDay,
  sort: parseAsStringLiteral(PROJECT_SORT_KEYS),
  dir: parseAsStringLiteral(['asc', 'desc']),
}

/** Which projects are listed and in which order, kept in the page's address. */
export function useProjectFilterState() {
  const { state, set, clear } = useUrlState(PARAMS)
  const endDateRange = toDayRange(state.end_from, state.end_to)
  const sort: ProjectSort = { sort_by: state.sort, sort_direction: state.dir }
  return {
    filter: state.status,
    setFilter: (status: ProjectListFilter) => set({ status }),
    memberId: state.member,
    setMemberId: (member: Id | null) => set({ member }),
    teamId: state.team,
    setTeamId: (team: Id | null) => set({ team }),
    endDateRange,
    // A missing end of the range is written as null, so a new range with just a start can't keep
    // the old end.
    setEndDateRange: (range: DateRange | undefined) =>
      set({ end_from: range?.from ?? null, end_to: range?.to ?? null }),
    sort,
    setSort: ({ sort_by, sort_direction }: ProjectSort) => set({ sort: sort_by, dir: sort_direction }),
    activeFilterCount: [state.team, state.member, endDateRange].filter(Boolean).length,
    // Status and sort order stay as they are. These four parameters are what activeFilterCount
    // counts as three filters, as the range counts once: a team plus a range gives 2.
    clearFilters: () => clear('team', 'member', 'end_from', 'end_to'),
  }
}

export type ProjectFilterState = ReturnType<typeof useProjectFilterState>

const VIEW_PARAMS = { view: parseAsStringLiteral(['list', 'timeline']).withDefault('list') }

export function useProjectsViewMode() {
  const { state, set } = useUrlState(VIEW_PARAMS)
  return { viewMode: state.view, handleViewModeChange: (view: ProjectsViewMode) => set({ view }) }
}
