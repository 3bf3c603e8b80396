import type { TokenSource } from '~/api/index.ts'
import type { AuthStatus, Desktop, Language, SignInProvider } from '~/bridge/index.ts'
import { AuthorizationCanceledError, AuthorizationError } from '~/bridge/signInErrors.ts'
import { HostState } from '../desktop/HostState.ts'

interface SignInOptions {
  signal?: AbortSignal
  /** Ask for the credentials again, for an action that demands it. */
  reauthenticate?: boolean
}

/** The page's side of the sign-in session, which the host owns together with its tokens. */
export class AuthStore implements TokenSource {
  readonly #auth: Desktop['auth']
  readonly #status: HostState<AuthStatus>
  readonly #switchListeners = new Set<() => void>()
  #isSigningOut = false

  constructor(auth: Desktop['auth']) {
    this.#auth = auth
    // Before the status itself follows: the host repeats it when another account has signed in over this one.
    auth.onSigningOut(() => (this.#isSigningOut = true))
    auth.onStatusChange((status) => {
      if (status === 'signedIn') this.#isSigningOut = false
      if (status !== 'signedIn' || this.getStatus() !== 'signedIn') return
      for (const listener of this.#switchListeners) listener()
    })
    this.#status = new HostState<AuthStatus>('loading', {
      read: () => auth.getStatus(),
      onChange: (listener) => auth.onStatusChange(listener),
    })
  }

  readonly getStatus = (): AuthStatus => this.#status.getSnapshot()

  /** Whether the user wants to sign out, or has. It may also run out. */
  get isSigningOut(): boolean {
    return this.#isSigningOut
  }

  readonly subscribe = (listener: () => void): (() => void) => this.#status.subscribe(listener)

  /** Calls the listener when the user may have become another one without signing out. */
  readonly subscribeSwitch = (listener: () => void): (() => void) => {
    this.#switchListeners.add(listener)
    return () => void this.#switchListeners.delete(listener)
  }

  getAccessToken(): Promise<string | null> {
    return this.#auth.getAccessToken()
  }

  recoverAccessToken(rejected: string): Promise<string | null> {
    return this.#auth.recoverAccessToken(rejected)
  }

  handleUnauthenticated(rejected: string): Promise<void> {
    return this.#auth.reportUnauthorized(rejected)
  }

  /** Settles when the sign-in in the browser has ended. The status follows by the host's announcement. */
  async signIn(
    provider: SignInProvider,
    language: Language,
    { signal, reauthenticate }: SignInOptions = {},
  ): Promise<void> {
    if (signal?.aborted) throw new AuthorizationCanceledError()
    const cancel = () => void this.#auth.cancelSignIn()
    signal?.addEventListener('abort', cancel, { once: true })
    try {
      const result = await this.#auth.signIn({ provider, language, reauthenticate })
      switch (result.type) {
        case 'success':
          return
        case 'canceled':
          throw new AuthorizationCanceledError()
        case 'error':
          throw result.code ? new AuthorizationError(result.code, result.message) : new Error(result.message)
        default:
          result satisfies never
      }
    } finally {
      signal?.removeEventListener('abort', cancel)
    }
  }

  signOut(): Promise<void> {
    return this.#auth.signOut()
  }
}
