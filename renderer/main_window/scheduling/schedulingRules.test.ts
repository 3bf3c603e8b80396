/*
 * Checks the rules of booking pages and meetings without drawing anything: slugs, the bodies sent
 * for new and changed pages, moved bookings, meeting timing, attendee order and the copied brief.
 * The fixtures at the top are shared by the cases on saving pages.
 */
import { expect, test } from 'vitest'
import type { Booking, BookingPage, CalendarAttendee, ExternalCalendarEvent } from '~/api/index.ts'
import {
  bookingPageCreateBody,
  bookingPageFormValues,
  bookingPageSlug,
  bookingPageUpdateBody,
  rescheduledTimes,
} from './bookingPageForm.ts'
import { briefMarkdown, meetingTiming, prepAttendees } from './meetingPreps.ts'

// The limit is 20 characters. "customer_onboarding_call" would be cut right after its second
// underscore, and the slug must not end in one; "q_a_30_min_team_sync" has exactly 20 and stays
// whole. The accented letters of "Été" are left out, and a title of signs alone gives an empty
// slug.
test.each([
  ['Intro call', 'intro_call'],
  ['  Sales — Demo!!', 'sales_demo'],
  ['Customer onboarding call', 'customer_onboarding'],
  ['Q&A: 30 min / team sync', 'q_a_30_min_team_sync'],
  ['Été 2024', 't_2024'],
  ['!!!', ''],
])('the address of "%s" is "%s"', (title, slug) => expect(bookingPageSlug(title, 20)).toBe(slug))

const host = (id: string) => ({ id, name: id, email: `${id}@x`, avatar_url: null })
const calendar = { integration_id: 'google', external_calendar_id: 'work' }
const page: BookingPage = {
  id: 'p',
  workspace_id: 'w',
  title: 'Intro call',
  slug: 'intro_call',
  description: null,
  duration_minutes: 30,
  location_type: 'google_meet',
  scheduling_mode: 'personal',
  hosts: [],
  target_calendar: calendar,
  buffer_before_minutes: 0,
  buffer_after_minutes: 0,
  minimum_notice_minutes: 0,
  booking_window_days: 60,
  timezone: 'UTC',
  capabilities: { can_update: true, can_delete: true },
}
/**
 * A shared page has hosts and no calendar of its own, the reverse of the personal one.
 */
const shared: BookingPage = {
  ...page,
  scheduling_mode: 'round_robin',
  target_calendar: null,
  hosts: [host('a'), host('b')],
}

// Each row holds a name, the page as saved, the edits made in the form and the body expected.
// Blanks around a text are no change, and neither is another order of the same hosts.
test.each([
  ['nothing', page, { description: '  ', title: ' Intro call ' }, {}],
  [
    'a text and a number',
    page,
    { description: ' New ', duration_minutes: 45 },
    { description: 'New', duration_minutes: 45 },
  ],
  [
    'a first calendar',
    { ...page, target_calendar: null },
    { target_calendar: calendar },
    { target_calendar: calendar },
  ],
  ['no calendar yet', { ...page, target_calendar: null }, {}, {}],
  ['the hosts in another order', shared, { host_user_ids: ['b', 'a'] }, {}],
  ['one host for another', shared, { host_user_ids: ['a', 'c'] }, { host_user_ids: ['a', 'c'] }],
])('saving a page sends only what changed: %s', (_, before, change, body) => {
  // The form starts from the page's own values, so the row's edits are the sole difference.
  expect(bookingPageUpdateBody(before, { ...bookingPageFormValues(before, null), ...change })).toEqual(body)
})

test('a new page says how it is scheduled, and keeps no description of blanks', () => {
  const values = { ...bookingPageFormValues(undefined, 'Asia/Tokyo'), description: ' ', target_calendar: calendar }
  expect(bookingPageCreateBody(values)).toMatchObject({
    description: null,
    timezone: 'Asia/Tokyo',
    scheduling: { type: 'personal', target_calendar: calendar },
  })
})

test('a booking that moves keeps its length', () => {
  // The booking lasts 45 minutes, so a new start at 09:30 has to end at 10:15.
  const booking = { start_at: '2030-03-01T14:00:00Z', end_at: '2030-03-01T14:45:00Z' } as Booking
  expect(rescheduledTimes(booking, new Date('2030-03-04T09:30:00Z'))).toEqual({
    start_at: '2030-03-04T09:30:00.000Z',
    end_at: '2030-03-04T10:15:00.000Z',
  })
})

const MINUTE = 60_000
// Minutes are counted up to the start. 59.5 rounds up to 60 and so reads as an hour, 47 hours 59
// minutes still counts in hours, and -30 falls exactly on the end, which already counts as ended.
test.each([
  [45, { state: 'upcoming', unit: 'minute', value: 45 }],
  [59.5, { state: 'upcoming', unit: 'hour', value: 1 }],
  [36 * 60, { state: 'upcoming', unit: 'hour', value: 36 }],
  [47 * 60 + 59, { state: 'upcoming', unit: 'hour', value: 48 }],
  [48 * 60, { state: 'upcoming', unit: 'day', value: 2 }],
  [0, { state: 'live' }],
  [-30, { state: 'ended' }],
])('a half-hour meeting in %d minutes', (minutes, timing) => {
  const start = Date.parse('2030-03-01T14:00:00Z')
  const event = { start_at: '2030-03-01T14:00:00Z', end_at: '2030-03-01T14:30:00Z' } as ExternalCalendarEvent
  expect(meetingTiming(event, start - minutes * MINUTE)).toEqual(timing)
})

test('the organizer comes first, then the user, then the others by name or address', () => {
  // The name is null unless a case sets one, so the address has to stand in for it.
  const attendee = (email: string, fields: Partial<CalendarAttendee> = {}): CalendarAttendee => ({
    email,
    name: null,
    role: 'required',
    is_organizer: false,
    is_self: false,
    response: 'accepted',
    ...fields,
  })
  // Listed out of order on purpose: the user comes before the organizer, Carl has no name, and the
  // room must drop out as a resource.
  const attendees = [
    attendee('zoe@x', { name: 'Zoe', is_self: true }),
    attendee('carl@x'),
    attendee('adam@x', { name: 'Adam' }),
    attendee('bea@x', { name: 'Bea', is_organizer: true }),
    attendee('room@x', { role: 'resource' }),
  ]
  expect(prepAttendees({ attendees } as ExternalCalendarEvent).map(({ name }) => name)).toEqual([
    'Bea',
    'Zoe',
    'Adam',
    'carl@x',
  ])
})

test('a copied brief is markdown with a heading for each section', () => {
  const sections = [
    { title: 'A', markdown: 'x' },
    { title: 'B', markdown: 'y' },
  ]
  expect(briefMarkdown({ headline: 'H', sections })).toBe('H\n\n## A\n\nx\n\n## B\n\ny')
})
