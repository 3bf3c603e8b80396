/*
 * Asks for confirmation before cancelling a booking and takes an optional reason for the invitee.
 * The outer component gives the open state to the popup and the booking to the form inside it. The
 * form keeps the reason as dialog state, and useDialogRequest sends it and supplies the pending
 * flag and field errors that the form shows.
 */
import { useLingui } from '@lingui/react/macro'
import * as stylex from '@stylexjs/stylex'
import type { Booking } from '~/api/index.ts'
import {
  AlertDialogClose,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogTitle,
} from '~/ui/alert/AlertDialog.tsx'
import { Button } from '~/ui/button/Button.tsx'
import { useUnsentDialog } from '~/ui/dialog/unsentDialog.ts'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { Form } from '~/ui/field/Form.tsx'
import { Textarea } from '~/ui/field/Textarea.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { spacing } from '~/ui/tokens.stylex'
import { FIELD_LIMITS } from '../../core/limits/fieldLimits.ts'
import { ConfirmPopup } from '../../core/page/ConfirmDialog.tsx'
import { useDialogState } from '../../core/page/dialogDraft.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { useCancelBooking } from '../bookingHooks.ts'

interface CancelBookingDialogProps {
  booking: Booking
  open: boolean
  onOpenChange: (open: boolean) => void
}

/**
 * Everything except the booking goes to the popup, so the form doesn't handle the open state
 * itself.
 */
export const CancelBookingDialog = ({ booking, ...dialog }: CancelBookingDialogProps) => (
  <ConfirmPopup {...dialog}>
    <CancelBookingForm booking={booking} />
  </ConfirmPopup>
)

function CancelBookingForm({ booking }: { booking: Booking }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useCancelBooking(booking)
  // The key contains the booking's public id, so a reason typed for one booking doesn't turn up in
  // the dialog of another.
  const [reason, setReason] = useDialogState(`cancel:${booking.public_id}`, '')
  // Reports typed text as unsent. It is trimmed as in the request, so spaces alone don't count.
  useUnsentDialog(reason.trim() !== '')
  const { submit, isPending, errors } = useDialogRequest({
    // A reason made only of spaces is sent as null, not as blank text. The name
    // cancellation_reason appears in the body, in `fields` and on the Field below; the three must
    // agree for a refused reason to show its error under the textarea.
    send: () =>
      mutateAsync({
        path: { booking_public_id: booking.public_id },
        body: { cancellation_reason: reason.trim() || null },
      }),
    fields: ['cancellation_reason'],
    failureTitle: t`Couldn't cancel booking`,
    onSuccess: () => toasts.add({ title: t`Booking canceled`, type: 'success' }),
  })
  // While the request runs, "Keep booking" is disabled and the submit button shows as loading, so
  // that button can't dismiss the dialog halfway through.
  return (
    <Form sending={isPending} errors={errors} onFormSubmit={() => void submit()} style={styles.form}>
      <AlertDialogTitle>{t`Cancel booking with ${{ inviteeName: booking.invitee_name }}?`}</AlertDialogTitle>
      <AlertDialogDescription>
        {t`The invitee will be notified and the time will be released. This can't be undone.`}
      </AlertDialogDescription>
      <Field name="cancellation_reason">
        <FieldLabel>{t`Reason (optional)`}</FieldLabel>
        <Textarea
          rows={3}
          value={reason}
          onValueChange={setReason}
          placeholder={t`Let the invitee know why you're canceling`}
          {...FIELD_LIMITS.bookingCancellationReason.field}
        />
        <FieldError />
      </Field>
      <AlertDialogFooter>
        <AlertDialogClose
          render={<Button variant="outline" disabled={isPending} />}
        >{t`Keep booking`}</AlertDialogClose>
        <Button type="submit" variant="destructive" loading={isPending}>
          {t`Cancel booking`}
        </Button>
      </AlertDialogFooter>
    </Form>
  )
}

const styles = stylex.create({ form: { display: 'flex', flexDirection: 'column', gap: spacing.md } })
