/*
 * Reads the filters, scope and order of the recordings list from the page's address and writes
 * them back there. No second copy is kept: each setter changes the address through `useUrlState`,
 * and the values returned are derived from what it then holds. The filters proper are gathered in
 * `chosen`, which is also what gets counted, while scope and order stand apart.
 */
import { parseAsNativeArrayOf, parseAsString, parseAsStringLiteral } from 'nuqs'
import type { Id } from '~/api/index.ts'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'
import type { SortValue } from '~/ui/sort-menu/SortMenu.tsx'
import { parseAsLocalDay, toDayRange } from '../../core/navigation/localDays.ts'
import { useUrlState } from '../../core/navigation/useUrlState.ts'
import { countRecordingFilters } from '../recordingFilterQuery.ts'
import {
  DURATION_FILTERS,
  RECORDING_LIST_SCOPES,
  RECORDING_SORT_FIELDS,
  type DurationFilter,
  type RecordingListScope,
  type RecordingSortField,
} from '../recordingVocabulary.ts'

/**
 * A missing or unknown value falls back to its default where there is one: `scope=other` is read
 * as `my`. `participants` is a repeated key, one for each address.
 */
const RECORDING_LIST_PARAMS = {
  scope: parseAsStringLiteral(RECORDING_LIST_SCOPES).withDefault('my'),
  from: parseAsLocalDay,
  to: parseAsLocalDay,
  owner: parseAsString,
  participants: parseAsNativeArrayOf(parseAsString),
  duration: parseAsStringLiteral(DURATION_FILTERS),
  sort: parseAsStringLiteral(RECORDING_SORT_FIELDS).withDefault('start_time'),
  dir: parseAsStringLiteral(['asc', 'desc']).withDefault('desc'),
}

/** Which recordings are listed and in which order, kept in the page's address. */
export function useRecordingListFilters() {
  const { state, set, clear } = useUrlState(RECORDING_LIST_PARAMS)
  // Scope and order are left out, so they don't add to `activeFilterCount`. A new filter belongs
  // both here and in `clearFilters`.
  const chosen = {
    range: toDayRange(state.from, state.to),
    ownerId: state.owner,
    participantEmails: state.participants,
    duration: state.duration,
  }
  return {
    ...chosen,
    scope: state.scope,
    // All recordings of one's own have one owner.
    setScope: (scope: RecordingListScope) => set({ scope, owner: null }),
    // Both ends are written in one step. With only a start chosen, `to` becomes null, so an
    // earlier end doesn't linger.
    setRange: (next: DateRange | undefined) => set({ from: next?.from ?? null, to: next?.to ?? null }),
    setOwnerId: (owner: Id | null) => set({ owner }),
    setParticipantEmails: (participants: string[]) => set({ participants }),
    setDuration: (duration: DurationFilter | null) => set({ duration }),
    sort: { sort_by: state.sort, sort_direction: state.dir },
    setSort: ({ sort_by, sort_direction }: SortValue<RecordingSortField>) =>
      set({ sort: sort_by, dir: sort_direction }),
    activeFilterCount: countRecordingFilters(chosen),
    // After `scope=shared_with_me&dir=asc&duration=under_15` the first two stay.
    clearFilters: () => clear('from', 'to', 'owner', 'participants', 'duration'),
  }
}

export type RecordingListFilters = ReturnType<typeof useRecordingListFilters>
