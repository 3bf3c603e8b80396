import { answer, json, mutation, query, stream, type Json } from '../operation.ts'
import { workspace } from './workspace.ts'

export const liveOperations = {
  streamRecordingLive: stream('GET', `${workspace}/recordings/{recording_id}/live`),
  fetchRecordingLiveAssist: query(`${workspace}/recordings/{recording_id}/live-assist`, answer<unknown>()),
  fetchRecordingLiveAssistCustomization: query(
    `${workspace}/recordings/{recording_id}/live-assist/customization`,
    answer<unknown>(),
  ),
  replaceRecordingLiveAssistCustomization: mutation(
    'PUT',
    `${workspace}/recordings/{recording_id}/live-assist/customization`,
    answer<unknown>(),
    json<Json>(),
  ),
  streamRecordingLiveAssistEvents: stream('GET', `${workspace}/recordings/{recording_id}/live-assist/events`),
} as const
