import { useState } from 'react'
import { Trans, useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import type { Attachment } from '~/api/index.ts'
import {
  AlertDialog,
  AlertDialogClose,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogPopup,
  AlertDialogTitle,
} from '~/ui/alert/AlertDialog.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'

export interface RemoveAttachmentDialogProps {
  attachment: Attachment
  open: boolean
  onOpenChange: (open: boolean) => void
  onConfirm: () => void
}

export function RemoveAttachmentDialog({ attachment, open, onOpenChange, onConfirm }: RemoveAttachmentDialogProps) {
  const { name } = attachment
  const confirm = () => {
    onOpenChange(false)
    onConfirm()
  }
  return (
    <AlertDialog open={open} onOpenChange={onOpenChange}>
      <OwnEvents>
        <AlertDialogPopup>
          <AlertDialogTitle>
            <Trans>Remove attachment?</Trans>
          </AlertDialogTitle>
          <AlertDialogDescription>
            <Trans>{name} will be removed. This can't be undone.</Trans>
          </AlertDialogDescription>
          <AlertDialogFooter>
            <AlertDialogClose render={<Button variant="outline" />}>
              <Trans>Cancel</Trans>
            </AlertDialogClose>
            <Button variant="destructive" onClick={confirm}>
              <Trans>Remove</Trans>
            </Button>
          </AlertDialogFooter>
        </AlertDialogPopup>
      </OwnEvents>
    </AlertDialog>
  )
}

/** Asks before it removes. */
export function RemoveAttachmentButton({ attachment, onConfirm }: { attachment: Attachment; onConfirm: () => void }) {
  const { t } = useLingui()
  const [open, setOpen] = useState(false)
  return (
    <>
      <IconButton size="xs" Icon={XIcon} label={t`Remove attachment`} onClick={() => setOpen(true)} />
      <RemoveAttachmentDialog {...{ attachment, open, onConfirm }} onOpenChange={setOpen} />
    </>
  )
}
