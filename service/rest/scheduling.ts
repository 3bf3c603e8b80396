/*
 * Serves a user's calendar accounts, calendar settings, external events and meeting preps. `ownOf`
 * narrows rows to the caller and the workspace, so another user's prep is simply not found. The
 * selected calendars that `updateCalendarSettings` stores are read back through
 * `calendarSettingsOf`, and decide which events are listed.
 */
import type { CalendarRef, CalendarSettings, Id } from '~/api/records.ts'
import { writeBrief } from '../invented/briefs.ts'
import { findCalendarEvent, isInvited, viewCalendarEvent, viewMeetingPrep } from '../views/calendar.ts'
import type { Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace, matches } from './lists.ts'
import { business, find, notFound } from './refusal.ts'

/** How long the service takes for a brief. */
const PREPARING = 8000

const ownOf = <Row extends { workspace_id: Id; user_id: Id }>(rows: Row[], { user }: Viewer, workspace: { id: Id }) =>
  inWorkspace(rows, workspace).filter(({ user_id }) => user_id === user.id)

/**
 * Compares by both ids, since references from a request's body are new objects that `===` would
 * never match.
 */
export const isSameCalendar = (a: CalendarRef, b: CalendarRef) =>
  a.integration_id === b.integration_id && a.external_calendar_id === b.external_calendar_id

export function calendarSettingsOf(viewer: Viewer, workspace: { id: Id }): CalendarSettings {
  // A user who has saved nothing has no row, and gets an empty selection without a primary
  // calendar.
  const [settings] = ownOf(viewer.data.calendarSettings, viewer, workspace)
  return {
    selected_calendars: settings?.selected_calendars ?? [],
    primary_calendar: settings?.primary_calendar ?? null,
  }
}

export const schedulingHandlers = {
  listCalendarAccounts: (call) => ({
    accounts: ownOf(call.data.calendarAccounts, call, call.workspace).map(
      ({ workspace_id: _, user_id: __, ...account }) => account,
    ),
  }),

  getCalendarSettings: (call) => calendarSettingsOf(call, call.workspace),

  updateCalendarSettings(call) {
    const { data, workspace, user, body } = call
    const calendars = ownOf(data.calendarAccounts, call, workspace).flatMap((account) => account.calendars)
    // The primary calendar must be known too, not only the selected ones. Every check comes before
    // the write, so a refusal leaves the settings as they were.
    for (const calendar of [...body.selected_calendars, ...(body.primary_calendar ? [body.primary_calendar] : [])]) {
      if (!calendars.some((known) => isSameCalendar(known, calendar))) throw notFound('calendar')
    }
    const isKept = (calendar: CalendarRef) => body.selected_calendars.some((kept) => isSameCalendar(kept, calendar))
    // The user's booking pages may not lose their target. With A and B selected and a page that
    // targets B, a body that keeps only A is refused; pages without a target don't matter.
    const targets = inWorkspace(data.bookingPages, workspace).filter(({ owner_id }) => owner_id === user.id)
    if (targets.some(({ target_calendar }) => target_calendar && !isKept(target_calendar))) {
      throw business('calendar_required_by_booking_page')
    }
    // Drops a row only if both workspace and user match, which leaves one row for the pair after
    // the new one is added.
    const others = data.calendarSettings.filter((row) => row.workspace_id !== workspace.id || row.user_id !== user.id)
    data.calendarSettings = [...others, { ...body, workspace_id: workspace.id, user_id: user.id }]
    return calendarSettingsOf(call, workspace)
  },

  listExternalCalendarEvents(call) {
    const { data, workspace, query } = call
    const selected = calendarSettingsOf(call, workspace).selected_calendars.map(
      (calendar) => calendar.external_calendar_id,
    )
    // Compared as text, so the stamps must share one sortable form. An event that is under way at
    // `from` is listed, one that ends exactly then isn't; one that starts exactly at `to` is.
    const [from, to] = [query.get('from'), query.get('to')]
    return inWorkspace(data.calendarEvents, workspace)
      .filter(
        (event) =>
          selected.includes(event.reference.calendar_id) &&
          isInvited(call, event) &&
          (!from || event.end_at > from) &&
          (!to || event.start_at <= to) &&
          matches(query.get('query'), event.title),
      )
      .toSorted((a, b) => a.start_at.localeCompare(b.start_at))
      .map((event) => viewCalendarEvent(call, event))
  },

  listMeetingPreps: (call) =>
    ownOf(call.data.meetingPreps, call, call.workspace).map((prep) => viewMeetingPrep(call, prep)),

  fetchMeetingPrep: (call) =>
    viewMeetingPrep(
      call,
      find(ownOf(call.data.meetingPreps, call, call.workspace), 'id', call.path.prep_id, 'meeting_prep'),
    ),

  regenerateMeetingPrep(call) {
    const prep = find(ownOf(call.data.meetingPreps, call, call.workspace), 'id', call.path.prep_id, 'meeting_prep')
    // A prep that is already under way isn't started again, so two quick calls order one brief.
    // Otherwise the answer shows `pending` at once, and the event is looked up only when the brief
    // is written.
    if (prep.status !== 'pending' && prep.status !== 'processing') {
      prep.status = 'pending'
      call.later(PREPARING, () => writeBrief(prep, findCalendarEvent(call, prep.event)))
    }
    return viewMeetingPrep(call, prep)
  },
} satisfies Handlers
