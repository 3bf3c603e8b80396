/*
 * Renders a button that carries the icon and label of an item's general access and opens the
 * sharing dialog on click. The open state lives in the button: the dialog asks for a change
 * through onOpenChange, and the remaining props pass through to it untouched.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { GeneralAccess } from '~/api/index.ts'
import { Button, type ButtonVariant } from '~/ui/button/Button.tsx'
import { GENERAL_ACCESS_LABELS } from '../../core/vocabulary/labels.ts'
import { GENERAL_ACCESS_ICONS } from './accessIcons.ts'
import { ShareEntityDialog, type ShareEntityDialogProps } from './ShareEntityDialog.tsx'

/**
 * The two omitted props are supplied by the button, so a caller can't control whether the dialog
 * is open.
 */
export interface ShareEntityButtonProps extends Omit<ShareEntityDialogProps, 'open' | 'onOpenChange'> {
  generalAccess: GeneralAccess
  variant?: ButtonVariant
}

/** Opens the sharing of an item from the head of its page, and shows how open it is. */
export function ShareEntityButton({ generalAccess, variant = 'ghost', ...dialog }: ShareEntityButtonProps) {
  const { t } = useLingui()
  const [open, setOpen] = useState(false)
  return (
    <>
      <Button
        variant={variant}
        size="sm"
        Icon={GENERAL_ACCESS_ICONS[generalAccess]}
        title={t(GENERAL_ACCESS_LABELS[generalAccess])}
        aria-haspopup="dialog"
        onClick={() => setOpen(true)}
      >
        {t`Share`}
      </Button>
      <ShareEntityDialog {...dialog} open={open} onOpenChange={setOpen} />
    </>
  )
}
