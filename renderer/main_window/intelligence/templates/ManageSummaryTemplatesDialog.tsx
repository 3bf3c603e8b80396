import { useLingui } from '@lingui/react/macro'
import { Dialog, DialogDescription, DialogHeader, DialogPopup, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { SummaryTemplatesManager } from './SummaryTemplatesManager.tsx'

export interface ManageSummaryTemplatesDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function ManageSummaryTemplatesDialog({ open, onOpenChange }: ManageSummaryTemplatesDialogProps) {
  const { t } = useLingui()
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogPopup size="lg" aria-label={t`Summary templates`}>
        <DialogHeader>
          <DialogTitle>{t`Summary templates`}</DialogTitle>
          <DialogDescription>{t`Create and edit templates for meeting summaries.`}</DialogDescription>
        </DialogHeader>
        <SummaryTemplatesManager />
      </DialogPopup>
    </Dialog>
  )
}
