/*
 * Types a stored recording: fields picked from the API's record, joined with its transcript,
 * speakers and summary.
 */
import type { CalendarEventReference, Id, Recording, Timestamp, TranscriptCaption } from '~/api/records.ts'
import type { EntityRow } from './entities.ts'

export interface RecordingsData {
  recordings: RecordingRow[]
}

export type RecordingRow = EntityRow &
  Pick<
    Recording,
    | 'title'
    | 'status'
    | 'transcription_status'
    | 'summary_status'
    | 'is_live'
    | 'has_video'
    | 'duration'
    | 'start_time'
    | 'language'
    | 'expected_speaker_count'
    | 'transcription_terms'
    | 'recap_recipients'
    | 'participants'
  > & {
    calendar_event: CalendarEventReference | null
    /**
     * Captions are stored without `speaker_name`; the names stand in `speakers`.
     */
    transcript: { version: number; captions: Omit<TranscriptCaption, 'speaker_name'>[] }
    speakers: { id: Id; name: string }[]
    summary: { title: string; content: string }[]
    /** Counts how often it was written. */
    summary_version: number
    /**
     * Null is allowed here, so code that reads it has to handle a recording without this time.
     */
    summarized_at: Timestamp | null
    /** The file that was uploaded. */
    upload_id: Id | null
    /** Why the client ended its capture. */
    end_reason: string | null
  }
