import type { ApiError } from '../errors.ts'
import type { Id, Timestamp } from './base.ts'
import type { AiFeedback } from './intelligence.ts'
import type { UserSummary } from './people.ts'

export interface CalendarRef {
  integration_id: Id
  external_calendar_id: string
}

export interface ProviderCalendar extends CalendarRef {
  name: string
  timezone: string
  can_manage_events: boolean
}

/** One account of a calendar provider that the user has connected. */
export interface CalendarAccount {
  integration_id: Id
  integration_name: string
  account_email: string | null
  state: 'ready' | 'unavailable'
  /** Why it is unavailable. */
  error?: ApiError
  calendars: ProviderCalendar[]
}

export interface CalendarSettings {
  selected_calendars: CalendarRef[]
  primary_calendar: CalendarRef | null
}

export interface CalendarEventReference {
  calendar_id: Id
  external_event_id: string
}

export interface CalendarAttendee {
  email: string
  name: string | null
  /** `resource` is a room or a piece of equipment. */
  role: string
  is_organizer: boolean
  is_self: boolean
  response: 'accepted' | 'declined' | 'tentative' | 'needs_action'
}

export interface ExternalCalendarEvent {
  title: string | null
  start_at: Timestamp
  end_at: Timestamp
  all_day: boolean
  /** The provider's; `CANCELLED` marks a cancelled event. */
  status: string
  attendees: CalendarAttendee[]
  conference: { join_url: string; kind: string } | null
  location: string | null
  meeting_url: string | null
  meeting_prep: { id: Id } | null
  reference: CalendarEventReference
}

/** Any other status than these has its brief. */
export type MeetingPrepStatus = 'pending' | 'processing' | 'failed' | 'skipped' | 'stale' | 'processed'

export interface MeetingPrep {
  id: Id
  status: MeetingPrepStatus
  event: ExternalCalendarEvent
  generation: {
    generation_id: Id
    content: { headline: string; sections: { title: string; markdown: string }[] }
    feedback: AiFeedback | null
  } | null
  /** The latest recording of the same meeting. */
  last_recording: { id: Id; title: string; start_time: Timestamp } | null
}

export type BookingLocationType = 'google_meet' | 'microsoft_teams' | 'in_person'
export type SchedulingMode = 'personal' | 'round_robin'

export interface BookingPage {
  id: Id
  workspace_id: Id
  title: string
  slug: string
  description: string | null
  duration_minutes: number
  location_type: BookingLocationType
  scheduling_mode: SchedulingMode
  /** Who take turns on a round robin page. */
  hosts: UserSummary[]
  /** Where a personal page adds its meetings. */
  target_calendar: CalendarRef | null
  buffer_before_minutes: number
  buffer_after_minutes: number
  minimum_notice_minutes: number
  booking_window_days: number
  timezone: string
  capabilities: { can_update: boolean; can_delete: boolean }
}

export type BookingStatus = 'pending' | 'accepted' | 'rejected' | 'cancelled'

export interface Booking {
  id: Id
  /** Its identity outside the workspace. */
  public_id: string
  status: BookingStatus
  start_at: Timestamp
  end_at: Timestamp
  invitee_name: string
  invitee_email: string
  invitee_note: string | null
  booking_page: Pick<BookingPage, 'workspace_id' | 'title' | 'description' | 'location_type'>
}

type BookingPageFields = Pick<
  BookingPage,
  | 'title'
  | 'slug'
  | 'description'
  | 'duration_minutes'
  | 'location_type'
  | 'buffer_before_minutes'
  | 'buffer_after_minutes'
  | 'minimum_notice_minutes'
  | 'booking_window_days'
  | 'timezone'
>

export interface BookingPageCreateBody extends BookingPageFields {
  scheduling: { type: 'personal'; target_calendar: CalendarRef } | { type: 'round_robin'; host_user_ids: Id[] }
}
/** Only what changed; how a page is scheduled stays. */
export interface BookingPageUpdate extends Partial<BookingPageFields> {
  target_calendar?: CalendarRef
  host_user_ids?: Id[]
}
