import { createHash, randomBytes, randomUUID } from 'node:crypto'
import type { Id } from '~/api/records.ts'

export interface TokenAnswer {
  access_token: string
  refresh_token: string
  expires_in: number
  token_type: 'Bearer'
}

/** By the token's hash, so that a stored state gives no token away. */
export type TokenState = Record<string, Token>

interface Token {
  kind: 'access' | 'refresh'
  user_id: Id
  /** One sign-in, with all tokens that came of it. */
  sign_in: Id
  expires_at: number | null
}

export const randomSecret = () => randomBytes(32).toString('base64url')
export const hashSecret = (secret: string) => createHash('sha256').update(secret).digest('base64url')

export class Tokens {
  /** Seconds that the next access tokens live. */
  lifetime = 3600
  readonly #tokens: TokenState
  readonly #changed: () => void

  constructor(tokens: TokenState, changed: () => void) {
    this.#tokens = tokens
    this.#changed = changed
  }

  issue(userId: Id, signIn: Id = randomUUID()): TokenAnswer {
    const now = Date.now()
    this.#drop((token) => token.expires_at !== null && token.expires_at < now)
    const add = (kind: Token['kind'], expires_at: number | null) => {
      const secret = randomSecret()
      this.#tokens[hashSecret(secret)] = { kind, user_id: userId, sign_in: signIn, expires_at }
      return secret
    }
    const answer: TokenAnswer = {
      access_token: add('access', now + this.lifetime * 1000),
      refresh_token: add('refresh', null),
      expires_in: this.lifetime,
      token_type: 'Bearer',
    }
    this.#changed()
    return answer
  }

  /** A refresh token is good for one use. */
  refresh(refreshToken: string): TokenAnswer | undefined {
    const key = hashSecret(refreshToken)
    const token = this.#tokens[key]
    if (token?.kind !== 'refresh') return undefined
    delete this.#tokens[key]
    return this.issue(token.user_id, token.sign_in)
  }

  /** Ends the whole sign-in that the token belongs to. */
  revoke(secret: string): void {
    const signIn = this.#tokens[hashSecret(secret)]?.sign_in
    this.#drop((token) => token.sign_in === signIn)
    this.#changed()
  }

  revokeAll(): void {
    this.#drop(() => true)
    this.#changed()
  }

  userOf(authorization: string | undefined): Id | undefined {
    const secret = authorization?.match(/^Bearer (.+)$/i)?.[1]
    const token = secret === undefined ? undefined : this.#tokens[hashSecret(secret)]
    return token?.kind === 'access' && token.expires_at! > Date.now() ? token.user_id : undefined
  }

  #drop(test: (token: Token) => boolean): void {
    for (const [key, token] of Object.entries(this.#tokens)) if (test(token)) delete this.#tokens[key]
  }
}
