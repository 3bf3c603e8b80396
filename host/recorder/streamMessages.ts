import type { ApiError, ApiErrorCode } from '~/api/errors.ts'
import type { Recording } from '~/api/records.ts'

export type CompletedMessage = { event: 'completed'; total_size: number; recording: Recording }

export type RecordingStreamMessage =
  | { event: 'start'; start_bytes: number; is_new_stream: boolean }
  | { event: 'uploaded'; uploaded_size: number }
  | { event: 'transcript-changed' }
  | { event: 'limit-reached' }
  | { event: 'checkpointed'; durable_size: number }
  | CompletedMessage
  | { event: 'error'; error: ApiError }

/** Pages know it by its name. */
export class RecordingReconnectExhaustedError extends Error {
  override name = 'RecordingReconnectExhaustedError'

  constructor() {
    super('Recording reconnect attempts exhausted')
  }
}

const FATAL: ReadonlySet<ApiErrorCode> = new Set([
  'not_found',
  'integration_required',
  'forbidden_action',
  'bad_request',
  'conflicting_entity',
  'doc_edit_refused',
  'human_verification_failed',
  'invalid_argument',
])

/** Whether a new connection can help. A code that this version doesn't know may be one that passes. */
export function classifyStreamError({ code, business_code }: ApiError): 'retry' | 'fatal' {
  // The service hasn't yet noticed that this recording's last connection is gone.
  if (code === 'business') return business_code === 'recording_stream_producer_conflict' ? 'retry' : 'fatal'
  return FATAL.has(code) ? 'fatal' : 'retry'
}
