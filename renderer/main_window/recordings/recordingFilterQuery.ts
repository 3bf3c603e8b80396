/*
 * Turns the chosen filters into request parameters and counts how many are set. Null, undefined or
 * an empty list of participants stands for a filter that is not set.
 */
import type { RecordingFilter } from '~/api/index.ts'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'
import { dayRangeInstants } from '../core/navigation/localDays.ts'
import { DURATION_FILTER_RANGES, type DurationFilter } from './recordingVocabulary.ts'

interface ChosenFilters {
  range: DateRange | undefined
  ownerId: string | null
  participantEmails: string[]
  duration: DurationFilter | null
}

/** How the service is asked for the recordings that a list or a search leaves in. */
export const recordingFilterQuery = (filters: ChosenFilters): RecordingFilter => ({
  ...dayRangeInstants(filters.range),
  user_id: filters.ownerId ?? undefined,
  participant_emails: filters.participantEmails,
  ...(filters.duration && DURATION_FILTER_RANGES[filters.duration]),
})

/**
 * A range or a list of emails counts once: a range, two emails and no owner or duration give 2.
 */
export const countRecordingFilters = ({ range, ownerId, participantEmails, duration }: ChosenFilters): number =>
  [range, ownerId, participantEmails.length > 0, duration].filter(Boolean).length
