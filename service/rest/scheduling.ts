import type { Id } from '~/api/records.ts'
import { isInvited, viewBookingPage, viewCalendarEvent, viewMeetingPrep } from '../views/calendar.ts'
import type { Viewer } from '../views/viewer.ts'
import type { Handlers } from './handler.ts'
import { inWorkspace, matches } from './lists.ts'
import { find, Refusal } from './refusal.ts'

const ownOf = <Row extends { workspace_id: Id; user_id: Id }>(rows: Row[], { user }: Viewer, workspace: { id: Id }) =>
  inWorkspace(rows, workspace).filter(({ user_id }) => user_id === user.id)

export const schedulingHandlers = {
  listCalendarAccounts: (call) => ({
    accounts: ownOf(call.data.calendarAccounts, call, call.workspace).map(
      ({ workspace_id: _, user_id: __, ...account }) => account,
    ),
  }),

  getCalendarSettings(call) {
    const [settings] = ownOf(call.data.calendarSettings, call, call.workspace)
    return {
      selected_calendars: settings?.selected_calendars ?? [],
      primary_calendar: settings?.primary_calendar ?? null,
    }
  },

  listExternalCalendarEvents(call) {
    const { data, workspace, query } = call
    if (!ownOf(data.calendarAccounts, call, workspace).length) {
      throw new Refusal({ code: 'integration_required', category: 'calendar', message: 'No calendar is connected.' })
    }
    const [from, to] = [query.get('from'), query.get('to')]
    return inWorkspace(data.calendarEvents, workspace)
      .filter(
        (event) =>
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

  listBookingPages: (call) =>
    inWorkspace(call.data.bookingPages, call.workspace).map((page) => viewBookingPage(call, page)),
} satisfies Handlers
