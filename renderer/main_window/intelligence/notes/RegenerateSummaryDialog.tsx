import { useLingui } from '@lingui/react/macro'
import {
  AlertDialog,
  AlertDialogClose,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogPopup,
  AlertDialogTitle,
} from '~/ui/alert/AlertDialog.tsx'
import { Button } from '~/ui/button/Button.tsx'

export interface RegenerateSummaryDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** Null is the default template. */
  templateTitle: string | null
  onConfirm: () => void
}

export function RegenerateSummaryDialog({
  open,
  onOpenChange,
  templateTitle,
  onConfirm,
}: RegenerateSummaryDialogProps) {
  const { t } = useLingui()
  const confirm = () => {
    onOpenChange(false)
    onConfirm()
  }
  return (
    <AlertDialog open={open} onOpenChange={onOpenChange}>
      <AlertDialogPopup>
        <AlertDialogTitle>{t`Regenerate summary?`}</AlertDialogTitle>
        <AlertDialogDescription>
          {templateTitle === null
            ? t`The summary will be regenerated with the default template, replacing the current version.`
            : t`The summary will be regenerated with the template "${templateTitle}", replacing the current version.`}
        </AlertDialogDescription>
        <AlertDialogFooter>
          <AlertDialogClose render={<Button variant="outline" />}>{t`Cancel`}</AlertDialogClose>
          <Button variant="primary" onClick={confirm}>{t`Regenerate`}</Button>
        </AlertDialogFooter>
      </AlertDialogPopup>
    </AlertDialog>
  )
}
