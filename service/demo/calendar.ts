/*
 * Builds the demo's calendar: events placed around the present, notes that prepare for some of
 * them, and the accounts, settings and booking pages. `createCalendar` makes single events and a
 * week of repeated meetings through one local factory, then points the preparations at those
 * events by their references. `createCalendarAccounts` needs only the clock and adds the bookings.
 * The parts are tied together by plain string ids, so renaming one means renaming it wherever it
 * is used.
 */
import type { CalendarEventReference, MeetingPrepStatus } from '~/api/records.ts'
import type { CalendarEventRow, MeetingPrepRow, ServiceData } from '../data.ts'
import { createBookings } from './bookings.ts'
import type { Clock } from './clock.ts'
import { participant } from './people.ts'

const QUARTER = 15 * 60_000

/** The day makes the id, so that a recording keeps its event after a restart. */
export const eventReference = (id: string, start_at: string): CalendarEventReference => ({
  calendar_id: 'work',
  external_event_id: `${id}-${start_at.slice(0, 10)}`,
})

/**
 * `link` is the last part of a Google Meet address; without it the meeting has no conference. The
 * order of `people` counts, since `event` makes the first one the organizer.
 */
type Meeting = [id: string, title: string, time: string, minutes: number, people: string[], link?: string]

/**
 * Some preparations find their meeting by the start of its id, so no id here should begin with
 * another one that is looked up that way.
 */
const WORKDAY_MEETINGS: Meeting[] = [
  ['daily', 'Daily', '09:15', 15, ['marcus', 'linh', 'bao', 'priya', 'nam'], 'day-lysy-ncx'],
  ['support', 'Support hand-over', '09:45', 15, ['chau', 'linh', 'han']],
  ['product-sync', 'Product sync', '10:45', 30, ['linh', 'aisha', 'marcus'], 'pro-duct-syn'],
  ['clinic-calls', 'Listening in: clinic calls', '11:30', 30, ['han', 'linh']],
  ['coffee', 'Cà phê', '13:15', 15, ['jo', 'linh']],
  ['design-crit', 'Design critique', '13:45', 45, ['aisha', 'linh', 'priya', 'tomas'], 'des-ignc-rit'],
  ['numbers', 'Numbers of the day', '14:45', 15, ['jo', 'linh', 'wilhelmina']],
  ['bugs', 'Bug triage', '15:15', 30, ['nam', 'linh', 'bao'], 'bug-tria-gex'],
  ['partners', 'Partner questions', '16:15', 30, ['wilhelmina', 'linh']],
  ['wrap-up', 'Wrap-up', '17:30', 15, ['linh', 'marcus', 'aisha']],
]

/** How many days from today the next ones are, for a week. */
function workdays(now: Date): number[] {
  // `getDay` gives 0 for Sunday and 6 for Saturday, in the time zone of the running process. On a
  // Friday (5), day 1 gives 6 and day 2 gives 0, so both drop out and 3 to 7 remain.
  const isWorkday = (day: number) => (now.getDay() + day) % 7 !== 0 && (now.getDay() + day) % 7 !== 6
  // Today is not among them. Seven days in a row hold each weekday once, so the result has five
  // entries whatever the day.
  return [1, 2, 3, 4, 5, 6, 7].filter(isWorkday)
}

/** Events around now. They are made anew at each start, since the demo's meetings would soon lie in the past. */
export function createCalendar(now: Date, at: Clock) {
  // Fills in what most events share; `fields` is spread last and wins over any default. The end
  // and the reference are computed from the `start_at` argument, so overriding the start through
  // `fields` would leave both behind. A person with an "@" is taken as a bare address without a
  // name, others are looked up by id. The first person organizes, the first two have accepted and
  // the rest have yet to answer.
  const event = (
    id: string,
    title: string | null,
    start_at: string,
    minutes: number,
    people: string[],
    fields: Partial<CalendarEventRow> = {},
  ): CalendarEventRow => ({
    workspace_id: 'senna',
    title,
    start_at,
    end_at: new Date(Date.parse(start_at) + minutes * 60_000).toISOString(),
    all_day: false,
    status: 'CONFIRMED',
    attendees: people.map((person, index) => ({
      ...(person.includes('@')
        ? { name: null, email: person }
        : { name: participant(person).name, email: participant(person).email }),
      role: 'required',
      is_organizer: index === 0,
      response: index < 2 ? 'accepted' : 'needs_action',
    })),
    conference: null,
    location: null,
    meeting_url: null,
    reference: eventReference(id, start_at),
    ...fields,
  })
  // Puts the same address into `conference` and `meeting_url`, so that the two cannot differ. The
  // result is meant to be passed as `fields`.
  const online = (join_url: string, kind: string) => ({ conference: { join_url, kind }, meeting_url: join_url })
  // Rounds up to a full quarter of an hour and moves by whole quarters. At 10:07, `soon(0)` is
  // 10:15, `soon(-3)` is 9:30 and `soon(6)` is 11:45; exactly on a quarter, `soon(0)` is now. The
  // 45 minutes of "Reminder wording" thus end just when the design review starts.
  const soon = (quarters: number) => new Date(Math.ceil(now.getTime() / QUARTER + quarters) * QUARTER).toISOString()

  // Kept in a variable, like the renewal below, because its preparation has to carry the very same
  // reference.
  const review = event('design-review', 'Design review: appointment list', soon(0), 45, ['aisha', 'linh', 'priya'], {
    ...online('https://meet.google.com/abc-defg-hij', 'google_meet'),
  })
  // Greta is given by address, so she appears as an attendee without a name.
  const renewal = event('renewal', 'Praxis Nord: renewal', at(1, '10:00'), 30, ['linh', 'greta@praxis-nord.example'], {
    ...online('https://us02web.zoom.us/j/5550182', 'zoom'),
  })

  // Ten meetings on five workdays make 50 events. They are grouped by meeting with the days
  // ascending, which `prep` relies on to find the nearest one.
  const week = WORKDAY_MEETINGS.flatMap(([id, title, time, minutes, people, link]) =>
    workdays(now).map((day) =>
      event(
        id,
        title,
        at(day, time),
        minutes,
        people,
        link ? online(`https://meet.google.com/${link}`, 'google_meet') : {},
      ),
    ),
  )
  // References begin with the event's id, so `product-sync` matches `product-sync-` and its date.
  // `find` returns the first match, which is the meeting on the next workday. The `!` means that
  // an id missing from `WORKDAY_MEETINGS` throws here while the demo is being built. Only `week`
  // is searched, so the single events cannot be matched by accident.
  const prep = (id: string, meeting: string, status: MeetingPrepStatus): MeetingPrepRow => ({
    id: `prep-${id}`,
    workspace_id: 'senna',
    user_id: 'linh',
    status,
    event: week.find(({ reference }) => reference.external_event_id.startsWith(meeting))!.reference,
    last_recording_id: null,
    generation: null,
  })

  // `satisfies` checks the rows against `ServiceData` yet keeps both lists as present for the
  // caller, where a `Partial` annotation would make them optional. The single events are set by
  // day offset alone and can fall on a weekend, unlike those in `week`. The all-day event lasts 24
  // * 60 = 1440 minutes, from midnight to midnight.
  return {
    calendarEvents: [
      event('focus', 'Reminder wording', soon(-3), 45, ['linh']),
      review,
      event('one-on-one', 'Linh / Marcus', soon(6), 30, ['marcus', 'linh'], {
        ...online('https://teams.microsoft.com/l/meetup-join/5550', 'microsoft_teams'),
      }),
      event('lunch', null, at(1, '12:00'), 60, ['linh', 'chau', 'han'], { location: 'Bún chả, Quận 1' }),
      renewal,
      event('roadmap', 'Quarterly roadmap with every clinic partner in the south and centre', at(2, '14:00'), 120, [
        'wilhelmina',
        'linh',
        'han',
        'chau',
        'marcus',
      ]),
      event('cancelled', 'Sprint planning', at(2, '09:00'), 60, ['marcus', 'linh'], { status: 'CANCELLED' }),
      event('holiday', 'Company day', at(3, '00:00'), 24 * 60, ['wilhelmina', 'linh'], { all_day: true }),
      event(
        'standup',
        'Engineering stand-up',
        at(-1, '16:00'),
        15,
        ['marcus', 'bao', 'tomas', 'nam', 'priya', 'linh'],
        {
          ...online('https://meet.google.com/eng-daily-sync', 'google_meet'),
        },
      ),
      event('kickoff', 'Patient portal kick-off', at(-5, '10:00'), 60, ['linh', 'marcus', 'aisha', 'priya']),
      ...week,
    ],
    meetingPreps: [
      {
        id: 'prep-design-review',
        workspace_id: 'senna',
        user_id: 'linh',
        status: 'processed',
        event: review.reference,
        last_recording_id: 'portal-kickoff',
        generation: {
          generation_id: 'prep-design-review-1',
          feedback: null,
          content: {
            headline: 'Decide what the appointment list shows when there is nothing in it.',
            sections: [
              { title: 'Since last time', markdown: 'The clinic’s name now stands on every row.' },
              {
                title: 'Open questions',
                markdown: '- May patients see other practitioners?\n- Where does the phone number go?',
              },
            ],
          },
        },
      },
      {
        id: 'prep-renewal',
        workspace_id: 'senna',
        user_id: 'linh',
        status: 'pending',
        event: renewal.reference,
        last_recording_id: null,
        generation: null,
      },
      prep('product-sync', 'product-sync', 'processing'),
      prep('support', 'support', 'failed'),
      prep('coffee', 'coffee', 'skipped'),
      prep('clinic-calls', 'clinic-calls', 'stale'),
      prep('design-crit', 'design-crit', 'processed'),
    ],
  } satisfies Partial<ServiceData>
}

/**
 * `google-linh` ties the account to its calendars, to the selected and primary calendar and to a
 * booking page's target. Its calendar `work` is also the `calendar_id` that `eventReference` gives
 * every event, so the three places must agree. Accounts that are unavailable carry an error and an
 * empty list of calendars. The ids of the booking pages must stay equal to the keys of `PAGES` in
 * `bookings.ts`, since the bookings refer to them.
 */
export const createCalendarAccounts = (at: Clock) =>
  ({
    bookings: createBookings(at),
    calendarAccounts: [
      {
        workspace_id: 'senna',
        user_id: 'linh',
        integration_id: 'google-linh',
        integration_name: 'google_calendar',
        account_email: 'linh@senna.example',
        state: 'ready',
        calendars: [
          {
            integration_id: 'google-linh',
            external_calendar_id: 'work',
            name: 'Work',
            timezone: 'Asia/Ho_Chi_Minh',
            can_manage_events: true,
          },
          {
            integration_id: 'google-linh',
            external_calendar_id: 'holidays',
            name: 'Ngày lễ Việt Nam',
            timezone: 'Asia/Ho_Chi_Minh',
            can_manage_events: false,
          },
        ],
      },
      {
        workspace_id: 'senna',
        user_id: 'linh',
        integration_id: 'outlook-linh',
        integration_name: 'outlook_calendar',
        account_email: 'linh.tran@praxis-nord.example',
        state: 'unavailable',
        error: {
          code: 'business',
          business_code: 'integration_reauthentication_required',
          message: 'The account needs to be connected again.',
        },
        calendars: [],
      },
      {
        workspace_id: 'senna',
        user_id: 'wilhelmina',
        integration_id: 'google-wilhelmina',
        integration_name: 'google_calendar',
        account_email: 'wilhelmina@senna.example',
        state: 'unavailable',
        error: {
          code: 'business',
          business_code: 'integration_reauthentication_required',
          message: 'The account needs to be connected again.',
        },
        calendars: [],
      },
    ],
    calendarSettings: [
      {
        workspace_id: 'senna',
        user_id: 'linh',
        selected_calendars: [{ integration_id: 'google-linh', external_calendar_id: 'work' }],
        primary_calendar: { integration_id: 'google-linh', external_calendar_id: 'work' },
      },
    ],
    bookingPages: [
      {
        id: 'intro-call',
        workspace_id: 'senna',
        owner_id: 'linh',
        title: 'Intro call',
        slug: 'intro_call',
        description: 'Half an hour to see whether Senna fits your clinic.',
        duration_minutes: 30,
        location_type: 'google_meet',
        scheduling_mode: 'personal',
        host_user_ids: [],
        target_calendar: { integration_id: 'google-linh', external_calendar_id: 'work' },
        buffer_before_minutes: 0,
        buffer_after_minutes: 10,
        minimum_notice_minutes: 120,
        booking_window_days: 60,
        timezone: 'Asia/Ho_Chi_Minh',
      },
      {
        id: 'training',
        workspace_id: 'senna',
        owner_id: 'han',
        title: 'Đào tạo lễ tân',
        slug: 'dao_tao_le_tan',
        description: null,
        duration_minutes: 60,
        location_type: 'in_person',
        scheduling_mode: 'round_robin',
        host_user_ids: ['han', 'chau'],
        target_calendar: null,
        buffer_before_minutes: 30,
        buffer_after_minutes: 30,
        minimum_notice_minutes: 1440,
        booking_window_days: 30,
        timezone: 'Asia/Ho_Chi_Minh',
      },
    ],
  }) satisfies Partial<ServiceData>
