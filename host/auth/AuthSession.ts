import { EventEmitter } from 'node:events'
import type { TokenSource } from '~/api/client.ts'
import type { Id } from '~/api/records.ts'
import type { AuthStatus, SignInParams, SignInResult } from '~/bridge/auth.ts'
import { Logger } from '~/bridge/logger.ts'
import { SerialQueue } from '../SerialQueue.ts'
import { waitAtMost } from '../waitAtMost.ts'
import { failedSignIn } from './failedSignIn.ts'
import type { OAuthClient } from './OAuthClient.ts'
import { SignInAttempt } from './SignInAttempt.ts'
import { startLoopbackListener } from './startLoopbackListener.ts'
import type { StoredTokens } from './StoredTokens.ts'
import type { TokenStore } from './TokenStore.ts'

const REFRESH_MARGIN_MS = 60_000
const CLEANUP_LIMIT_MS = 5000
const CANCELED: SignInResult = { type: 'canceled' }

const logger = new Logger('auth')

interface AuthSessionOptions {
  oauth: Pick<OAuthClient, keyof OAuthClient>
  store: Pick<TokenStore, keyof TokenStore>
  /** Whose access token it is. */
  identify(accessToken: string): Promise<Id>
  openBrowser(url: string): Promise<void>
  /** Brings the application forward when the browser has done its part. */
  focusApp(): void
  personalAppUrl: string
}

interface AuthSessionEvents {
  status: [Exclude<AuthStatus, 'loading'>]
  /** Another user has taken the place of the last one without a sign-out between. The status stays. */
  switched: []
  /** The service doesn't renew the sign-in any more, which ends it. */
  refused: []
}

/** The signal ends what nobody waits for any more. */
type SignOutHook = (signal: AbortSignal) => Promise<unknown>

/** The user's tokens, and every way in which they come, change and go. */
export class AuthSession extends EventEmitter<AuthSessionEvents> implements TokenSource {
  readonly #options: AuthSessionOptions
  readonly #writes = new SerialQueue()
  readonly #beforeSignOut = new Set<SignOutHook>()
  /** Refreshes in flight, by the tokens they replace: a newer sign-in never joins an older one's refresh. */
  readonly #refreshes = new Map<StoredTokens, Promise<string | null>>()
  /** Undefined until the token file has been read. */
  #tokens: StoredTokens | null | undefined
  #attempt: SignInAttempt | null = null

  constructor(options: AuthSessionOptions) {
    super()
    this.#options = options
  }

  get status(): AuthStatus {
    if (this.#tokens === undefined) return 'loading'
    return this.#tokens ? 'signedIn' : 'signedOut'
  }

  async initialize(): Promise<void> {
    this.#setTokens(await this.#options.store.load())
  }

  signIn(params: SignInParams): Promise<SignInResult> {
    this.cancelSignIn()
    const attempt = new SignInAttempt()
    this.#attempt = attempt
    this.#openBrowser(attempt, params).catch((error) => {
      if (this.#attempt === attempt) this.#finishAttempt(failedSignIn(error))
    })
    // A cancel settles it whatever the steps above still wait for.
    return attempt.result
  }

  cancelSignIn(): void {
    this.#finishAttempt(CANCELED)
  }

  /** The hook runs while the tokens still authorize its requests. Returns a function that removes it. */
  registerBeforeSignOut(hook: SignOutHook): () => void {
    this.#beforeSignOut.add(hook)
    return () => void this.#beforeSignOut.delete(hook)
  }

  async signOut(): Promise<void> {
    this.cancelSignIn()
    if (this.#tokens) await this.#cleanUp()
    await this.#dropTokens()
  }

  async handleUnauthenticated(rejected: string): Promise<void> {
    if (this.#tokens?.accessToken === rejected) await this.#dropTokens()
  }

  async recoverAccessToken(rejected: string): Promise<string | null> {
    if (this.#tokens?.accessToken !== rejected) return this.getAccessToken()
    return this.#refresh(this.#tokens)
  }

  async getAccessToken(): Promise<string | null> {
    if (!this.#tokens) return null
    if (this.#tokens.expiresAt - Date.now() > REFRESH_MARGIN_MS) return this.#tokens.accessToken
    return this.#refresh(this.#tokens)
  }

  /** A service that says nothing keeps nobody signed in. */
  async #cleanUp(): Promise<void> {
    const cleanup = new AbortController()
    const run = async (hook: SignOutHook) => hook(cleanup.signal)
    await Promise.all(
      [...this.#beforeSignOut].map((hook) =>
        waitAtMost(CLEANUP_LIMIT_MS, run(hook), 'The cleanup took too long').catch((error) =>
          logger.error(error, 'Sign-out cleanup failed'),
        ),
      ),
    )
    cleanup.abort()
  }

  #finishAttempt(result: SignInResult): void {
    const attempt = this.#attempt
    this.#attempt = null
    attempt?.settle(result)
  }

  async #openBrowser(attempt: SignInAttempt, params: SignInParams): Promise<void> {
    const listener = await startLoopbackListener((url) => this.#receiveCallback(attempt, url))
    attempt.listenWith(listener)
    if (this.#attempt !== attempt) return
    const request = await this.#options.oauth.createAuthorizationRequest(params, listener.redirectUri)
    if (this.#attempt !== attempt) return
    attempt.request = request
    await this.#options.openBrowser(request.url)
  }

  async #receiveCallback(attempt: SignInAttempt, url: URL): Promise<URL | undefined> {
    const { request } = attempt
    if (this.#attempt !== attempt || !request || url.searchParams.get('state') !== request.state) return undefined
    attempt.request = null

    let outcome: SignInResult
    try {
      const tokens = await this.#options.oauth.exchangeCode(url, request)
      outcome = await this.#acceptTokens(attempt, tokens)
    } catch (error) {
      outcome = failedSignIn(error)
    }
    if (this.#attempt === attempt) this.#attempt = null
    attempt.settle(outcome)
    this.#options.focusApp()
    return this.#landingPage(outcome)
  }

  async #acceptTokens(attempt: SignInAttempt, tokens: StoredTokens): Promise<SignInResult> {
    // Asked before the new tokens count, or work of the one user could go on as the other.
    const switched = this.#tokens ? !(await this.#haveSameUser(this.#tokens, tokens)) : false
    if (this.#attempt !== attempt) {
      this.#revoke(tokens)
      return CANCELED
    }
    this.#attempt = null
    this.#setTokens(tokens)
    if (switched) this.emit('switched')
    try {
      await this.#save(tokens)
      return { type: 'success' }
    } catch (error) {
      // Tokens that the next start wouldn't know again are given back rather than kept.
      if (this.#tokens === tokens) await this.#dropTokens().catch(() => {})
      return failedSignIn(error)
    }
  }

  /** Who can't be told counts as another. */
  async #haveSameUser(...sessions: [StoredTokens, StoredTokens]): Promise<boolean> {
    const users = sessions.map(({ accessToken }) => this.#options.identify(accessToken))
    return Promise.all(users).then(
      ([before, now]) => before === now,
      () => false,
    )
  }

  #landingPage(outcome: SignInResult): URL {
    const url = new URL('/open-app?source=login', this.#options.personalAppUrl)
    if (outcome.type === 'canceled') url.searchParams.set('error', 'access_denied')
    if (outcome.type === 'error') url.searchParams.set('error', outcome.code ?? 'server_error')
    return url
  }

  #refresh(tokens: StoredTokens): Promise<string | null> {
    const running = this.#refreshes.get(tokens)
    if (running) return running
    const refresh = this.#replaceTokens(tokens).finally(() => this.#refreshes.delete(tokens))
    this.#refreshes.set(tokens, refresh)
    return refresh
  }

  async #replaceTokens(tokens: StoredTokens): Promise<string | null> {
    const fresh = await this.#options.oauth.refresh(tokens.refreshToken)
    if (this.#tokens !== tokens) {
      if (fresh) this.#revoke(fresh)
      return null
    }
    if (!fresh) this.emit('refused')
    this.#setTokens(fresh)
    try {
      await (fresh ? this.#save(fresh) : this.#clear())
    } catch (error) {
      // The new tokens serve for as long as the application runs.
      logger.error(error, 'Refreshed tokens could not be saved')
    }
    return fresh && this.#tokens === fresh ? fresh.accessToken : null
  }

  /** Signs out on this side alone: the hooks have run, or the service has already refused the tokens. */
  async #dropTokens(): Promise<void> {
    const tokens = this.#tokens
    this.#setTokens(null)
    try {
      await this.#clear()
    } finally {
      if (tokens) this.#revoke(tokens)
    }
  }

  #setTokens(tokens: StoredTokens | null): void {
    const before = this.status
    this.#tokens = tokens
    const { status } = this
    if (status !== before && status !== 'loading') this.emit('status', status)
  }

  #save(tokens: StoredTokens): Promise<void> {
    return this.#writes.run(() => this.#options.store.save(tokens))
  }

  #clear(): Promise<void> {
    return this.#writes.run(() => this.#options.store.clear())
  }

  #revoke(tokens: StoredTokens): void {
    this.#options.oauth.revoke(tokens.refreshToken).catch(() => {})
  }
}
