import { listener, request } from './channel.ts'
import type { Language } from './preferences.ts'

/** `loading` lasts until the token file has been read and is never announced. */
export type AuthStatus = 'loading' | 'signedIn' | 'signedOut'
export type SignInProvider = 'google' | 'microsoft' | 'apple' | 'password'

export interface SignInParams {
  /** `password` is the service's own sign-in form. */
  provider: SignInProvider
  language: Language
  /** Ask for the credentials again instead of offering a choice of accounts. */
  reauthenticate?: boolean
}

export type SignInResult =
  | { type: 'success' }
  | { type: 'canceled' }
  | {
      type: 'error'
      message: string
      /** The OAuth error code, for a refusal of the authorization server. */
      code?: string
    }

export const auth = {
  getStatus: request<[], AuthStatus>('auth:get-status'),
  onStatusChange: listener<Exclude<AuthStatus, 'loading'>>('auth:status-changed'),
  getAccessToken: request<[], string | null>('auth:get-access-token'),
  recoverAccessToken: request<[rejected: string], string | null>('auth:recover-access-token'),
  signIn: request<[SignInParams], SignInResult>('auth:sign-in'),
  cancelSignIn: request('auth:cancel-sign-in'),
  signOut: request('auth:sign-out'),
  /** Because the user wants it, while the tokens still hold. */
  onSigningOut: listener('auth:signing-out'),
  reportUnauthorized: request<[rejected: string]>('auth:report-unauthorized'),
}
