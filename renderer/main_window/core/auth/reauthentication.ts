import { useEffect, useRef, useState } from 'react'
import { api, isApiError } from '~/api/index.ts'
import type { Language } from '~/bridge/index.ts'
import { AuthorizationCanceledError } from '~/bridge/signInErrors.ts'
import { useApiClient } from '../query/ApiProvider.tsx'
import { useRestartAccount } from './accountRestart.ts'
import { useAuthStore } from './context.tsx'

/** The same user signed in again, or someone else did. */
export type ReauthenticationOutcome = 'verified' | 'account_changed'
export type SessionChangeReason = 'account_changed' | 'session_unavailable'
type Reauthenticate = (signal: AbortSignal) => Promise<ReauthenticationOutcome>

interface PasswordReauthenticationOptions {
  userId: string
  language: Language
  onSessionChanged(reason: SessionChangeReason): void
}

/** Signs in again in the browser and looks who came back. */
export function usePasswordReauthentication(options: PasswordReauthenticationOptions): Reauthenticate {
  const { userId, language, onSessionChanged } = options
  const authStore = useAuthStore()
  const client = useApiClient()
  const restartAccount = useRestartAccount()

  return async (signal) => {
    await authStore.signIn('password', language, { signal, reauthenticate: true })
    // Without the signal: another account's sign-in takes this screen away, and the user is still told of it.
    const { data: session, error } = await api.getCurrentSession({ client })
    if (session?.user.id === userId) return 'verified'
    onSessionChanged(session ? 'account_changed' : 'session_unavailable')
    restartAccount()
    if (!session) throw error
    return 'account_changed'
  }
}

export interface ReauthenticationOptions {
  onReauthenticate: Reauthenticate
  onStart?(): void
  onVerified?(): void | Promise<void>
  /** Given an `AuthorizationCanceledError` when the user gave up. */
  onError(error: unknown): void
}

/**
 * Lets an action ask the user to sign in again when the service demands it. The action itself isn't repeated: the user
 * confirms it once more. Without options nothing is ever asked.
 */
export function useReauthentication(options?: ReauthenticationOptions) {
  const [verifying, setVerifying] = useState(false)
  const running = useRef<AbortController>(null)
  useEffect(() => () => running.current?.abort(), [])

  async function verify(): Promise<void> {
    if (!options || running.current) return
    const controller = new AbortController()
    running.current = controller
    setVerifying(true)
    try {
      options.onStart?.()
      const outcome = await options.onReauthenticate(controller.signal)
      if (outcome === 'verified') await options.onVerified?.()
    } catch (error) {
      options.onError(controller.signal.aborted ? new AuthorizationCanceledError() : error)
    } finally {
      running.current = null
      setVerifying(false)
    }
  }

  /** True when the error is dealt with here, and its action shows no failure of its own. */
  function handleError(error: unknown): boolean {
    const demanded =
      isApiError(error) && error.code === 'business' && error.business_code === 'reauthentication_required'
    if (!options || !demanded) return false
    void verify()
    return true
  }

  return { verifying, verify, cancel: () => running.current?.abort(), handleError }
}
