/*
 * Builds the recording rows of the demo data, placed around the present through the clock `at`,
 * which takes a day offset and a time. Each row written here goes through `recording`, which lays
 * the given fields over shared defaults. Rows with spoken words get transcript, speakers and
 * duration from `transcribe`; the rest name their state or duration by hand. The list ends with
 * the generated meetings, after the hand-written rows and those of `createUnfinished`.
 */
import type { RecordingRow, ServiceData } from '../data.ts'
import { createRecordingRow, forEveryone } from '../rows.ts'
import type { Clock } from './clock.ts'
import { eventReference } from './calendar.ts'
import { participant } from './people.ts'
import { transcribe } from './transcribe.ts'
import { kickoff, standup, trainingCall } from './transcripts.ts'
import { createMeetings } from './year/meetings.ts'
import { talkFor } from './year/talk.ts'

/**
 * `fields` is spread last, so a given field replaces its default whole: a `participants` list
 * isn't merged with the owner, who must be named in it again. `permissions: []` takes away the
 * default viewer grant, as in the renewal call. That grant names `senna`, so a row of another
 * workspace has to pass both `workspace_id` and `permissions`, as `garden-plan` does. Both dates
 * equal the start unless overridden.
 */
const recording = (id: string, title: string, start_time: string, owner_id: string, fields: Partial<RecordingRow>) =>
  createRecordingRow({
    id,
    workspace_id: 'senna',
    title,
    start_time,
    created_at: start_time,
    updated_at: start_time,
    owner_id,
    permissions: [forEveryone('senna', 'viewer')],
    participants: [participant(owner_id)],
    ...fields,
  })

/** Meetings on every stage of the way to a recording. */
function createUnfinished(at: Clock): RecordingRow[] {
  // `as const` keeps the literal type `'pending'`. Without it both fields would widen to `string`
  // and no longer fit a row type that lists its states.
  const waiting = { transcription_status: 'pending', summary_status: 'pending' } as const
  // The scheduled visit doesn't spread `waiting`, so its two other states are left to
  // `createRecordingRow`. Only the ended meeting has a duration: 2710 seconds, or 45 minutes and
  // 10 seconds from 07:00.
  return [
    recording('clinic-visit', 'Clinic visit: An Bình, second floor', at(1, '09:30'), 'han', { status: 'scheduled' }),
    recording('hiring', 'Interview: support in Đà Nẵng', at(0, '07:40'), 'han', { ...waiting, status: 'joining' }),
    recording('pricing', 'Pricing, round three', at(0, '07:45'), 'wilhelmina', { ...waiting, status: 'waiting' }),
    recording('all-hands', 'All hands', at(0, '07:30'), 'marcus', { ...waiting, status: 'ongoing', is_live: true }),
    recording('retro', 'Retro: reminder release', at(0, '07:00'), 'linh', {
      ...waiting,
      status: 'ended',
      duration: 2710,
    }),
  ]
}

/**
 * Some values have to agree with others. The stand-up passes the same day and time to its event
 * reference as to its own start. The planning day names its six people twice, for the talk and for
 * the participants, so both lists change together. The id `portal-kickoff` is also a context of
 * the first `pd` task in `createTasks`.
 */
export function createRecordings(at: Clock) {
  // `satisfies` checks the rows against `ServiceData` but keeps the inferred type, so callers see
  // `recordings` as present and not as optional.
  return {
    recordings: [
      recording('portal-kickoff', 'Patient portal kick-off', at(-5, '10:00'), 'linh', {
        ...transcribe(kickoff),
        accessory: { type: 'emoji', emoji: 'rocket' },
        location: { type: 'workspace' },
        has_video: true,
        language: 'en',
        participants: ['linh', 'marcus', 'aisha', 'priya'].map(participant),
        summary: [
          {
            title: 'Overview',
            content:
              'The team agreed on what the first release of the portal does: **book, move and cancel**. Reminders follow two weeks later.',
          },
          {
            title: 'Decisions',
            content: '- One sign-in for all clinics\n- SMS and Zalo, no e-mail reminders\n- Pilot in two clinics',
          },
          { title: 'Next steps', content: '1. Linh writes the reminder texts\n2. Priya mends the sign-in link' },
        ],
        note: 'Ask Praxis Nord whether they want to be the second pilot.',
      }),
      recording('standup', 'Engineering stand-up', at(-1, '16:00'), 'marcus', {
        ...transcribe(standup),
        language: 'en',
        participants: ['marcus', 'bao', 'tomas', 'nam', 'priya'].map(participant),
        calendar_event: eventReference('standup', at(-1, '16:00')),
      }),
      // Four hours, with a caption every few seconds.
      recording('planning-day', 'Planning day: next quarter', at(-8, '13:00'), 'linh', {
        ...transcribe(talkFor(4000, ['linh', 'marcus', 'aisha', 'bao', 'wilhelmina', 'jo']), 0.95),
        location: { type: 'workspace' },
        has_video: true,
        language: 'en',
        participants: ['linh', 'marcus', 'aisha', 'bao', 'wilhelmina', 'jo'].map(participant),
        transcription_terms: ['Praxis Nord', 'An Bình', 'no-show'],
        summary: [
          {
            title: 'Overview',
            content: 'Six people went through everything that clinics have asked for, and kept three things.',
          },
          {
            title: 'What we will do',
            content:
              '- Reminders that know the clinic’s holidays (12:40)\n- One list of appointments for all clinics (48:05)\n- Invoices by e-mail (1:31:20)',
          },
          { title: 'What can wait', content: '- Ratings\n- A second calendar for equipment' },
          { title: 'Open questions', content: '1. Who talks to the insurers?\n2. What does Praxis Nord need first?' },
        ],
      }),
      recording('training-call', 'Đào tạo lễ tân: Phòng khám Vật lý trị liệu An Bình', at(-3, '14:30'), 'han', {
        ...transcribe(trainingCall),
        location: { type: 'workspace' },
        language: 'vi',
        participants: [
          participant('han'),
          { id: 'participant-thu', name: 'Cô Thu', email: 'thu@anbinh.example', user_id: null },
        ],
      }),
      recording('renewal', 'Renewal call with Praxis Nord', at(0, '08:15'), 'linh', {
        status: 'processing',
        transcription_status: 'processing',
        summary_status: 'pending',
        duration: 1894,
        permissions: [],
      }),
      ...createUnfinished(at),
      recording('interview', 'Clinic owner interview (first try, microphone was off)', at(-12, '11:00'), 'linh', {
        status: 'failed',
        transcription_status: 'failed',
        summary_status: 'failed',
        duration: 41,
        permissions: [],
      }),
      recording('garden-plan', 'Họp nhóm vườn', at(-7, '19:00'), 'minh', {
        workspace_id: 'garden',
        permissions: [forEveryone('garden')],
        duration: 2400,
        language: 'vi',
      }),
      ...createMeetings(at),
    ],
  } satisfies Partial<ServiceData>
}
