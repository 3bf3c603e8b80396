import type { SignInResult } from '~/bridge/auth.ts'

/** The user, or a newer attempt, gave up on signing in. */
export class AuthorizationCanceledError extends Error {
  override readonly name = 'AuthorizationCanceledError'

  constructor() {
    super('Authorization was canceled.')
  }
}

/** The authorization server refused; `code` is its own. */
export class AuthorizationError extends Error {
  override readonly name = 'AuthorizationError'
  readonly code: string

  constructor(code: string, message: string) {
    super(message)
    this.code = code
  }
}

export function failedSignIn(error: unknown): SignInResult {
  if (error instanceof AuthorizationCanceledError) return { type: 'canceled' }
  if (error instanceof AuthorizationError) return { type: 'error', message: error.message, code: error.code }
  return { type: 'error', message: error instanceof Error ? error.message : String(error) }
}
