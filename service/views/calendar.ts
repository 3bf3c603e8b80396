/*
 * Shapes calendar events, meeting preparations and booking pages for one viewer. Events are found
 * by a reference made of two ids, which preparations and recordings keep instead of a copy of the
 * event. An event and its preparation point at each other, so the event's view carries just the
 * preparation's id, which keeps the two views from nesting without end.
 */
import type { BookingPage, CalendarEventReference, ExternalCalendarEvent, MeetingPrep } from '~/api/records.ts'
import type { BookingPageRow, CalendarEventRow, MeetingPrepRow } from '../data.ts'
import { feedbackOn } from './feedback.ts'
import { byId, pick, summarizeUsers, type Viewer } from './viewer.ts'

/**
 * Both parts have to match, so equal event ids in two calendars are different events.
 */
const isSame = (a: CalendarEventReference, b: CalendarEventReference) =>
  a.calendar_id === b.calendar_id && a.external_event_id === b.external_event_id

export const isInvited = ({ user }: Viewer, event: CalendarEventRow) =>
  event.attendees.some(({ email }) => email === user.email)

export function viewCalendarEvent(
  { data, user }: Viewer,
  { workspace_id: _, attendees, ...event }: CalendarEventRow,
): ExternalCalendarEvent {
  // Several users can have a preparation for the same event; only the viewer's own is linked.
  const prep = data.meetingPreps.find((row) => row.user_id === user.id && isSame(row.event, event.reference))
  return {
    ...event,
    attendees: attendees.map((attendee) => ({ ...attendee, is_self: attendee.email === user.email })),
    meeting_prep: prep ? { id: prep.id } : null,
  }
}

export function findCalendarEvent(viewer: Viewer, reference: CalendarEventReference): ExternalCalendarEvent | null {
  const event = viewer.data.calendarEvents.find((row) => isSame(row.reference, reference))
  return event ? viewCalendarEvent(viewer, event) : null
}

/**
 * The event of a preparation has to be among the stored ones: the `!` below is for the type
 * checker alone and turns no null into an event.
 */
export function viewMeetingPrep(viewer: Viewer, row: MeetingPrepRow): MeetingPrep {
  const recording = byId(viewer.data.recordings, row.last_recording_id)
  return {
    ...pick(row, 'id', 'status'),
    generation: row.generation && { ...row.generation, feedback: feedbackOn(viewer, row.generation.generation_id) },
    event: findCalendarEvent(viewer, row.event)!,
    last_recording: recording ? pick(recording, 'id', 'title', 'start_time') : null,
  }
}

/**
 * The owner's id is left out of the result and shows only through the capabilities, which hosts
 * who don't own the page don't get.
 */
export function viewBookingPage(viewer: Viewer, { owner_id, host_user_ids, ...page }: BookingPageRow): BookingPage {
  const own = owner_id === viewer.user.id
  return { ...page, hosts: summarizeUsers(viewer, host_user_ids), capabilities: { can_update: own, can_delete: own } }
}
