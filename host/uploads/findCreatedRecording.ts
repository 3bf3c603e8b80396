import type { ApiClient } from '~/api/client.ts'
import { api } from '~/api/endpoints.ts'
import type { Id, Recording, RecordingCreateBody } from '~/api/records.ts'
import { limitRequest } from '../limitRequest.ts'

/** What the service's times are rounded by, and its answers take. */
const TOLERANCE_MS = 3000

export interface CreateAttempt {
  workspaceId: Id
  body: RecordingCreateBody
  /** By the clock of `performance.now()`. */
  sentAt: number
}

/**
 * What a request has made whose answer was lost: a recording of this user with the title that was sent, made since, and
 * none of the `known` ones. Fails while the service can't be asked.
 */
export async function findCreatedRecording(
  client: ApiClient,
  { workspaceId, body, sentAt }: CreateAttempt,
  known: ReadonlySet<Id>,
): Promise<Recording | undefined> {
  const { data: recordings, response } = await api.listRecordings({
    client,
    path: { workspace_id: workspaceId },
    query: { scope: 'my', sort_by: 'start_time', sort_direction: 'desc', page_size: 20 },
    signal: limitRequest(),
    throwOnError: true,
  })
  // By the service's clock: this computer's may be wrong.
  const now = Date.parse(response.headers.get('date') ?? '') || Date.now()
  const since = now - (performance.now() - sentAt) - TOLERANCE_MS
  return recordings.items.find(
    ({ id, title, is_live, start_time }) =>
      title === body.title && !is_live && Date.parse(start_time) >= since && !known.has(id),
  )
}
