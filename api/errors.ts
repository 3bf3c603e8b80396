export const API_ERROR_CODES = [
  'bad_request',
  'business',
  'conflicting_entity',
  'doc_edit_refused',
  'forbidden_action',
  'human_verification_failed',
  'integration_required',
  'internal',
  'invalid_argument',
  'not_found',
  'pool',
  'unauthenticated',
] as const

export type ApiErrorCode = (typeof API_ERROR_CODES)[number]

/** The service's own error record. It has no `name`, which tells it from an error object that was serialised. */
export interface ApiError {
  code: ApiErrorCode
  message: string
  business_code?: string
  resource?: string
  field?: string
  value?: string
  action?: string
  category?: string
  /** Which operation of a refused document edit was the reason. */
  operation_index?: number
  /** Messages of a refused request by the name of the body's field. */
  field_errors?: Record<string, string[]>
}

const codes: ReadonlySet<unknown> = new Set(API_ERROR_CODES)

export function isApiError(value: unknown): value is ApiError {
  if (typeof value !== 'object' || value === null || 'name' in value) return false
  const { code, message } = value as Partial<ApiError>
  return codes.has(code) && typeof message === 'string'
}

export const hasMessage = (value: unknown): value is { message: string } =>
  typeof value === 'object' && value !== null && 'message' in value && typeof value.message === 'string'

const isAborted = (error: unknown): boolean =>
  typeof error === 'object' && error !== null && 'name' in error && error.name === 'AbortError'

const asksForCalendar = (error: unknown): boolean =>
  isApiError(error) &&
  ((error.code === 'integration_required' && error.category === 'calendar') ||
    (error.code === 'business' && error.business_code === 'integration_reauthentication_required'))

/** Whether nothing went wrong: the caller gave up, or a calendar only needs to be connected. No crash report is sent. */
export const isExpectedFailure = (error: unknown): boolean => isAborted(error) || asksForCalendar(error)
