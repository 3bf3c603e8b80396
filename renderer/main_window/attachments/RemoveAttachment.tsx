/*
 * Puts a question between the press on a remove button and the removal itself. The button keeps
 * just whether the dialog is open; onConfirm goes to the dialog and does not run on the first
 * press. A caller that holds its own open state can use the dialog without the button.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { XIcon } from '@phosphor-icons/react/X'
import type { Attachment } from '~/api/index.ts'
import { IconButton } from '~/ui/button/IconButton.tsx'
import { QuestionDialog, type QuestionDialogProps } from '../core/page/ConfirmDialog.tsx'

export interface RemoveAttachmentDialogProps extends Pick<QuestionDialogProps, 'open' | 'onOpenChange' | 'onConfirm'> {
  attachment: Attachment
}

/**
 * What is left after taking out the attachment is passed on whole, so the caller controls opening
 * and confirming.
 */
export function RemoveAttachmentDialog({ attachment: { name }, ...dialog }: RemoveAttachmentDialogProps) {
  const { t } = useLingui()
  return (
    <QuestionDialog
      {...dialog}
      title={t`Remove attachment?`}
      description={t`${name} will be removed. This can't be undone.`}
      confirmLabel={t`Remove`}
    />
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
