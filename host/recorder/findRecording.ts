import type { ApiClient } from '~/api/client.ts'
import { api } from '~/api/endpoints.ts'
import { isApiError } from '~/api/errors.ts'
import type { Id, Recording } from '~/api/records.ts'
import { limitRequest } from '../limitRequest.ts'

/** Null when there is no such recording for the user who is signed in. */
export async function findRecording(
  client: ApiClient,
  { workspaceId, recordingId }: { workspaceId: Id; recordingId: Id },
  signal?: AbortSignal,
): Promise<Recording | null> {
  const path = { workspace_id: workspaceId, recording_id: recordingId }
  const { data, error } = await api.fetchRecording({ client, path, signal: limitRequest(signal) })
  if (data) return data
  if (isApiError(error) && error.code === 'not_found') return null
  throw error
}

/**
 * Whether the service has nothing of a recording any more for the user who captured it: it was deleted, or its workspace
 * is closed to him.
 */
export async function isGone(client: ApiClient, { id, workspace_id }: Recording, userId?: Id): Promise<boolean> {
  const found = await findRecording(client, { workspaceId: workspace_id, recordingId: id })
  if (found) return false
  // Another account can have taken the place of the one that captured it, and is shown none of its recordings.
  const { data: session } = await api.getCurrentSession({ client, signal: limitRequest(), throwOnError: true })
  return session.user.id === userId
}
