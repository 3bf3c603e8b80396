import type { ApiError, ApiErrorCode } from '~/api/errors.ts'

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
