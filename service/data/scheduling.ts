import type {
  Booking,
  BookingPage,
  CalendarAccount,
  CalendarEventReference,
  CalendarSettings,
  ExternalCalendarEvent,
  Id,
  MeetingPrep,
} from '~/api/records.ts'

export interface SchedulingData {
  calendarAccounts: (CalendarAccount & { workspace_id: Id; user_id: Id })[]
  calendarSettings: (CalendarSettings & { workspace_id: Id; user_id: Id })[]
  calendarEvents: CalendarEventRow[]
  meetingPreps: MeetingPrepRow[]
  bookingPages: BookingPageRow[]
  bookings: BookingRow[]
}

/** In the calendar of every attendee who connected one. */
export type CalendarEventRow = Omit<ExternalCalendarEvent, 'meeting_prep' | 'attendees'> & {
  workspace_id: Id
  attendees: Omit<ExternalCalendarEvent['attendees'][number], 'is_self'>[]
}

export type MeetingPrepRow = Omit<MeetingPrep, 'event' | 'last_recording'> & {
  workspace_id: Id
  user_id: Id
  event: CalendarEventReference
  last_recording_id: Id | null
}

export type BookingPageRow = Omit<BookingPage, 'hosts' | 'capabilities'> & { owner_id: Id; host_user_ids: Id[] }

/** Keeps what its page was then: the page may have changed or gone since. */
export type BookingRow = Booking & { host_id: Id; booking_page_id: Id }
