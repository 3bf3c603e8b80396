import { useLingui } from '@lingui/react/macro'
import { useToastManager } from '~/ui/toast/toast-manager.ts'
import { errorMessage } from './errorMessage.ts'

/** Tells the user of a failed action: the title names the action ("Couldn't …"), the error says why. */
export function useFailureToast(): (title: string, error: unknown) => void {
  const { t } = useLingui()
  const toasts = useToastManager()
  return (title, error) => void toasts.add({ title, description: errorMessage(t, error), type: 'danger' })
}
