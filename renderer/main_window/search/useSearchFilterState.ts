/*
 * Keeps the text and the filters of the search in the address. A table gives each parameter its
 * parser, `useUrlState` reads and writes through it, and the hook hands out the values, each with
 * a setter. One table serves all scopes; the clearing methods tell which filters go together.
 */
import { parseAsNativeArrayOf, parseAsString, parseAsStringLiteral } from 'nuqs'
import type { CompanyIndustry, EmployeeRange } from '~/api/records.ts'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'
import { parseAsLocalDay, toDayRange } from '../core/navigation/localDays.ts'
import { useUrlState } from '../core/navigation/useUrlState.ts'
import { EMPLOYEE_RANGES, INDUSTRY_KEYS } from '../directory/directoryLabels.ts'
import { DURATION_FILTERS, type DurationFilter } from '../recordings/recordingVocabulary.ts'

/**
 * The keys are the names in the address, so renaming one breaks existing links. A literal parser
 * lets only listed values through: `duration=ages` reads as `null`.
 */
const SEARCH_FILTER_PARAMS = {
  q: parseAsString.withDefault(''),
  team: parseAsString,
  /** The empty text stands for "Unassigned". */
  assignee: parseAsString,
  member: parseAsString,
  owner: parseAsString,
  participants: parseAsNativeArrayOf(parseAsString),
  duration: parseAsStringLiteral(DURATION_FILTERS),
  industry: parseAsStringLiteral(INDUSTRY_KEYS),
  employees: parseAsStringLiteral(EMPLOYEE_RANGES),
  from: parseAsLocalDay,
  to: parseAsLocalDay,
}

/** What is searched for, as it stands in the address. Every results page reads its text and filters here. */
export function useSearchFilterState() {
  const { state, set, clear } = useUrlState(SEARCH_FILTER_PARAMS)
  return {
    query: state.q.trim(),
    // Writes the text as given; the blanks are trimmed on reading.
    setQuery: (q: string) => set({ q }),
    teamId: state.team,
    setTeamId: (team: string | null) => set({ team }),
    assigneeId: state.assignee,
    // `null` lifts the filter, whereas the empty text is a filter itself.
    setAssigneeId: (assignee: string | null) => set({ assignee }),
    memberId: state.member,
    setMemberId: (member: string | null) => set({ member }),
    ownerId: state.owner,
    setOwnerId: (owner: string | null) => set({ owner }),
    participantEmails: state.participants,
    setParticipantEmails: (participants: string[]) => set({ participants }),
    duration: state.duration,
    setDuration: (duration: DurationFilter | null) => set({ duration }),
    range: toDayRange(state.from, state.to),
    // Both ends are written together, and a missing one becomes `null`, so that a new range
    // doesn't keep an end of the old one.
    setRange: (range: DateRange | undefined) => set({ from: range?.from ?? null, to: range?.to ?? null }),
    industry: state.industry,
    setIndustry: (industry: CompanyIndustry | null) => set({ industry }),
    employeeRange: state.employees,
    setEmployeeRange: (employees: EmployeeRange | null) => set({ employees }),
    // `team` is shared with the projects. The text is in none of these lists, so it outlasts them
    // all.
    clearTaskFilters: () => clear('team', 'assignee'),
    clearProjectFilters: () => clear('team', 'member'),
    clearRecordingFilters: () => clear('owner', 'duration', 'from', 'to', 'participants'),
    clearCompanyFilters: () => clear('industry', 'employees'),
  }
}

export type SearchFilterState = ReturnType<typeof useSearchFilterState>
