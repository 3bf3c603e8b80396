import { Suspense, useState, type ReactElement, type ReactNode } from 'react'
import { useRender } from '@base-ui/react/use-render'
import { useLingui } from '@lingui/react/macro'
import { Button } from '~/ui/button/Button.tsx'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogDescription,
  DialogFooter,
  DialogForm,
  DialogHeader,
  DialogPopup,
  DialogTitle,
  type DialogPopupProps,
} from '~/ui/dialog/Dialog.tsx'
import { PlacedDialog, useDialogPlace } from '~/ui/dialog/DialogHost.tsx'
import { OwnEvents } from '~/ui/popover/OwnEvents.tsx'
import { DialogOpening, useEverOpen } from './DialogOpening.tsx'
import type { DialogRequest } from './requestDialog.ts'

export interface RequestDialogProps {
  /** Without it the dialog opens by its `trigger` alone. */
  open?: boolean
  onOpenChange?: (open: boolean) => void
  trigger?: ReactElement
  size?: DialogPopupProps['size']
  /** Its state starts afresh with each opening: keep what is typed and sent in here. */
  children: ReactNode
}

/**
 * The dialog around every form that sends a request. Nothing of it exists before it first opens, so a row of a long list
 * may have its own.
 */
export function RequestDialog({ open: openFromCaller, onOpenChange, trigger, size, children }: RequestDialogProps) {
  const [ownOpen, setOwnOpen] = useState(false)
  const open = openFromCaller ?? ownOpen
  const everOpen = useEverOpen(open)
  const place = useDialogPlace()

  const handleOpenChange = (next: boolean) => {
    setOwnOpen(next)
    onOpenChange?.(next)
    if (!next) place.onClose()
  }
  return (
    <>
      {trigger && <RequestDialogTrigger render={trigger} open={open} onOpen={() => handleOpenChange(true)} />}
      {everOpen && (
        <PlacedDialog place={place}>
          <Dialog open={open} onOpenChange={handleOpenChange}>
            <OwnEvents>
              {/* A form that is still loading opens once it is there. */}
              <Suspense>
                <DialogPopup size={size}>
                  <DialogOpening open={open} onClose={() => handleOpenChange(false)}>
                    {children}
                  </DialogOpening>
                </DialogPopup>
              </Suspense>
            </OwnEvents>
          </Dialog>
        </PlacedDialog>
      )}
    </>
  )
}

/** The dialog may stand elsewhere in the page. */
const RequestDialogTrigger = ({ render, open, onOpen }: { render: ReactElement; open: boolean; onOpen: () => void }) =>
  useRender({ render, props: { 'aria-haspopup': 'dialog', 'aria-expanded': open, onClick: onOpen } })

export interface RequestFormProps {
  request: DialogRequest
  title: ReactNode
  description?: ReactNode
  submitLabel: ReactNode
  /** False while something that the request needs is missing. */
  canSubmit?: boolean
  /** The fields, each a `Field` named like the body's. */
  children?: ReactNode
}

/** Head, fields and buttons of a `RequestDialog`. */
export function RequestForm({
  request,
  title,
  description,
  submitLabel,
  canSubmit = true,
  children,
}: RequestFormProps) {
  const { t } = useLingui()
  return (
    <DialogForm
      errors={request.errors}
      sending={request.isPending}
      onFormSubmit={() => void (canSubmit && request.submit())}
    >
      <DialogHeader>
        <DialogTitle>{title}</DialogTitle>
        {description && <DialogDescription>{description}</DialogDescription>}
      </DialogHeader>
      {children && <DialogBody>{children}</DialogBody>}
      <DialogFooter>
        <DialogClose render={<Button variant="outline" />}>{t`Cancel`}</DialogClose>
        <Button type="submit" variant="primary" loading={request.isPending} disabled={!canSubmit}>
          {submitLabel}
        </Button>
      </DialogFooter>
    </DialogForm>
  )
}
