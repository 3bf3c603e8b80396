/*
 * Declares the requests for recordings, their calendar event, media addresses and recap. The
 * changes take their repeat rule from the method alone.
 */
import { answer, json, mutation, paged, query } from '../operation.ts'
import type {
  CalendarEventReference,
  RecapRecipients,
  Recording,
  RecordingListQuery,
  RecordingMediaUrls,
  RecordingUpdate,
} from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * `updateRecording` has neither `texts` nor `once`, so after a lost answer the whole body may be
 * sent again. `sendRecordingRecap` is a POST and isn't, which avoids a second send. Clearing the
 * calendar event answers with the recording, while `deleteRecording` answers with nothing.
 */
export const recordingsOperations = {
  listRecordings: paged(`${workspace}/recordings`, answer<Recording, RecordingListQuery>()),
  deleteRecording: mutation('DELETE', `${workspace}/recordings/{recording_id}`, answer<void>()),
  fetchRecording: query(`${workspace}/recordings/{recording_id}`, answer<Recording>()),
  updateRecording: mutation(
    'PATCH',
    `${workspace}/recordings/{recording_id}`,
    answer<Recording>(),
    json<RecordingUpdate>(),
  ),
  clearRecordingCalendarEvent: mutation(
    'DELETE',
    `${workspace}/recordings/{recording_id}/calendar-event`,
    answer<Recording>(),
  ),
  assignRecordingCalendarEvent: mutation(
    'PUT',
    `${workspace}/recordings/{recording_id}/calendar-event`,
    answer<Recording>(),
    json<CalendarEventReference>(),
  ),
  fetchRecordingMediaUrls: query(`${workspace}/recordings/{recording_id}/media_urls`, answer<RecordingMediaUrls>()),
  sendRecordingRecap: mutation(
    'POST',
    `${workspace}/recordings/{recording_id}/send-recap`,
    answer<void>(),
    json<{ recap_recipients: RecapRecipients }>(),
  ),
} as const
