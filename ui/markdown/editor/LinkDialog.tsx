/*
 * Asks for the address of a link in a small dialog with one field. The caller owns the open state
 * through `current` and is told by `onClose` when to reset it. The field keeps what is typed to
 * itself, and the address reaches the caller only when the form is submitted.
 */
import { Trans, useLingui } from '@lingui/react/macro'
import { Button } from '../../button/Button.tsx'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogFooter,
  DialogForm,
  DialogHeader,
  DialogPopup,
  DialogTitle,
} from '../../dialog/Dialog.tsx'
import { Field } from '../../field/Field.tsx'
import { TextInput } from '../../field/TextInput.tsx'

type LinkDialogProps = {
  /** The address that the text has now; null while nobody asks for one. */
  current: string | null
  onClose: () => void
  onSubmit: (address: string) => void
}

/**
 * Only null keeps the dialog closed. An empty string opens it with an empty field, for text that
 * has no link yet.
 */
export function LinkDialog({ current, onClose, onSubmit }: LinkDialogProps) {
  const { t } = useLingui()
  return (
    <Dialog open={current !== null} onOpenChange={(open) => !open && onClose()}>
      <DialogPopup size="sm">
        <DialogHeader>
          <DialogTitle>
            <Trans>Link URL</Trans>
          </DialogTitle>
        </DialogHeader>
        <DialogForm
          onFormSubmit={({ address }: { address?: string }) => {
            // Saving closes the dialog in any case, but a field that is empty or holds only spaces
            // submits nothing, so no link is changed.
            onClose()
            if (address?.trim()) onSubmit(address)
          }}
        >
          <DialogBody>
            <Field name="address">
              <TextInput defaultValue={current ?? ''} placeholder="https://" aria-label={t`Link URL`} />
            </Field>
          </DialogBody>
          <DialogFooter>
            <DialogClose render={<Button variant="ghost" />}>
              <Trans>Cancel</Trans>
            </DialogClose>
            <Button type="submit">
              <Trans>Save</Trans>
            </Button>
          </DialogFooter>
        </DialogForm>
      </DialogPopup>
    </Dialog>
  )
}
