/*
 * Reads and changes the booking pages and bookings of a workspace through the shared query layer.
 * When a mutation succeeds, its answer is written over cached copies first, and lists that may
 * have gained or lost an entry are then invalidated. An edited booking page needs only the first
 * step, a deleted one has its own copy removed instead.
 */
import { api, type Booking, type BookingPage, type Id } from '~/api/index.ts'
import type { OperationCaches } from '~/api/caches.ts'
import { FOLLOWED } from '../core/query/lostAccess.ts'
import type { PagedQuerySettings } from '../core/query/settings.ts'
import { useApiMutation, useApiPages, useOperationCaches } from '../core/query/useOperation.ts'
import { useSendOnce } from '../core/query/useSendOnce.ts'

export type BookingListType = 'upcoming' | 'past' | 'canceled'

export const useBookingPages = (workspaceId: Id) =>
  useApiPages('listBookingPages', { path: { workspace_id: workspaceId } }, FOLLOWED)

/**
 * The caller's settings are spread last, so they win over `FOLLOWED`.
 */
export const useBookings = (
  workspaceId: Id,
  query: { type: BookingListType },
  settings?: PagedQuerySettings<'listBookings'>,
) => useApiPages('listBookings', { path: { workspace_id: workspaceId }, query }, { ...FOLLOWED, ...settings })

/** Only copies that are there already. */
export function updateBookingPageInCache(
  caches: OperationCaches,
  page: BookingPage,
  change: (known: BookingPage) => BookingPage = () => page,
): void {
  const path = { workspace_id: page.workspace_id }
  // `change` runs on the single copy and again on the list's item, so it must return a new object
  // and have no side effects.
  caches.update('fetchBookingPage', { path: { ...path, booking_page_id: page.id } }, change)
  caches.updateItems('listBookingPages', { path }, (item) => (item.id === page.id ? change(item) : item))
}

export function updateBookingInCache(
  caches: OperationCaches,
  booking: Booking,
  change: (known: Booking) => Booking = () => booking,
): void {
  const path = { workspace_id: booking.booking_page.workspace_id }
  caches.update('fetchBooking', { path: { ...path, booking_id: booking.id } }, change)
  // The key names no `type`, so the change is not tied to one of the three lists.
  caches.updateItems('listBookings', { path }, (item) => (item.id === booking.id ? change(item) : item))
}

/** A changed booking may belong to another list now. */
export const invalidateBookingLists = (caches: OperationCaches, workspaceId: Id): void =>
  caches.invalidate(['listBookings'], { path: { workspace_id: workspaceId } })

/** Hardly any workspace has more. */
const MOST_PAGES = 50

export function useCreateBookingPage() {
  const caches = useOperationCaches()
  return useSendOnce('createBookingPage', {
    async readNewest({ path }, options) {
      return (await api.listBookingPages({ ...options, path, query: { page_size: MOST_PAGES } })).data.items
    },
    // The update can only replace an item that a list already has; the invalidation is what brings
    // in the new page.
    onSuccess(page) {
      updateBookingPageInCache(caches, page)
      caches.invalidate(['listBookingPages'], { path: { workspace_id: page.workspace_id } })
    },
  })
}

export function useUpdateBookingPage() {
  const caches = useOperationCaches()
  return useApiMutation('updateBookingPage', { onSuccess: (page) => updateBookingPageInCache(caches, page) })
}

export function useDeleteBookingPage(page: BookingPage) {
  const caches = useOperationCaches()
  const path = { workspace_id: page.workspace_id }
  return useApiMutation('deleteBookingPage', {
    onSuccess() {
      caches.remove('fetchBookingPage', { path: { ...path, booking_page_id: page.id } })
      caches.invalidate(['listBookingPages'], { path })
    },
  })
}

/**
 * A hook, to be called while rendering; the function it returns runs later, with the answer.
 * `booking_page` is merged one level deeper, since a plain spread would let a shorter one from the
 * answer replace the known one whole.
 */
function useBookingAnswer(booking: Booking) {
  const caches = useOperationCaches()
  return (answer: Booking) => {
    // The answer may lack some of what the page is summed up with.
    updateBookingInCache(caches, booking, (known) => ({
      ...known,
      ...answer,
      booking_page: { ...known.booking_page, ...answer.booking_page },
    }))
    invalidateBookingLists(caches, answer.booking_page.workspace_id)
  }
}

export const useCancelBooking = (booking: Booking) =>
  useApiMutation('cancelPublicBooking', { onSuccess: useBookingAnswer(booking) })

export const useRescheduleBooking = (booking: Booking) =>
  useApiMutation('reschedulePublicBooking', { onSuccess: useBookingAnswer(booking) })
