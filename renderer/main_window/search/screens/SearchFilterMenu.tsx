/*
 * Builds the filter menu that belongs to the current search scope. The values and setters come
 * from one shared state hook, so the fields here keep nothing themselves: a choice goes to the
 * state's setter and returns as the new value. Each scope counts just the filters it offers and
 * clears them with a method of its own.
 */
import { useLingui } from '@lingui/react/macro'
import { FilterMenu, FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { useWorkspace } from '../../core/session/session.ts'
import { CompanyFilterFields } from '../../directory/CompanySelects.tsx'
import { RecordingFilterFields } from '../../recordings/fields/RecordingFilterFields.tsx'
import { MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { TeamSelect } from '../../workspaces/TeamSelect.tsx'
import type { SearchScope } from '../searchScopes.ts'
import { useSearchFilterState, type SearchFilterState } from '../useSearchFilterState.ts'

/**
 * Counts what is neither null nor undefined, so 0, false and an empty string would count as set.
 * For example, countSet(null, 'a') is 1.
 */
const countSet = (...values: unknown[]) => values.filter((value) => value !== null && value !== undefined).length

/** The filters of one kind of results; some kinds have none. */
export function SearchFilterMenu({ scope }: { scope: SearchScope }) {
  const state = useSearchFilterState()
  const { id } = useWorkspace()
  // The hooks above run for each scope, even one without a menu, because they must not be called
  // conditionally.
  switch (scope) {
    case 'tasks':
      return (
        <FilterMenu activeCount={countSet(state.teamId, state.assigneeId)} onClearAll={state.clearTaskFilters}>
          <TeamField state={state} />
          <AssigneeField state={state} />
        </FilterMenu>
      )
    // Uses the same teamId as the tasks do, but pairs it with memberId instead of assigneeId. A
    // field added to a menu has to be added to its count as well.
    case 'projects':
      return (
        <FilterMenu activeCount={countSet(state.teamId, state.memberId)} onClearAll={state.clearProjectFilters}>
          <TeamField state={state} />
          <MemberField state={state} />
        </FilterMenu>
      )
    // The participants are an array, which countSet would count even when empty, so they are
    // counted by their length. However many there are, they add 1: a range, no owner, no duration
    // and two participants make 2.
    case 'recordings':
      return (
        <FilterMenu
          activeCount={
            countSet(state.range, state.ownerId, state.duration) + Number(state.participantEmails.length > 0)
          }
          onClearAll={state.clearRecordingFilters}
        >
          <RecordingFilterFields workspaceId={id} filters={state} withOwner />
        </FilterMenu>
      )
    case 'companies':
      return (
        <FilterMenu activeCount={countSet(state.industry, state.employeeRange)} onClearAll={state.clearCompanyFilters}>
          <CompanyFilterFields
            industry={state.industry}
            onIndustryChange={state.setIndustry}
            employeeRange={state.employeeRange}
            onEmployeeRangeChange={state.setEmployeeRange}
          />
        </FilterMenu>
      )
    // A scope without filters gets no menu at all, not an empty one.
    default:
      return null
  }
}

/**
 * The fields get the state from the menu instead of calling the hook again, so the count and the
 * values come from the same read.
 */
interface FieldProps {
  state: SearchFilterState
}

function TeamField({ state }: FieldProps) {
  const { t } = useLingui()
  return (
    <FilterMenuField label={t`Team`}>
      <TeamSelect
        intent="filter"
        workspaceId={useWorkspace().id}
        placeholder={t`Any team`}
        value={state.teamId}
        onValueChange={state.setTeamId}
      />
    </FilterMenuField>
  )
}

function AssigneeField({ state }: FieldProps) {
  const { t } = useLingui()
  return (
    <FilterMenuField label={t`Assignee`}>
      <MemberSelect
        intent="filter"
        workspaceId={useWorkspace().id}
        placeholder={t`Any assignee`}
        value={state.assigneeId}
        onValueChange={state.setAssigneeId}
      />
    </FilterMenuField>
  )
}

/**
 * Unlike the assignee field, this one sets no filter intent and gives the label for no selection
 * itself, in the same words as the placeholder.
 */
function MemberField({ state }: FieldProps) {
  const { t } = useLingui()
  return (
    <FilterMenuField label={t`Member`}>
      <MemberSelect
        workspaceId={useWorkspace().id}
        placeholder={t`Any member`}
        unselectedLabel={t`Any member`}
        value={state.memberId}
        onValueChange={state.setMemberId}
      />
    </FilterMenuField>
  )
}
