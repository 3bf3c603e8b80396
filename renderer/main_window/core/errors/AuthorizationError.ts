/** The authorization server refused a sign-in, under an OAuth code or one of the service's own rules. */
export class AuthorizationError extends Error {
  override readonly name = 'AuthorizationError'
  readonly code: string

  constructor(code: string, message: string) {
    super(message)
    this.code = code
  }
}
