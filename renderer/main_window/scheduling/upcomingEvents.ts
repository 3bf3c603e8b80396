/*
 * Pure helpers for calendar events: whether one is still to come, what identifies it, and how a
 * sorted list is split into labelled days. They take the current time as an argument instead of
 * reading the clock, so a caller can use one moment for a whole render. Days are compared in the
 * local time zone.
 */
import type { I18n } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import { addDays, isSameDay } from 'date-fns'
import type { ExternalCalendarEvent } from '~/api/index.ts'
import { formatDate } from '~/ui/format/format.ts'

/** Neither cancelled nor over. */
export const isUpcomingEvent = ({ status, end_at }: ExternalCalendarEvent, now: Date): boolean =>
  status !== 'CANCELLED' && Date.parse(end_at) > now.getTime()

/**
 * Both ids are joined, so the same external id in two calendars gives two keys: "work::42" and
 * "home::42".
 */
export const calendarEventKey = ({ reference }: ExternalCalendarEvent): string =>
  `${reference.calendar_id}::${reference.external_event_id}`

export interface EventDay {
  /**
   * The start of the day's first event, not midnight.
   */
  date: Date
  events: ExternalCalendarEvent[]
}

/** Takes events in the order of their start. */
export function groupEventsByDay(events: readonly ExternalCalendarEvent[]): EventDay[] {
  // Only the last group is compared, which is why the order matters. Starts on Monday 9:00, Monday
  // 15:00 and Tuesday 10:00 give two groups; with Tuesday in the middle there would be two
  // separate Mondays, and the rail's date keys would clash.
  const days: EventDay[] = []
  for (const event of events) {
    const date = new Date(event.start_at)
    const last = days.at(-1)
    if (last && isSameDay(last.date, date)) last.events.push(event)
    else days.push({ date, events: [event] })
  }
  return days
}

/** "Today", "Tomorrow", or the day by its name. */
export function eventDayLabel(i18n: I18n, date: Date, now: Date): string {
  if (isSameDay(date, now)) return i18n._(msg`Today`)
  if (isSameDay(date, addDays(now, 1))) return i18n._(msg`Tomorrow`)
  // Also reached by an event that began before today and still runs.
  return formatDate(i18n, date, { weekday: 'long', month: 'short', day: 'numeric' })
}
