/*
 * Declares the live event streams of a recording and the reads and the change that go with its
 * live assist.
 */
import { answer, json, mutation, query, stream } from '../operation.ts'
import type { LiveAssistCustomization, LiveAssistSnapshot } from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * The customization is read as `{ customization }` but sent and answered bare. The answer of the
 * PUT therefore can't take the place of the read's data without being wrapped first.
 */
export const liveOperations = {
  streamRecordingLive: stream('GET', `${workspace}/recordings/{recording_id}/live`),
  fetchRecordingLiveAssist: query(`${workspace}/recordings/{recording_id}/live-assist`, answer<LiveAssistSnapshot>()),
  fetchRecordingLiveAssistCustomization: query(
    `${workspace}/recordings/{recording_id}/live-assist/customization`,
    answer<{ customization: LiveAssistCustomization }>(),
  ),
  replaceRecordingLiveAssistCustomization: mutation(
    'PUT',
    `${workspace}/recordings/{recording_id}/live-assist/customization`,
    answer<LiveAssistCustomization>(),
    json<LiveAssistCustomization>(),
  ),
  streamRecordingLiveAssistEvents: stream('GET', `${workspace}/recordings/{recording_id}/live-assist/events`),
} as const
