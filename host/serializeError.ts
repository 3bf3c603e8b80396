import { hasMessage, isApiError } from '~/api/errors.ts'
import type { SerializedError } from '~/bridge/errors.ts'

/** An error as a plain record: the form in which pages get it, and in which the host keeps it for them. */
export function serializeError(value: unknown, met: ReadonlySet<unknown> = new Set()): SerializedError {
  if (isApiError(value)) return value
  if (!(value instanceof Error)) return { name: 'Error', message: hasMessage(value) ? value.message : String(value) }

  const { name, message, stack, cause } = value
  const code: unknown = 'code' in value ? value.code : undefined
  const known = new Set([...met, value])
  return {
    name,
    message,
    ...((typeof code === 'string' || typeof code === 'number') && { code }),
    ...(stack && { stack }),
    // Errors may name each other as their cause.
    ...(cause !== undefined && cause !== null && !known.has(cause) && { cause: serializeError(cause, known) }),
  }
}
