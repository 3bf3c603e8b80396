import type { SignInResult } from '~/bridge/auth.ts'
import type { AuthorizationRequest } from './OAuthClient.ts'
import type { LoopbackListener } from './startLoopbackListener.ts'

/** One way through the browser, from the request to its result. */
export class SignInAttempt {
  /** Until a redirect has consumed it. */
  request: AuthorizationRequest | null = null
  readonly result: Promise<SignInResult>
  #resolve!: (result: SignInResult) => void
  #listener: LoopbackListener | undefined
  #settled = false

  constructor() {
    this.result = new Promise((resolve) => (this.#resolve = resolve))
  }

  listenWith(listener: LoopbackListener): void {
    this.#listener = listener
    if (this.#settled) listener.close()
  }

  /** Only the first result counts. */
  settle(result: SignInResult): void {
    this.#settled = true
    this.#resolve(result)
    this.#listener?.close()
  }
}
