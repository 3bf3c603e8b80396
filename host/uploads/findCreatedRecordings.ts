import { isDeepStrictEqual } from 'node:util'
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
 * What a request may have made whose answer was lost: recordings of this user, made since, with every field that was
 * sent. Fails while the service can't be asked.
 */
export async function findCreatedRecordings(
  client: ApiClient,
  { workspaceId, body, sentAt }: CreateAttempt,
): Promise<Recording[]> {
  const options = { client, signal: limitRequest(), throwOnError: true } as const
  const [{ data: session }, { data: recordings, response }] = await Promise.all([
    api.getCurrentSession(options),
    api.listRecordings({
      ...options,
      path: { workspace_id: workspaceId },
      query: { scope: 'my', sort_by: 'start_time', sort_direction: 'desc', page_size: 20 },
    }),
  ])
  // By the service's clock: this computer's may be wrong.
  const now = Date.parse(response.headers.get('date') ?? '') || Date.now()
  const since = now - (performance.now() - sentAt) - TOLERANCE_MS
  return recordings.items.filter(
    (recording) =>
      recording.created_by?.id === session.user.id &&
      Date.parse(recording.start_time) >= since &&
      isDeepStrictEqual(fieldsOf(recording), sentFields(body)),
  )
}

const sentFields = (body: RecordingCreateBody) => ({
  title: body.title,
  is_live: body.input.type === 'record',
  language: body.language,
  expected_speaker_count: body.expected_speaker_count,
  transcription_terms: body.transcription_terms,
  recap_recipients: body.recap_recipients,
  participants: body.participants.map((sent) => (sent.type === 'user' ? sent.user_id : sent.email)),
  calendar_event: body.external_calendar_event,
})

const fieldsOf = (recording: Recording): ReturnType<typeof sentFields> => ({
  title: recording.title,
  is_live: recording.is_live,
  language: recording.language ?? 'auto',
  expected_speaker_count: recording.expected_speaker_count,
  transcription_terms: recording.transcription_terms,
  recap_recipients: recording.recap_recipients,
  participants: recording.participants.map(({ user_id, email }) => user_id ?? email),
  calendar_event: recording.calendar_event?.reference ?? null,
})
