import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { User } from '~/api/records.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useLanguage } from '../locale/locale.ts'
import { usePasswordReauthentication } from './reauthentication.ts'

/**
 * The fresh sign-in that the service demands before an action that can't be undone. Use it as `onReauthenticate` of
 * `useReauthentication` in the action's dialog. `onClose` is the plain setter of the dialog's open state: the dialog's
 * own way to close would cancel the verification that it is told about.
 */
export function useActionReauthentication(user: Pick<User, 'id' | 'email'>, onClose: () => void) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { email } = user
  return usePasswordReauthentication({
    userId: user.id,
    language: useLanguage(),
    onSessionChanged(reason) {
      onClose()
      if (reason === 'account_changed') toasts.add({ title: t`Use ${email} to continue.`, type: 'danger' })
    },
  })
}

/** For the popup and the footer of such a dialog, whose texts are long and whose buttons may not fit side by side. */
export const reauthenticationDialogStyles = stylex.create({
  content: { maxWidth: 'min(420px, 100vw - 32px)', maxHeight: 'calc(100dvh - 32px)', overflowY: 'auto' },
  footer: { flexWrap: 'wrap' },
})
