/*
 * Puts the templates manager, which the settings show as a page, into a dialog with a title and a
 * short description. Whether it is open is up to the owner.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import { Dialog, DialogDescription, DialogHeader, DialogPopup, DialogTitle } from '~/ui/dialog/Dialog.tsx'
import { SummaryTemplatesManager } from './SummaryTemplatesManager.tsx'

export interface ManageSummaryTemplatesDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

export function ManageSummaryTemplatesDialog({ open, onOpenChange }: ManageSummaryTemplatesDialogProps) {
  // There is no button to confirm or discard: templates are saved while they are edited, so
  // closing the dialog is the only action it needs.
  const { t } = useLingui()
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogPopup savesItself aria-label={t`Summary templates`} style={styles.popup}>
        <DialogHeader>
          <DialogTitle>{t`Summary templates`}</DialogTitle>
          <DialogDescription>{t`Create and edit templates for meeting summaries.`}</DialogDescription>
        </DialogHeader>
        <SummaryTemplatesManager />
      </DialogPopup>
    </Dialog>
  )
}

/** As high as it can be: the templates differ, and the dialog shouldn't jump. */
const styles = stylex.create({ popup: { maxWidth: 1040, height: 760 } })
