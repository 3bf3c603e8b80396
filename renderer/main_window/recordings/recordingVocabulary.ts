/*
 * Holds the choices that the recording screens offer, with their labels and, for durations, the
 * bounds that go into a request. `msg` makes descriptors and not text, so the labels can live at
 * module level and are put into the reader's language when a component translates them. A `Labels`
 * record must have an entry for each value of its union or it does not compile. The arrays, which
 * give the order, have no such check: a value forgotten there is simply not listed.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { RecapRecipients } from '~/api/index.ts'

// Values in the order in which they are shown.

type Labels<Value extends string> = Record<Value, MessageDescriptor>

export interface TranscriptionLanguageOption {
  code: string
  name: MessageDescriptor
}

/**
 * Kept out of `TRANSCRIPTION_LANGUAGES`, so a picker that offers it has to add it.
 */
export const AUTO_DETECT_LANGUAGE: TranscriptionLanguageOption = { code: 'auto', name: msg`Auto-detect` }
export const TRANSCRIPTION_LANGUAGES: readonly TranscriptionLanguageOption[] = [
  { code: 'en', name: msg`English` },
  { code: 'es', name: msg`Spanish` },
  { code: 'fr', name: msg`French` },
  { code: 'de', name: msg`German` },
  { code: 'it', name: msg`Italian` },
  { code: 'pt', name: msg`Portuguese` },
  { code: 'ja', name: msg`Japanese` },
  { code: 'ko', name: msg`Korean` },
  { code: 'zh', name: msg`Mandarin Chinese` },
  { code: 'hi', name: msg`Hindi` },
  { code: 'ar', name: msg`Arabic` },
  { code: 'vi', name: msg`Vietnamese` },
]

/**
 * 'pt' gives Portuguese. Null, 'auto' and a code that is not listed all end at auto-detect, so the
 * result is never undefined.
 */
export const getTranscriptionLanguage = (code: string | null): TranscriptionLanguageOption =>
  TRANSCRIPTION_LANGUAGES.find((language) => language.code === code) ?? AUTO_DETECT_LANGUAGE

export const EXPECTED_SPEAKER_COUNTS: readonly number[] = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10]

/**
 * The scope also decides which filters are shown: the owner can be chosen only under
 * 'shared_with_me'.
 */
export type RecordingListScope = 'my' | 'shared_with_me'
export const RECORDING_LIST_SCOPES: readonly RecordingListScope[] = ['my', 'shared_with_me']
export const RECORDING_LIST_SCOPE_LABELS: Labels<RecordingListScope> = {
  my: msg`My recordings`,
  shared_with_me: msg`Shared with me`,
}

export type RecordingSortField = 'start_time'
export const RECORDING_SORT_FIELDS: readonly RecordingSortField[] = ['start_time']
export const RECORDING_SORT_FIELD_LABELS: Labels<RecordingSortField> = { start_time: msg`Start time` }

/**
 * The names count minutes and `DURATION_FILTER_RANGES` seconds: '15_to_30' runs from 15 × 60 = 900
 * to 30 × 60 = 1800. The first and last values leave one bound out and are open on that side.
 * Neighbours share a bound, so a change to one limit has to be made in two ranges, and in the
 * labels.
 */
export type DurationFilter = 'under_15' | '15_to_30' | '30_to_60' | '60_to_90' | 'over_90'
export const DURATION_FILTERS: readonly DurationFilter[] = ['under_15', '15_to_30', '30_to_60', '60_to_90', 'over_90']
export const DURATION_FILTER_LABELS: Labels<DurationFilter> = {
  under_15: msg`Under 15 minutes`,
  '15_to_30': msg`15 to 30 minutes`,
  '30_to_60': msg`30 to 60 minutes`,
  '60_to_90': msg`60 to 90 minutes`,
  over_90: msg`Over 90 minutes`,
}
/** In seconds, as the lists are asked. */
export const DURATION_FILTER_RANGES: Record<DurationFilter, { duration_min?: number; duration_max?: number }> = {
  under_15: { duration_max: 900 },
  '15_to_30': { duration_min: 900, duration_max: 1800 },
  '30_to_60': { duration_min: 1800, duration_max: 3600 },
  '60_to_90': { duration_min: 3600, duration_max: 5400 },
  over_90: { duration_min: 5400 },
}

export const PLAYBACK_RATES: readonly number[] = [0.5, 0.75, 1, 1.25, 1.5, 1.75, 2]

export type InsightKind = 'mismatch' | 'answer' | 'heads-up' | 'other'
export const INSIGHT_KIND_LABELS: Labels<InsightKind> = {
  mismatch: msg`Mismatch`,
  answer: msg`Answer`,
  'heads-up': msg`Heads-up`,
  other: msg`Insight`,
}

export type InsightStatus = 'active' | 'resolved' | 'outdated'
export const INSIGHT_STATUS_LABELS: Labels<InsightStatus> = {
  active: msg`Active`,
  resolved: msg`Resolved`,
  outdated: msg`Outdated`,
}

export const RECAP_RECIPIENT_OPTIONS: readonly RecapRecipients[] = ['owner', 'team_participants', 'all_participants']
export const RECAP_RECIPIENT_LABELS: Labels<RecapRecipients> = {
  owner: msg`Owner only`,
  team_participants: msg`Workspace participants`,
  all_participants: msg`All participants`,
}

export type ConferenceProvider = 'google_meet' | 'microsoft_teams' | 'zoom'
export const CONFERENCE_PROVIDER_LABELS: Labels<ConferenceProvider> = {
  google_meet: msg`Google Meet`,
  microsoft_teams: msg`Microsoft Teams`,
  zoom: msg`Zoom`,
}
