/*
 * Draws the fields of the recordings' filter menu. It keeps no state: each field shows a value
 * from `filters` and hands a new one to the matching setter, so what is on screen follows the
 * caller's filters.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import { DateRangeInput } from '~/ui/calendar/DateRangeInput.tsx'
import { FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { DurationFilterSelect } from '../DurationFilterSelect.tsx'
import { RecordingParticipantFilter } from '../RecordingParticipantFilter.tsx'
import type { RecordingListFilters } from './useRecordingListFilters.ts'

/**
 * Values and setters travel together in `filters`, so a new filter needs both there before it can
 * get a field here.
 */
export interface RecordingFilterFieldsProps {
  workspaceId: Id
  filters: RecordingListFilters
}

/**
 * The owner field is drawn only for shared recordings. Hiding it does not clear `ownerId`; that is
 * up to whoever holds the filters.
 */
export function RecordingFilterFields({ workspaceId, filters }: RecordingFilterFieldsProps) {
  const { t } = useLingui()
  return (
    <>
      <FilterMenuField label={t`Date range`}>
        <DateRangeInput
          placeholder={t`Any time`}
          clearable
          clearLabel={t`Clear`}
          value={filters.range}
          onValueChange={filters.setRange}
        />
      </FilterMenuField>
      {filters.scope === 'shared_with_me' && (
        <FilterMenuField label={t`Owner`}>
          <MemberSelect
            workspaceId={workspaceId}
            placeholder={t`Any owner`}
            unselectedLabel={t`Any owner`}
            value={filters.ownerId}
            onValueChange={filters.setOwnerId}
          />
        </FilterMenuField>
      )}
      <FilterMenuField label={t`Participants`}>
        <RecordingParticipantFilter
          workspaceId={workspaceId}
          value={filters.participantEmails}
          onValueChange={filters.setParticipantEmails}
        />
      </FilterMenuField>
      <FilterMenuField label={t`Duration`}>
        <DurationFilterSelect value={filters.duration} onValueChange={filters.setDuration} />
      </FilterMenuField>
    </>
  )
}
