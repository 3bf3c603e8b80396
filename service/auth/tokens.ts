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
  /** When the user last entered the password, if they did. */
  password_at: number | null
  expires_at: number | null
}

/** A browser stays signed in for as long as it keeps its cookie. */
const BROWSER_LIFETIME = 365 * 24 * 3600 * 1000

type SignIn = Pick<Token, 'sign_in' | 'password_at'>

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

  issue(userId: Id, { sign_in = randomUUID(), password_at = null }: Partial<SignIn> = {}): TokenAnswer {
    const now = Date.now()
    this.#drop((token) => token.expires_at !== null && token.expires_at < now)
    const add = (kind: Token['kind'], expires_at: number | null) =>
      this.#add({ kind, user_id: userId, sign_in, password_at, expires_at })
    const answer: TokenAnswer = {
      access_token: add('access', now + this.lifetime * 1000),
      refresh_token: add('refresh', null),
      expires_in: this.lifetime,
      token_type: 'Bearer',
    }
    this.#changed()
    return answer
  }

  /** For the browser in which a user signs in: good for what it opens by itself. */
  issueForBrowser(user_id: Id): string {
    const expires_at = Date.now() + BROWSER_LIFETIME
    const secret = this.#add({ kind: 'access', user_id, sign_in: randomUUID(), password_at: null, expires_at })
    this.#changed()
    return secret
  }

  /** A refresh token is good for one use. */
  refresh(refreshToken: string): TokenAnswer | undefined {
    const key = hashSecret(refreshToken)
    const token = this.#tokens[key]
    if (token?.kind !== 'refresh') return undefined
    delete this.#tokens[key]
    return this.issue(token.user_id, token)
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

  /** Ends all sign-ins of a user. */
  revokeAllOf(userId: Id): void {
    this.#drop((token) => token.user_id === userId)
    this.#changed()
  }

  userOf(authorization: string | undefined): Id | undefined {
    return this.find(authorization)?.user_id
  }

  /** The valid access token that a request carries. */
  find(authorization: string | undefined): Readonly<Token> | undefined {
    const secret = authorization?.match(/^Bearer (.+)$/i)?.[1]
    const token = secret === undefined ? undefined : this.#tokens[hashSecret(secret)]
    return token?.kind === 'access' && token.expires_at! > Date.now() ? token : undefined
  }

  #add(token: Token): string {
    const secret = randomSecret()
    this.#tokens[hashSecret(secret)] = token
    return secret
  }

  #drop(test: (token: Token) => boolean): void {
    for (const [key, token] of Object.entries(this.#tokens)) if (test(token)) delete this.#tokens[key]
  }
}
