import type { ReactNode } from 'react'
import { useLingui } from '@lingui/react/macro'
import { AlertDialog, AlertDialogClose, AlertDialogFooter, AlertDialogPopup } from '~/ui/alert/AlertDialog.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { reauthenticationDialogStyles } from './useActionReauthentication.ts'
import type { SensitiveActionState } from './useSensitiveAction.ts'

export interface SensitiveActionDialogProps {
  action: SensitiveActionState
  onOpenChange: (open: boolean) => void
  /** Title, description and whatever else is asked, then a `SensitiveActionFooter`. */
  children: ReactNode
}

/**
 * The question before such an action. It is open for as long as it exists, so draw it only while it is wanted: each
 * opening then starts afresh. It stays while the request runs; closing it gives a running verification up.
 */
export function SensitiveActionDialog({ action, onOpenChange, children }: SensitiveActionDialogProps) {
  return (
    <OwnEvents>
      <AlertDialog
        open
        closableWhileBusy
        onOpenChange={(open, details) => {
          if (action.isPending) return details.cancel()
          action.cancelVerification()
          onOpenChange(open)
        }}
      >
        <AlertDialogPopup style={reauthenticationDialogStyles.content}>{children}</AlertDialogPopup>
      </AlertDialog>
    </OwnEvents>
  )
}

export interface SensitiveActionFooterProps {
  action: SensitiveActionState
  confirmLabel: ReactNode
  variant?: 'destructive' | 'primary'
  canConfirm?: boolean
}

export function SensitiveActionFooter({
  action,
  confirmLabel,
  variant = 'destructive',
  canConfirm = true,
}: SensitiveActionFooterProps) {
  const { t } = useLingui()
  const { confirm, isPending, verifying, cancelVerification } = action
  return (
    <AlertDialogFooter style={reauthenticationDialogStyles.footer}>
      {verifying ? (
        <Button variant="outline" onClick={cancelVerification}>{t`Cancel`}</Button>
      ) : (
        <AlertDialogClose render={<Button variant="outline" disabled={isPending} />}>{t`Cancel`}</AlertDialogClose>
      )}
      <Button variant={variant} loading={isPending || verifying} disabled={!canConfirm} onClick={() => void confirm()}>
        {verifying ? t`Verifying…` : confirmLabel}
      </Button>
    </AlertDialogFooter>
  )
}
