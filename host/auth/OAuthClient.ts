import { t } from '@lingui/core/macro'
import * as openid from 'openid-client'
import type { SignInParams } from '~/bridge/auth.ts'
import { AuthorizationCanceledError, AuthorizationError } from '~/bridge/signInErrors.ts'
import { mayCarryTokens } from '../mayCarryTokens.ts'
import type { StoredTokens } from './StoredTokens.ts'

/** Kept for one sign-in attempt. */
export interface AuthorizationRequest {
  url: string
  state: string
  codeVerifier: string
}

interface OAuthClientOptions {
  issuer: string
  clientId: string
  fetch: typeof fetch
}

/** Speaks to the service's authorization server as a public client. */
export class OAuthClient {
  readonly #options: OAuthClientOptions
  #configuration: Promise<openid.Configuration> | undefined

  constructor(options: OAuthClientOptions) {
    this.#options = options
  }

  async createAuthorizationRequest(params: SignInParams, redirectUri: string): Promise<AuthorizationRequest> {
    const configuration = await this.#configure()
    const codeVerifier = openid.randomPKCECodeVerifier()
    const state = openid.randomState()
    const url = openid.buildAuthorizationUrl(configuration, {
      redirect_uri: redirectUri,
      code_challenge: await openid.calculatePKCECodeChallenge(codeVerifier),
      code_challenge_method: 'S256',
      state,
      prompt: params.reauthenticate ? 'login' : 'select_account',
      ui_locales: params.language,
      ...(params.provider !== 'password' && { identity_provider: params.provider }),
    })
    return { url: url.href, state, codeVerifier }
  }

  async exchangeCode(callbackUrl: URL, { state, codeVerifier }: AuthorizationRequest): Promise<StoredTokens> {
    try {
      const answer = await openid.authorizationCodeGrant(await this.#configure(), callbackUrl, {
        expectedState: state,
        pkceCodeVerifier: codeVerifier,
      })
      return readTokens(answer)
    } catch (error) {
      if (!(error instanceof openid.AuthorizationResponseError)) throw explain(error)
      if (error.error === 'access_denied') throw new AuthorizationCanceledError()
      throw new AuthorizationError(error.error, error.error_description ?? error.message)
    }
  }

  /** Null when the server no longer accepts the refresh token. */
  async refresh(refreshToken: string): Promise<StoredTokens | null> {
    try {
      return readTokens(await openid.refreshTokenGrant(await this.#configure(), refreshToken))
    } catch (error) {
      if (error instanceof openid.ResponseBodyError && error.error === 'invalid_grant') return null
      throw explain(error)
    }
  }

  async revoke(refreshToken: string): Promise<void> {
    await openid.tokenRevocation(await this.#configure(), refreshToken, { token_type_hint: 'refresh_token' })
  }

  #configure(): Promise<openid.Configuration> {
    this.#configuration ??= this.#discover().catch((error) => {
      this.#configuration = undefined
      throw error
    })
    return this.#configuration
  }

  #discover(): Promise<openid.Configuration> {
    const { issuer, clientId } = this.#options
    // An answer may carry an ID token, which nobody here uses: the computer's clock may be as wrong as it likes.
    const metadata = { [openid.clockTolerance]: Number.MAX_SAFE_INTEGER }
    return openid.discovery(new URL(issuer), clientId, metadata, openid.None(), {
      algorithm: 'oauth2',
      // Which plain addresses are acceptable is decided for each request, since the metadata names further ones.
      execute: [openid.allowInsecureRequests],
      [openid.customFetch]: (url, options) => this.#fetch(url, options as RequestInit),
    })
  }

  async #fetch(url: string, options: RequestInit): Promise<Response> {
    if (!mayCarryTokens(url)) throw new Error('Refused to send tokens over an unencrypted connection.')
    try {
      return await this.#options.fetch(url, options)
    } catch (error) {
      // The library hands on this kind of error alone as it is.
      throw new TypeError(t`Check your internet connection, then try again.`, { cause: error })
    }
  }
}

/** The service can give up a version of the client for good, which is no trouble of the line. */
function explain(error: unknown): unknown {
  const isRefused =
    // The token endpoint asks nobody else to authenticate.
    error instanceof openid.WWWAuthenticateChallengeError ||
    (error instanceof openid.ResponseBodyError && error.error === 'invalid_client')
  if (!isRefused) return error
  const message = t`The service doesn't accept this version of Tavrin. Update Tavrin, then try again.`
  return new AuthorizationError('invalid_client', message)
}

function readTokens(answer: openid.TokenEndpointResponse): StoredTokens {
  const { access_token: accessToken, refresh_token: refreshToken, expires_in: lifetime } = answer
  if (!refreshToken || lifetime === undefined) {
    throw new Error('The token response is missing a refresh token or expiry.')
  }
  return { accessToken, refreshToken, expiresAt: Date.now() + lifetime * 1000 }
}
