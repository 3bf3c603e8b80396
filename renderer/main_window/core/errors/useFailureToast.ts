import { useLingui } from '@lingui/react/macro'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { errorMessage } from './errorMessage.ts'

/**
 * Tells the user of a failed action: the title names the action ("Couldn't …"), the error says why. Where several may be
 * under way, `name` says which.
 */
export function useFailureToast(): (title: string, error: unknown, name?: string | null) => void {
  const { t } = useLingui()
  const toasts = useToastManager()
  return (title, error, name) => {
    const reason = errorMessage(t, error)
    toasts.add({ title, description: name ? `${name}: ${reason}` : reason, type: 'danger' })
  }
}
