/*
 * Keeps the sorting and the filters of the company and contact lists in URL state. Each hook hands
 * its parameters to useUrlState and returns values and setters under the names that the lists use.
 * Both share the sort parameters, and sortOf translates those in both directions.
 */
import { parseAsString, parseAsStringLiteral } from 'nuqs'
import type { SortDirection, SortValue } from '~/ui/sort-menu/SortMenu.tsx'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import { DIRECTORY_SORT_KEYS, EMPLOYEE_RANGES, INDUSTRY_KEYS, type DirectorySortKey } from '../directoryLabels.ts'

/**
 * The defaults stand in for a missing or unknown value, so a list without parameters is sorted by
 * name, ascending. The filters have no default: null means that nothing is filtered.
 */
const SORT_PARAMS = {
  sort: parseAsStringLiteral(DIRECTORY_SORT_KEYS).withDefault('name'),
  dir: parseAsStringLiteral(['asc', 'desc']).withDefault('asc'),
}
const COMPANY_LIST_PARAMS = {
  ...SORT_PARAMS,
  industry: parseAsStringLiteral(INDUSTRY_KEYS),
  employees: parseAsStringLiteral(EMPLOYEE_RANGES),
}
const CONTACT_LIST_PARAMS = { ...SORT_PARAMS, company: parseAsString }

export interface DirectorySort {
  sort_by: DirectorySortKey
  sort_direction: SortDirection
}

export type SetDirectorySort = (sort: SortValue<DirectorySortKey>) => void

interface SortState {
  state: { sort: DirectorySortKey; dir: SortDirection }
  set: (changes: { sort: DirectorySortKey | null; dir: SortDirection | null }) => void
}

/**
 * Key and direction are set in one call, so no state has the new key with the old direction.
 */
const sortOf = ({ state, set }: SortState) => ({
  sort: { sort_by: state.sort, sort_direction: state.dir } satisfies DirectorySort,
  setSort: (({ sort_by, sort_direction }) => set({ sort: sort_by, dir: sort_direction })) satisfies SetDirectorySort,
})

export function useCompanyListState() {
  const url = useUrlState(COMPANY_LIST_PARAMS)
  const { industry, employees } = url.state
  // An industry without an employee range counts as 1 + 0 = 1; sorting isn't counted.
  return {
    ...sortOf(url),
    industry,
    employeeRange: employees,
    activeFilterCount: Number(industry !== null) + Number(employees !== null),
    setIndustry: (next: typeof industry) => url.set({ industry: next }),
    setEmployeeRange: (next: typeof employees) => url.set({ employees: next }),
    clearFilters: () => url.clear('industry', 'employees'),
  }
}

export function useContactListState() {
  const url = useUrlState(CONTACT_LIST_PARAMS)
  const { company } = url.state
  return {
    ...sortOf(url),
    companyId: company,
    activeFilterCount: Number(company !== null),
    setCompanyId: (next: typeof company) => url.set({ company: next }),
    // Names the filter alone, so the chosen sorting stays.
    clearFilters: () => url.clear('company'),
  }
}
