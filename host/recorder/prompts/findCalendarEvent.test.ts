/*
 * Checks which calendar event is picked for a meeting, against the service of the test ground.
 * schedule replaces that service's events with ones timed around the present, and find gives the
 * title of the pick, or undefined without one.
 */
import { expect, test } from 'vitest'
import { findCalendarEvent } from './findCalendarEvent.ts'
import { prepareGround, workspaceOf } from '../testing.ts'

const ground = prepareGround()

type Event = (typeof ground.service.data.calendarEvents)[number]

/** Times are minutes from now. */
function schedule(...events: [title: string, start: number, end: number, more?: Partial<Event>][]) {
  const at = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString()
  const { data } = ground.service
  // Replaced events keep these attendees, so a second call of schedule finds them again.
  const { attendees, reference } = data.calendarEvents.find((event) =>
    event.attendees.some(({ email }) => email.startsWith('linh')),
  )!
  data.calendarEvents = events.map(([title, start, end, more]) => ({
    workspace_id: workspaceOf(ground),
    title,
    start_at: at(start),
    end_at: at(end),
    all_day: false,
    status: 'CONFIRMED',
    attendees,
    conference: null,
    location: null,
    meeting_url: null,
    reference: { ...reference, external_event_id: title },
    ...more,
  }))
}
const find = async () => (await findCalendarEvent(ground.client, workspaceOf(ground)))?.title

test('a meeting is the event that runs or begins soon, one with a conference first, then the nearest', async () => {
  // Each fails one condition. The last begins in 11 minutes, one more than is allowed.
  schedule(
    ['over', -60, -1],
    ['cancelled', -1, 30, { status: 'CANCELLED' }],
    ['whole day', -1, 30, { all_day: true }],
    ['later', 11, 30],
  )
  expect(await find()).toBeUndefined()
  // Both qualify, and a start 9 minutes ahead is nearer than one 20 minutes ago.
  schedule(['running', -20, 10], ['soon', 9, 30])
  expect(await find()).toBe('soon')
  // The conference outweighs the distance, 50 minutes against 2.
  schedule(['soon', 2, 30], ['online', -50, 10, { conference: { join_url: 'https://meet.example', kind: 'meet' } }])
  expect(await find()).toBe('online')
})

test('without a calendar a meeting has no event', async () => {
  ground.service.faults.add('listExternalCalendarEvents', {
    error: { status: 409, body: { code: 'integration_required', category: 'calendar', message: 'None' } },
  })
  expect(await find()).toBeUndefined()
})
