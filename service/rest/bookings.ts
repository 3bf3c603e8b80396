/*
 * Keeps booking pages and the bookings made through them. Pages are looked up within their
 * workspace, and only their owner may update or delete them; the public handlers find a booking by
 * its public id instead. Handlers that write run their checks first and touch the stored rows
 * last, so a refused call changes nothing. What goes out passes through a view.
 */
import type { BookingLocationType, BookingPage, CalendarRef, Id } from '~/api/records.ts'
import type { BookingPageRow, BookingRow } from '../data.ts'
import { viewBookingPage } from '../views/calendar.ts'
import type { Viewer } from '../views/viewer.ts'
import type { CallAt, Handlers } from './handler.ts'
import { inWorkspace } from './lists.ts'
import { business, checkText, find, forbidden, Refusal } from './refusal.ts'
import { calendarSettingsOf, isSameCalendar } from './scheduling.ts'

/**
 * `intro_call_2` passes; `_intro` and `intro__call` don't.
 */
const KEY = /^[a-z0-9]+(_[a-z0-9]+)*$/
/** Whose calendar can hold which meetings. */
const CONFERENCES: Record<string, BookingLocationType> = {
  google_calendar: 'google_meet',
  outlook_calendar: 'microsoft_teams',
}

const pageOf = ({ data, path }: CallAt<'booking_page_id'>) =>
  find(inWorkspace(data.bookingPages, { id: path.workspace_id }), 'id', path.booking_page_id, 'booking_page')

/**
 * Update and delete start here, while reading a page needs only `pageOf`.
 */
function ownPageOf(call: CallAt<'booking_page_id'>, action: string): BookingPageRow {
  const page = pageOf(call)
  if (page.owner_id !== call.user.id) throw forbidden(action, 'booking_page')
  return page
}

/**
 * The message stands both for the whole refusal and under the field it concerns.
 */
const refuseField = (field: string, message: string) =>
  new Refusal({ code: 'invalid_argument', message, field_errors: { [field]: [message] } })

/**
 * `id` is the page being changed, which may keep its own slug. A new page has no id yet and is
 * compared with all of them.
 */
function checkPage(viewer: Viewer, page: Partial<BookingPage>, id?: Id): void {
  checkText('title', page.title, 1, 120)
  checkText('slug', page.slug, 4, 20)
  checkText('description', page.description, 0, 2000)
  const { slug } = page
  // An update that leaves the slug alone has nothing more to check.
  if (slug === undefined) return
  if (!KEY.test(slug)) throw refuseField('slug', 'Use small letters, digits and single underscores.')
  // The address has no workspace in it.
  if (viewer.data.bookingPages.some((other) => other.slug === slug && other.id !== id)) {
    throw refuseField('slug', 'This URL is taken.')
  }
}

function checkCalendar(
  viewer: Viewer,
  workspace: { id: Id },
  target: CalendarRef,
  location: BookingLocationType,
): void {
  const { selected_calendars } = calendarSettingsOf(viewer, workspace)
  if (!selected_calendars.some((calendar) => isSameCalendar(calendar, target))) {
    throw business('booking_target_calendar_not_selected')
  }
  // The calendar can be selected while its account is missing or not ready; both are refused as
  // disconnected.
  const account = viewer.data.calendarAccounts.find(({ integration_id }) => integration_id === target.integration_id)
  if (account?.state !== 'ready') throw business('booking_page_calendar_disconnected')
  // Meeting in person goes with either calendar. Otherwise the location must be the one that the
  // account's integration can hold: `google_calendar` takes `google_meet` but not
  // `microsoft_teams`.
  if (location !== 'in_person' && CONFERENCES[account.integration_name] !== location) {
    throw business('conference_not_supported_by_calendar')
  }
}

/**
 * Any other status counts as cancelled here, in the lists as well as in the checks.
 */
const isActive = ({ status }: BookingRow) => status === 'pending' || status === 'accepted'

/**
 * The order decides the refusal: a cancelled booking is reported as cancelled even when its time
 * has passed. One that starts at this very moment has already started.
 */
function changeableBooking({ data }: Viewer, publicId: string): BookingRow {
  const booking = find(data.bookings, 'public_id', publicId, 'booking')
  if (!isActive(booking)) throw business('booking_already_cancelled')
  if (Date.parse(booking.start_at) <= Date.now()) throw business('booking_already_started')
  return booking
}

/**
 * Takes out the host's and the page's id, and passes on the rest.
 */
const viewBooking = ({ host_id: _, booking_page_id: __, ...booking }: BookingRow) => booking

/**
 * Comparing text follows time only while the times are written in the same ISO form and zone.
 */
const byStart = (a: BookingRow, b: BookingRow) => a.start_at.localeCompare(b.start_at)

export const bookingHandlers = {
  listBookingPages: (call) =>
    inWorkspace(call.data.bookingPages, call.workspace).map((page) => viewBookingPage(call, page)),

  fetchBookingPage: (call) => viewBookingPage(call, pageOf(call)),

  createBookingPage(call) {
    const { data, user, workspace, body } = call
    // The row has no `scheduling` object: its parts become the mode, the hosts and the target
    // calendar, with an empty list or null for what the mode doesn't use.
    const { scheduling, ...fields } = body
    checkPage(call, fields)
    if (scheduling.type === 'personal') checkCalendar(call, workspace, scheduling.target_calendar, fields.location_type)
    else if (scheduling.host_user_ids.length === 0) throw refuseField('host_user_ids', 'Choose at least one host.')
    const page: BookingPageRow = {
      ...fields,
      id: crypto.randomUUID(),
      workspace_id: workspace.id,
      owner_id: user.id,
      scheduling_mode: scheduling.type,
      host_user_ids: scheduling.type === 'round_robin' ? scheduling.host_user_ids : [],
      target_calendar: scheduling.type === 'personal' ? scheduling.target_calendar : null,
    }
    data.bookingPages.push(page)
    return viewBookingPage(call, page)
  },

  updateBookingPage(call) {
    const page = ownPageOf(call, 'update')
    checkPage(call, call.body, page.id)
    // The calendar and location are checked as they will be after the update. If only the location
    // changes, it must still fit the calendar already stored. A page without a target calendar
    // skips this.
    const next = { ...page, ...call.body }
    const { target_calendar, location_type } = next
    if (target_calendar && (call.body.target_calendar || call.body.location_type)) {
      checkCalendar(call, call.workspace, target_calendar, location_type)
    }
    // Changes the row in place, so that it stays the same object in the list.
    Object.assign(page, next)
    return viewBookingPage(call, page)
  },

  deleteBookingPage(call) {
    const page = ownPageOf(call, 'delete')
    call.data.bookingPages = call.data.bookingPages.filter((other) => other !== page)
  },

  listBookings({ data, workspace, query }) {
    const now = new Date().toISOString()
    const all = data.bookings.filter(({ booking_page }) => booking_page.workspace_id === workspace.id)
    const type = query.get('type')
    // A missing or unknown type gives the coming bookings, soonest first; the other two lists
    // start with the latest. The end decides, so a meeting that is under way still counts as
    // coming.
    const rows =
      type === 'canceled'
        ? all.filter((booking) => !isActive(booking)).toSorted((a, b) => byStart(b, a))
        : type === 'past'
          ? all.filter((booking) => isActive(booking) && booking.end_at <= now).toSorted((a, b) => byStart(b, a))
          : all.filter((booking) => isActive(booking) && booking.end_at > now).toSorted(byStart)
    return rows.map(viewBooking)
  },

  fetchBooking: ({ data, path }) => viewBooking(find(data.bookings, 'id', path.booking_id, 'booking')),

  cancelPublicBooking(call) {
    const booking = changeableBooking(call, call.path.booking_public_id)
    checkText('cancellation_reason', call.body.cancellation_reason, 0, 500)
    booking.status = 'cancelled'
    return viewBooking(booking)
  },

  reschedulePublicBooking(call) {
    const { data, body } = call
    const booking = changeableBooking(call, call.path.booking_public_id)
    if (Date.parse(body.start_at) <= Date.now()) throw business('booking_slot_in_past')
    // Two bookings clash when each starts before the other ends. 10:00 to 10:30 and 10:30 to 11:00
    // don't clash. The booking itself is left out, so that it can move to a time that overlaps its
    // present one.
    const isTaken = data.bookings.some(
      (other) =>
        other !== booking &&
        other.host_id === booking.host_id &&
        isActive(other) &&
        other.start_at < body.end_at &&
        other.end_at > body.start_at,
    )
    if (isTaken) throw business('booking_slot_unavailable')
    Object.assign(booking, { start_at: body.start_at, end_at: body.end_at })
    return viewBooking(booking)
  },
} satisfies Handlers
