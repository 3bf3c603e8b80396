import { useRef, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { AuthorizationCanceledError } from '~/bridge/signInErrors.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useFailureToast } from '../errors/useFailureToast.ts'
import { useReauthentication, type ReauthenticationOptions } from './reauthentication.ts'

export interface SensitiveActionState {
  /** Sends the request. Does nothing while it or a verification runs. */
  confirm: () => Promise<void>
  isPending: boolean
  /** The user signs in again in the browser. */
  verifying: boolean
  cancelVerification: () => void
}

export interface SensitiveActionOptions<Answer> {
  send: () => Promise<Answer>
  /** The step of `useActionReauthentication`. Without it the demand to sign in again is a refusal like any other. */
  onReauthenticate?: ReauthenticationOptions['onReauthenticate']
  onSuccess: (answer: Answer) => void | Promise<void>
  /** Told of every refusal but the demand to sign in again. */
  onError: (error: unknown) => void
  onVerificationStart?: () => void
  onVerified?: () => void | Promise<void>
  onVerificationError?: (error: unknown) => void
}

/**
 * An action that the service may accept only after a fresh sign-in: leaving, deleting, changing roles. After the sign-in
 * the user confirms once more. Show it in a `SensitiveActionDialog`.
 */
export function useSensitiveAction<Answer>(options: SensitiveActionOptions<Answer>): SensitiveActionState {
  const [isPending, setPending] = useState(false)
  // The state is a render late for a second press.
  const running = useRef(false)
  const showVerificationError = useVerificationErrorToast()
  const { onReauthenticate } = options
  const { verifying, cancel, handleError } = useReauthentication(
    onReauthenticate && {
      onReauthenticate,
      onStart: options.onVerificationStart,
      onVerified: options.onVerified,
      onError: options.onVerificationError ?? showVerificationError,
    },
  )

  async function confirm(): Promise<void> {
    if (running.current || verifying) return
    running.current = true
    setPending(true)
    try {
      const answer = await options.send()
      await options.onSuccess(answer)
    } catch (error) {
      if (!handleError(error)) options.onError(error)
    } finally {
      running.current = false
      setPending(false)
    }
  }

  return { confirm, isPending, verifying, cancelVerification: cancel }
}

/** Tells how a verification ended that brought nobody back. */
export function useVerificationErrorToast(): (error: unknown) => void {
  const { t } = useLingui()
  const toasts = useToastManager()
  const showFailure = useFailureToast()
  return (error) => {
    if (error instanceof AuthorizationCanceledError) toasts.add({ title: t`Verification canceled` })
    else showFailure(t`Couldn't verify account`, error)
  }
}
