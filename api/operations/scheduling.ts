/*
 * Declares the requests for bookings, booking pages, calendars and meeting preps. Two of them act
 * on a public booking: their paths take `booking_public_id` and no workspace, whereas the others
 * start from `workspace`.
 */
import { answer, atOnce, json, mutation, paged, query } from '../operation.ts'
import type {
  Booking,
  BookingPage,
  BookingPageCreateBody,
  BookingPageUpdate,
  CalendarAccount,
  CalendarSettings,
  ExternalCalendarEvent,
  MeetingPrep,
  Timestamp,
} from '../records.ts'
import { workspace } from './workspace.ts'

/**
 * `updateCalendarSettings` passes `atOnce`, which is null. A default parameter steps in only for
 * `undefined`, so null stays and the PUT neither waits nor is repeated; without the argument it
 * would become `repeatable`. `cancelPublicBooking` requires the key `cancellation_reason`, with
 * null for no reason. The search text of `listExternalCalendarEvents` is called `query`, not `q`
 * as in the search table. Cancelling, rescheduling and regenerating are POSTs and aren't sent
 * again after a lost answer.
 */
export const schedulingOperations = {
  cancelPublicBooking: mutation(
    'POST',
    '/api/public/bookings/{booking_public_id}/cancel',
    answer<Booking>(),
    json<{ cancellation_reason: string | null }>(),
  ),
  reschedulePublicBooking: mutation(
    'POST',
    '/api/public/bookings/{booking_public_id}/reschedule',
    answer<Booking>(),
    json<Pick<Booking, 'start_at' | 'end_at'>>(),
  ),
  listCalendarAccounts: query(`${workspace}/calendar-accounts`, answer<{ accounts: CalendarAccount[] }>()),
  getCalendarSettings: query(`${workspace}/calendar-settings`, answer<CalendarSettings>()),
  updateCalendarSettings: mutation(
    'PUT',
    `${workspace}/calendar-settings`,
    answer<CalendarSettings>(),
    json<CalendarSettings>(),
    atOnce,
  ),
  listExternalCalendarEvents: paged(
    `${workspace}/external-calendar-events`,
    answer<ExternalCalendarEvent, { from?: Timestamp; to?: Timestamp; query?: string }>(),
  ),
  listBookingPages: paged(`${workspace}/booking_pages`, answer<BookingPage>()),
  createBookingPage: mutation(
    'POST',
    `${workspace}/booking_pages`,
    answer<BookingPage>(),
    json<BookingPageCreateBody>(),
  ),
  deleteBookingPage: mutation('DELETE', `${workspace}/booking_pages/{booking_page_id}`, answer<void>()),
  fetchBookingPage: query(`${workspace}/booking_pages/{booking_page_id}`, answer<BookingPage>()),
  updateBookingPage: mutation(
    'PATCH',
    `${workspace}/booking_pages/{booking_page_id}`,
    answer<BookingPage>(),
    json<BookingPageUpdate>(),
  ),
  listBookings: paged(`${workspace}/bookings`, answer<Booking, { type?: 'upcoming' | 'past' | 'canceled' }>()),
  fetchBooking: query(`${workspace}/bookings/{booking_id}`, answer<Booking>()),
  listMeetingPreps: paged(`${workspace}/meeting-preps`, answer<MeetingPrep>()),
  fetchMeetingPrep: query(`${workspace}/meeting-preps/{prep_id}`, answer<MeetingPrep>()),
  regenerateMeetingPrep: mutation('POST', `${workspace}/meeting-preps/{prep_id}/regenerate`, answer<MeetingPrep>()),
} as const
