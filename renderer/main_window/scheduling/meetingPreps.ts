/*
 * Turns calendar events and preps into what a screen shows: how far away a meeting is, who attends
 * in which order, and a brief as one markdown text. The functions are pure; the current time comes
 * in as an argument.
 */
import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { CalendarAttendee, ExternalCalendarEvent, MeetingPrep } from '~/api/index.ts'
import { closedSet } from '../core/vocabulary/closedSet.ts'

const MINUTE_MS = 60_000
const HOUR = 60
const DAY = 24 * HOUR

export type MeetingTiming =
  | { state: 'cancelled' }
  | { state: 'ended' }
  | { state: 'live' }
  | { state: 'upcoming'; unit: 'minute' | 'hour' | 'day'; value: number }

/**
 * A cancelled meeting stays so whatever the time. The end is checked before the start, because an
 * ended meeting has started too; the exact end counts as ended and the exact start as live.
 */
export function meetingTiming({ status, start_at, end_at }: ExternalCalendarEvent, now: number): MeetingTiming {
  if (status === 'CANCELLED') return { state: 'cancelled' }
  const start = Date.parse(start_at)
  if (now >= Date.parse(end_at)) return { state: 'ended' }
  if (now >= start) return { state: 'live' }
  // Rounded up, so a meeting still ahead never shows 0 minutes: 20 seconds left give 1, and 59.5
  // minutes give 60, which is shown as 1 hour.
  const minutes = Math.ceil((start - now) / MINUTE_MS)
  if (minutes < HOUR) return { state: 'upcoming', unit: 'minute', value: minutes }
  // Hours last until two full days: 2879 minutes round to 48 hours, 2880 become 2 days.
  if (minutes < 2 * DAY) return { state: 'upcoming', unit: 'hour', value: Math.round(minutes / HOUR) }
  return { state: 'upcoming', unit: 'day', value: Math.round(minutes / DAY) }
}

export const ATTENDEE_RESPONSE_LABELS: Record<CalendarAttendee['response'], MessageDescriptor> = closedSet(
  {
    accepted: msg`Going`,
    declined: msg`Not going`,
    tentative: msg`Maybe`,
    needs_action: msg`No response`,
  },
  (known) => known.needs_action,
)

export interface PrepAttendee extends Pick<CalendarAttendee, 'email' | 'response'> {
  key: string
  /**
   * The address when the name is null or empty, so sorting by name places nameless attendees too.
   */
  name: string
  isOrganizer: boolean
  isSelf: boolean
}

/** The organizer first, then the user, then everyone else by name. */
export const prepAttendees = ({ attendees }: ExternalCalendarEvent): PrepAttendee[] =>
  attendees
    .filter(({ role }) => role !== 'resource')
    .map(({ email, name, response, is_organizer, is_self }) => ({
      key: email,
      name: name || email,
      email,
      response,
      isOrganizer: is_organizer,
      isSelf: is_self,
    }))
    .toSorted(
      (a, b) =>
        Number(b.isOrganizer) - Number(a.isOrganizer) ||
        Number(b.isSelf) - Number(a.isSelf) ||
        a.name.localeCompare(b.name),
    )

export const briefMarkdown = ({ headline, sections }: NonNullable<MeetingPrep['generation']>['content']): string =>
  [headline, ...sections.map(({ title, markdown }) => `## ${title}\n\n${markdown}`)].join('\n\n')
