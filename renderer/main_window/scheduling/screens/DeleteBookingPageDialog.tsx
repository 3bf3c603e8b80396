/*
 * Asks for confirmation before deleting a booking page, leaving the popup and the request handling
 * to ConfirmDialog and supplying only the texts, the request and the success toast.
 */
import { useLingui } from '@lingui/react/macro'
import type { BookingPage } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { ConfirmDialog } from '../../core/page/ConfirmDialog.tsx'
import { useDeleteBookingPage } from '../bookingHooks.ts'

interface DeleteBookingPageDialogProps {
  page: BookingPage
  open: boolean
  onOpenChange: (open: boolean) => void
}

/**
 * The open state passes through untouched, so the parent decides when the dialog shows.
 */
export function DeleteBookingPageDialog({ page, ...dialog }: DeleteBookingPageDialogProps) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const { mutateAsync } = useDeleteBookingPage(page)
  // The workspace id is taken from the page itself, so the request path can't pair the page with
  // another workspace.
  const { id, workspace_id, title } = page
  return (
    <ConfirmDialog
      {...dialog}
      title={t`Delete ${title}?`}
      description={t`The public link will stop working. Existing bookings are kept. This can't be undone.`}
      confirmLabel={t`Delete booking page`}
      send={() => mutateAsync({ path: { workspace_id, booking_page_id: id } })}
      failureTitle={t`Couldn't delete booking page`}
      onSuccess={() => toasts.add({ title: t`Booking page deleted`, type: 'success' })}
    />
  )
}
