/*
 * Lays out the filters for recordings as labelled fields of a filter menu: date range, owner,
 * participants and duration. It holds no state, so each field reads its value from the filters
 * object and writes back through the matching setter. The workspace is needed only by the two
 * fields that look for people.
 */
import { useLingui } from '@lingui/react/macro'
import type { Id } from '~/api/index.ts'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'
import { DateRangeInput } from '~/ui/calendar/DateRangeInput.tsx'
import { FilterMenuField } from '~/ui/filter-menu/FilterMenu.tsx'
import { MemberSelect } from '../../workspaces/MemberSelect.tsx'
import { DurationFilterSelect } from './DurationFilterSelect.tsx'
import { RecordingParticipantFilter } from './RecordingParticipantFilter.tsx'
import type { DurationFilter } from '../recordingVocabulary.ts'

/**
 * The current filters, each with its setter, owned by the caller. Every filter has a value for
 * being off: undefined for the range, null for owner and duration, and an empty list for
 * participants.
 */
export interface RecordingFilters {
  range: DateRange | undefined
  setRange: (range: DateRange | undefined) => void
  ownerId: Id | null
  setOwnerId: (id: Id | null) => void
  /**
   * People are told apart by address rather than by id, because someone outside the workspace can
   * be chosen too.
   */
  participantEmails: string[]
  setParticipantEmails: (emails: string[]) => void
  duration: DurationFilter | null
  setDuration: (duration: DurationFilter | null) => void
}

export interface RecordingFilterFieldsProps {
  workspaceId: Id
  filters: RecordingFilters
  /** False where all recordings have the same owner. */
  withOwner: boolean
}

/** For a filter menu. */
export function RecordingFilterFields({ workspaceId, filters, withOwner }: RecordingFilterFieldsProps) {
  // Without withOwner just the field is gone; ownerId keeps its value, as nothing here resets it.
  const { t } = useLingui()
  return (
    <>
      <FilterMenuField label={t`Date range`}>
        <DateRangeInput placeholder={t`Any time`} clearable value={filters.range} onValueChange={filters.setRange} />
      </FilterMenuField>
      {withOwner && (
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
