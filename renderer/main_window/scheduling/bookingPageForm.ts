/*
 * Turns a booking page into the flat values that a form edits, and those values back into request
 * bodies. The update body is made from the create body, so trimming and the change of an empty
 * description to null apply to both before anything is compared. The functions keep no state and
 * leave their arguments as they are.
 */
import type {
  Booking,
  BookingPage,
  BookingPageCreateBody,
  BookingPageUpdate,
  CalendarRef,
  Id,
  SchedulingMode,
} from '~/api/index.ts'

/**
 * Compared with `!==` for an update, so only plain values belong here: an object or array would
 * count as changed every time. Hosts and calendar are compared separately.
 */
const FORM_FIELDS = [
  'title',
  'slug',
  'description',
  'duration_minutes',
  'location_type',
  'buffer_before_minutes',
  'buffer_after_minutes',
  'minimum_notice_minutes',
  'booking_window_days',
  'timezone',
] as const

/**
 * The choices of both modes are held side by side, so switching the mode loses neither.
 */
export interface BookingPageFormValues extends Omit<BookingPageCreateBody, 'scheduling' | 'description'> {
  scheduling_mode: SchedulingMode
  host_user_ids: Id[]
  description: string
  /** Both ids are empty while no calendar is chosen. */
  target_calendar: CalendarRef
}

const NO_CALENDAR: CalendarRef = { integration_id: '', external_calendar_id: '' }

const NEW_PAGE = {
  scheduling_mode: 'personal',
  title: '',
  slug: '',
  duration_minutes: 30,
  location_type: 'google_meet',
  buffer_before_minutes: 0,
  buffer_after_minutes: 0,
  minimum_notice_minutes: 0,
  booking_window_days: 60,
} as const

export function bookingPageFormValues(
  page: BookingPage | undefined,
  userTimezone: string | null,
): BookingPageFormValues {
  // The defaults replace a missing page as a whole, so a buffer of 0 in an existing page stays 0.
  const { scheduling_mode, title, slug, duration_minutes, location_type } = page ?? NEW_PAGE
  const { buffer_before_minutes, buffer_after_minutes, minimum_notice_minutes, booking_window_days } = page ?? NEW_PAGE
  return {
    scheduling_mode,
    host_user_ids: page?.hosts.map(({ id }) => id) ?? [],
    title,
    slug,
    description: page?.description ?? '',
    duration_minutes,
    location_type,
    target_calendar: page?.target_calendar ?? NO_CALENDAR,
    buffer_before_minutes,
    buffer_after_minutes,
    minimum_notice_minutes,
    booking_window_days,
    timezone: page?.timezone ?? userTimezone ?? '',
  }
}

/**
 * A reference with just one id filled counts as no calendar.
 */
export const chosenCalendar = ({ target_calendar }: BookingPageFormValues): CalendarRef | null =>
  target_calendar.integration_id && target_calendar.external_calendar_id ? target_calendar : null

/** A page keeps the time zone it has; one without any takes the calendar's. */
export const withCalendar = (
  values: BookingPageFormValues,
  calendar: (CalendarRef & { timezone: string }) | null,
): BookingPageFormValues => ({
  ...values,
  target_calendar: calendar
    ? { integration_id: calendar.integration_id, external_calendar_id: calendar.external_calendar_id }
    : NO_CALENDAR,
  timezone: values.timezone || (calendar?.timezone ?? ''),
})

/**
 * Round robin needs a host and no calendar; otherwise a calendar is needed and hosts are ignored.
 */
export function canSubmitBookingPage(values: BookingPageFormValues): boolean {
  const hasHost =
    values.scheduling_mode === 'round_robin' ? values.host_user_ids.length > 0 : chosenCalendar(values) !== null
  return values.title.trim() !== '' && values.slug.trim() !== '' && values.timezone !== '' && hasHost
}

export function bookingPageCreateBody(values: BookingPageFormValues): BookingPageCreateBody {
  // The three fields are taken out so that only the part of the current mode is sent, inside
  // `scheduling`.
  const { scheduling_mode, host_user_ids, target_calendar, ...fields } = values
  return {
    ...fields,
    title: values.title.trim(),
    slug: values.slug.trim(),
    description: values.description.trim() || null,
    scheduling:
      scheduling_mode === 'round_robin'
        ? { type: 'round_robin', host_user_ids }
        : { type: 'personal', target_calendar },
  }
}

/** Only what differs from the page. */
export function bookingPageUpdateBody(page: BookingPage, values: BookingPageFormValues): BookingPageUpdate {
  const { scheduling, ...fields } = bookingPageCreateBody(values)
  // A missing description becomes null, to equal what an empty field yields.
  const before = { ...page, description: page.description ?? null }
  const changed = FORM_FIELDS.filter((field) => fields[field] !== before[field])
  const body: BookingPageUpdate = Object.fromEntries(changed.map((field) => [field, fields[field]]))
  if (scheduling.type === 'personal') {
    const { target_calendar: next } = scheduling
    const known = page.target_calendar
    // Without a known calendar the left side is undefined, which equals no id, so the second half
    // is never reached.
    const isSame =
      known?.integration_id === next.integration_id && known.external_calendar_id === next.external_calendar_id
    // A cleared calendar is left out of the body rather than sent with empty ids.
    return isSame || !chosenCalendar(values) ? body : { ...body, target_calendar: next }
  }
  const ids = scheduling.host_user_ids
  // Order does not count: hosts a, b against b, a are the same, while a, c differs because b is
  // missing.
  const isSame = ids.length === page.hosts.length && page.hosts.every(({ id }) => ids.includes(id))
  return isSame ? body : { ...body, host_user_ids: ids }
}

/** The cut comes before the trimming, so that no underscore is left at the end. */
export const bookingPageSlug = (title: string, maxLength: number): string =>
  title
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '_')
    .slice(0, maxLength)
    .replace(/^_+|_+$/g, '')

/** The booking keeps its length. */
export function rescheduledTimes(booking: Booking, start: Date): Pick<Booking, 'start_at' | 'end_at'> {
  // In milliseconds: 10:00 to 10:30 moved to 14:00 ends at 14:30.
  const duration = Date.parse(booking.end_at) - Date.parse(booking.start_at)
  return { start_at: start.toISOString(), end_at: new Date(start.getTime() + duration).toISOString() }
}
