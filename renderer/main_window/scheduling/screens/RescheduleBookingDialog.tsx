/*
 * Lets the user move a booking to another start time. The outer component passes the open state to
 * the dialog shell, and the form inside holds the chosen start, beginning with the booking's
 * current one. On submit, rescheduledTimes turns the booking and the new start into the request
 * body, and a success raises a toast.
 */
import { useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import type { Booking } from '~/api/index.ts'
import { DateTimeInput } from '~/ui/calendar/DateTimeInput.tsx'
import { Field, FieldError, FieldLabel } from '~/ui/field/Field.tsx'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useDialogRequest } from '../../core/page/requestDialog.ts'
import { RequestDialog, RequestForm } from '../../core/page/RequestDialog.tsx'
import { useNow } from '../../core/useNow.ts'
import { useRescheduleBooking } from '../bookingHooks.ts'
import { rescheduledTimes } from '../bookingPageForm.ts'

interface RescheduleBookingDialogProps {
  booking: Booking
  open: boolean
  onOpenChange: (open: boolean) => void
}

export const RescheduleBookingDialog = ({ booking, ...dialog }: RescheduleBookingDialogProps) => (
  <RequestDialog {...dialog}>
    <RescheduleBookingForm booking={booking} />
  </RequestDialog>
)

function RescheduleBookingForm({ booking }: { booking: Booking }) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const now = useNow()
  const { mutateAsync } = useRescheduleBooking(booking)
  // Becomes undefined when the input holds no date, and the form then can't be submitted.
  const [start, setStart] = useState<Date | undefined>(() => new Date(booking.start_at))
  const request = useDialogRequest({
    // The assertion on start relies on canSubmit below, which is false while start is undefined.
    // Loosen that check and this would pass undefined on.
    send: () =>
      mutateAsync({ path: { booking_public_id: booking.public_id }, body: rescheduledTimes(booking, start!) }),
    fields: ['start_at'],
    failureTitle: t`Couldn't reschedule booking`,
    onSuccess: () => toasts.add({ title: t`Booking rescheduled`, type: 'success' }),
  })
  return (
    <RequestForm
      request={request}
      title={t`Reschedule booking`}
      description={t`Pick a new start time. The duration stays the same and the invitee is notified.`}
      submitLabel={t`Reschedule`}
      canSubmit={start !== undefined}
    >
      <Field name="start_at">
        <FieldLabel>{t`Start time`}</FieldLabel>
        <DateTimeInput value={start} onValueChange={setStart} minDate={now} fullWidth />
        <FieldError />
      </Field>
    </RequestForm>
  )
}
