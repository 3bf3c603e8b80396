import type { SignInResult } from '~/bridge/auth.ts'
import { AuthorizationCanceledError, AuthorizationError } from '~/bridge/signInErrors.ts'

/** How a page hears of a failure. */
export function failedSignIn(error: unknown): SignInResult {
  if (error instanceof AuthorizationCanceledError) return { type: 'canceled' }
  if (error instanceof AuthorizationError) return { type: 'error', message: error.message, code: error.code }
  return { type: 'error', message: error instanceof Error ? error.message : String(error) }
}
