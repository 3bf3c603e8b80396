/*
 * Fetches one recording for a caller that needs it to exist: a refused request rejects here, where
 * `findRecording` gives null for one that isn't found.
 */
import type { ApiClient } from '~/api/client.ts'
import { api } from '~/api/endpoints.ts'
import type { Id, Recording } from '~/api/records.ts'
import { limitRequest } from '../limitRequest.ts'

export async function fetchRecording(
  client: ApiClient,
  { workspaceId, recordingId }: { workspaceId: Id; recordingId: Id },
  signal: AbortSignal,
): Promise<Recording> {
  const path = { workspace_id: workspaceId, recording_id: recordingId }
  // With `throwOnError` a failure never gets past this line.
  const { data } = await api.fetchRecording({ client, path, signal: limitRequest(signal), throwOnError: true })
  return data
}
