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

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null
const isSize = (value: unknown) => Number.isSafeInteger(value) && Number(value) >= 0

/** Whether a message holds what is acted upon. */
const CHECKS: Record<RecordingStreamMessage['event'], (fields: Fields) => boolean> = {
  start: ({ start_bytes }) => isSize(start_bytes),
  uploaded: ({ uploaded_size }) => isSize(uploaded_size),
  'transcript-changed': () => true,
  'limit-reached': () => true,
  checkpointed: ({ durable_size }) => isSize(durable_size),
  completed: ({ total_size, recording }) => isSize(total_size) && isRecord(recording),
  error: ({ error }) => isRecord(error) && typeof error.code === 'string',
}

/** Null for an event that only a later version knows. Fails when the message can't be relied on. */
export function readStreamMessage(message: unknown): RecordingStreamMessage | null {
  if (isRecord(message) && typeof message.event === 'string') {
    if (!Object.hasOwn(CHECKS, message.event)) return null
    const { event } = message as RecordingStreamMessage
    if (CHECKS[event](message)) return message as RecordingStreamMessage
  }
  throw new TypeError(`The recording stream received an unreadable message: ${JSON.stringify(message)}`)
}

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
