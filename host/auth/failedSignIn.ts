import * as openid from 'openid-client'
import type { SignInResult } from '~/bridge/auth.ts'
import { AuthorizationCanceledError, AuthorizationError } from '~/bridge/signInErrors.ts'

/** How a page hears of a failure. */
export function failedSignIn(error: unknown): SignInResult {
  if (error instanceof AuthorizationCanceledError) return { type: 'canceled' }
  if (error instanceof AuthorizationError) return { type: 'error', message: error.message, code: error.code }
  // Such as the service's outage, in a library's words. The page has some of its own for the code.
  if (error instanceof openid.ClientError || error instanceof openid.ResponseBodyError) {
    return { type: 'error', message: error.message, code: 'server_error' }
  }
  return { type: 'error', message: error instanceof Error ? error.message : String(error) }
}
