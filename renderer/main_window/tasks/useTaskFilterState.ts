/*
 * Keeps the filters, preset and sorting of a task list in the address, and translates between its
 * parameters and the values a view uses. Changes go through `set`, which stores them and scrolls
 * the lists back to the top. In the filters null means any, whereas '' means having none, which
 * the address holds as `NONE_PARAM`. The preset and the chosen lane have to agree, so changing one
 * can change the other.
 */
import { createParser, parseAsString, parseAsStringLiteral } from 'nuqs'
import type { Id } from '~/api/index.ts'
import { useUrlState } from '../core/navigation/useUrlState.ts'
import { PRIORITIES } from './taskLabels.ts'
import { presetForLane, TASK_FILTER_PRESETS, type TaskFilterPreset } from './statusLanes.ts'
import {
  countActiveFilters,
  EMPTY_TASK_FILTERS,
  NONE_PARAM,
  parseDateParam,
  TASK_SORT_KEYS,
  type TaskListFilters,
  type TaskSort,
} from './taskFilters.ts'

/**
 * Text that is no date gives null, which nuqs treats like an absent parameter. Other dates are
 * brought into one form: `2026-03-01T10:00:00Z` becomes `2026-03-01T10:00:00.000Z`.
 */
const parseAsInstant = createParser({
  parse: (text) => parseDateParam(text)?.toISOString() ?? null,
  serialize: (instant: string) => instant,
})

const PARAMS = {
  assignee: parseAsString,
  team: parseAsString,
  project: parseAsString,
  task_status: parseAsString,
  priority: parseAsStringLiteral(PRIORITIES),
  due_from: parseAsInstant,
  due_to: parseAsInstant,
  status: parseAsStringLiteral(TASK_FILTER_PRESETS),
  sort: parseAsStringLiteral(TASK_SORT_KEYS),
  dir: parseAsStringLiteral(['asc', 'desc'] as const),
}

/**
 * `satisfies` makes the compiler ask for a parameter for each filter, without which
 * `updateFilters` would store the value under the name `undefined`.
 */
const FILTER_PARAMS = {
  assigneeId: 'assignee',
  teamId: 'team',
  projectId: 'project',
  statusGroupId: 'task_status',
  priority: 'priority',
  dueFrom: 'due_from',
  dueTo: 'due_to',
} as const satisfies Record<keyof TaskListFilters, keyof typeof PARAMS>

const readNone = (value: string | null) => (value === NONE_PARAM ? '' : value)

/** What a task list shows and in which order, kept in the page's address. In a project that project is given. */
export function useTaskFilterState(defaultPreset: TaskFilterPreset, fixedProjectId?: Id) {
  const { state, set: store } = useUrlState(PARAMS)
  const storedPreset = state.status ?? defaultPreset

  // With a fixed project, a `project` in the address is ignored but not removed, and doesn't count
  // as an active filter.
  const filters: TaskListFilters = {
    assigneeId: readNone(state.assignee),
    teamId: state.team,
    projectId: fixedProjectId ? null : readNone(state.project),
    statusGroupId: state.task_status,
    priority: state.priority,
    dueFrom: state.due_from,
    dueTo: state.due_to,
  }
  const sort: TaskSort = { sort_by: state.sort, sort_direction: state.dir }

  function set(changes: Parameters<typeof store>[0]): void {
    store(changes)
    // What is found begins above the place to which the list was scrolled.
    for (const scroller of document.querySelectorAll('main [data-keep-place]')) scroller.scrollTo({ top: 0 })
  }

  function updateFilters(changes: Partial<TaskListFilters>): void {
    const params = Object.entries(changes).map(([filter, value]) => [
      FILTER_PARAMS[filter as keyof TaskListFilters],
      value === '' ? NONE_PARAM : value,
    ])
    // With 'active' stored, choosing `backlog:Later` also writes `status=all`, in the same update.
    // A preset that stays the same isn't written, which keeps the default out of the address.
    const preset = presetForLane(storedPreset, changes.statusGroupId)
    set({ ...Object.fromEntries(params), ...(preset !== storedPreset && { status: preset }) })
  }

  return {
    /** The preset that shows: a lane that the chosen one leaves out is shown among all. */
    filter: presetForLane(storedPreset, filters.statusGroupId),
    setFilter(preset: TaskFilterPreset): void {
      // A lane that the new preset leaves out has to go with the old one: `filter` is worked out
      // from both, so the lane would bring 'all' straight back.
      const keepsLane = presetForLane(preset, filters.statusGroupId) === preset
      set({ status: preset === defaultPreset ? null : preset, ...(!keepsLane && { task_status: null }) })
    },
    filters,
    updateFilters,
    sort,
    setSort: ({ sort_by, sort_direction }: TaskSort) => set({ sort: sort_by, dir: sort_direction }),
    activeFilterCount: countActiveFilters(filters),
    clearFilters: () => updateFilters(EMPTY_TASK_FILTERS),
  }
}
