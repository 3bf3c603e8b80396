import type { ReactNode } from 'react'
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
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { DialogOpening, useEverOpen } from './DialogOpening.tsx'
import { useDialogRequest, type DialogRequestOptions } from './requestDialog.ts'

export interface ConfirmDialogProps<Answer> extends Omit<DialogRequestOptions<Answer>, 'fields'> {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: ReactNode
  description?: ReactNode
  confirmLabel: ReactNode
  variant?: 'destructive' | 'primary'
}

/** The question before one request without fields, such as a deletion. Nothing of it exists before it first opens. */
export function ConfirmDialog<Answer>({ open, onOpenChange, ...question }: ConfirmDialogProps<Answer>) {
  const everOpen = useEverOpen(open)
  if (!everOpen) return null
  return (
    <AlertDialog open={open} onOpenChange={onOpenChange}>
      <OwnEvents>
        <AlertDialogPopup>
          <DialogOpening open={open} onClose={() => onOpenChange(false)}>
            <Question {...question} />
          </DialogOpening>
        </AlertDialogPopup>
      </OwnEvents>
    </AlertDialog>
  )
}

function Question<Answer>({
  title,
  description,
  confirmLabel,
  variant = 'destructive',
  ...options
}: Omit<ConfirmDialogProps<Answer>, 'open' | 'onOpenChange'>) {
  const { t } = useLingui()
  const { submit, isPending } = useDialogRequest(options)
  return (
    <>
      <AlertDialogTitle>{title}</AlertDialogTitle>
      {description && <AlertDialogDescription>{description}</AlertDialogDescription>}
      <AlertDialogFooter>
        <AlertDialogClose render={<Button variant="outline" disabled={isPending} />}>{t`Cancel`}</AlertDialogClose>
        <Button variant={variant} loading={isPending} onClick={() => void submit()}>
          {confirmLabel}
        </Button>
      </AlertDialogFooter>
    </>
  )
}
