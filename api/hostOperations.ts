import { answer, direct, json } from './operation.ts'
import type { Recording, RecordingCreateBody } from './records.ts'

/**
 * The operations that only the host calls. They are no part of the pages' table, so they have no query or mutation
 * options; the host calls them like any other endpoint: `hostApi.createRecording({ client, path, body })`.
 */
export const hostOperations = {
  createRecording: direct(
    'POST',
    '/api/workspaces/{workspace_id}/recordings',
    answer<Recording>(),
    json<RecordingCreateBody>(),
  ),
  registerPushDevice: direct(
    'POST',
    '/api/user/push-devices',
    answer<void>(),
    json<{ platform: 'macos'; token: string }>(),
  ),
  unregisterPushDevice: direct('DELETE', '/api/user/push-devices', answer<void>(), json<{ token: string }>()),
} as const
