const CLIENT_ID = 'tavrin-desktop'

export interface AuthorizationRequest {
  redirectUri: string
  codeChallenge: string
  state: string | null
  language: 'en' | 'vi'
  /** The user picks an account of an outside provider; else the service's own form asks for credentials. */
  choosesAccount: boolean
}

/** A native client listens on whatever loopback port it got. */
function isLoopbackRedirect(uri: string | undefined): uri is string {
  if (!uri || !URL.canParse(uri)) return false
  const { protocol, hostname } = new URL(uri)
  return protocol === 'http:' && ['127.0.0.1', '[::1]'].includes(hostname)
}

export type ParsedRequest =
  | { type: 'valid'; request: AuthorizationRequest }
  /** The browser must not be sent to an address that isn't the client's. */
  | { type: 'unknown_client' }
  | { type: 'refused'; location: string }

export function parseAuthorizationRequest(query: Record<string, string>): ParsedRequest {
  const { redirect_uri: redirectUri, state = null } = query
  if (query.client_id !== CLIENT_ID || !isLoopbackRedirect(redirectUri)) return { type: 'unknown_client' }
  const refuse = (error: string): ParsedRequest => ({
    type: 'refused',
    location: redirectTo({ redirectUri, state }, { error }),
  })
  if (query.response_type !== 'code') return refuse('unsupported_response_type')
  if (!query.code_challenge || query.code_challenge_method !== 'S256') return refuse('invalid_request')
  return {
    type: 'valid',
    request: {
      redirectUri,
      codeChallenge: query.code_challenge,
      state,
      language: query.ui_locales?.startsWith('vi') ? 'vi' : 'en',
      choosesAccount: query.identity_provider !== undefined && !query.prompt?.split(' ').includes('login'),
    },
  }
}

export function redirectTo(
  { redirectUri, state }: Pick<AuthorizationRequest, 'redirectUri' | 'state'>,
  answer: { code: string } | { error: string },
): string {
  const url = new URL(redirectUri)
  for (const [name, value] of Object.entries(answer)) url.searchParams.set(name, value)
  if (state !== null) url.searchParams.set('state', state)
  return url.href
}
