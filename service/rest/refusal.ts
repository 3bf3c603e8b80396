import type { ApiError, ApiErrorCode } from '~/api/errors.ts'

const STATUS: Record<ApiErrorCode, number> = {
  bad_request: 400,
  business: 422,
  conflicting_entity: 409,
  doc_edit_refused: 409,
  forbidden_action: 403,
  human_verification_failed: 403,
  integration_required: 424,
  internal: 500,
  invalid_argument: 400,
  not_found: 404,
  pool: 503,
  unauthenticated: 401,
}

/** Thrown by a handler to answer with an error record. */
export class Refusal extends Error {
  readonly record: ApiError
  readonly status: number

  constructor(record: ApiError, status = STATUS[record.code]) {
    super(record.message)
    this.record = record
    this.status = status
  }
}

export const notFound = (resource: string) =>
  new Refusal({ code: 'not_found', resource, message: `No such ${resource.replaceAll('_', ' ')}.` })

export const forbidden = (action: string, resource: string) =>
  new Refusal({ code: 'forbidden_action', action, resource, message: `Not allowed to ${action} this ${resource}.` })

export const business = (code: string, message = code.replaceAll('_', ' ')) =>
  new Refusal({ code: 'business', business_code: code, message })

export const unauthenticated = () => new Refusal({ code: 'unauthenticated', message: 'The access token is not valid.' })

/** Refuses a text that is too short or too long, with the message under its field. */
export function checkText(field: string, value: string | null | undefined, min: number, max: number): void {
  if (value === undefined || value === null) return
  const { length } = value.trim()
  if (length >= min && length <= max) return
  const message = `Use ${min} to ${max} characters.`
  throw new Refusal({ code: 'invalid_argument', message, field_errors: { [field]: [message] } })
}

/** The record with this value in `field`, or a refusal that names the resource. */
export function find<Row, Field extends keyof Row>(
  rows: readonly Row[],
  field: Field,
  value: Row[Field],
  resource: string,
): Row {
  const row = rows.find((candidate) => candidate[field] === value)
  if (!row) throw notFound(resource)
  return row
}

/** How long ago the password may have been entered for what can't be taken back. */
const RECENT = 5 * 60_000

/** Refuses until the user has signed in anew with the password: before leaving, deleting and changes of role. */
export function checkRecentPassword({ passwordAt }: { passwordAt: number | null }): void {
  if (passwordAt === null || Date.now() - passwordAt > RECENT) throw business('reauthentication_required')
}
