/** How a sign-in can end other than well, in the host and in its pages alike. */

/** The user, the caller or a newer attempt gave up: no failure, and nothing to tell. */
export class AuthorizationCanceledError extends Error {
  override readonly name = 'AuthorizationCanceledError'

  constructor() {
    super('Authorization was canceled.')
  }
}

/** The authorization server refused a sign-in, under an OAuth code or one of the service's own rules. */
export class AuthorizationError extends Error {
  override readonly name = 'AuthorizationError'
  readonly code: string

  constructor(code: string, message: string) {
    super(message)
    this.code = code
  }
}

/** Also when it has crossed the bridge, which leaves a plain record. */
export const isAuthorizationError = (error: unknown): error is Pick<AuthorizationError, 'code' | 'message'> =>
  typeof error === 'object' && error !== null && 'name' in error && error.name === 'AuthorizationError'
