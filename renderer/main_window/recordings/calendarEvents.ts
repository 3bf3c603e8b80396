/*
 * Helpers to identify and show calendar events: a key for an event, its time as text, and a label
 * for one without a title.
 */
import type { I18n } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { CalendarEventReference, ExternalCalendarEvent } from '~/api/index.ts'
import { formatDateTimeRange, formatShortDate } from '~/ui/format/date.ts'

export const UNTITLED_EVENT_LABEL = msg`Untitled event`

/**
 * Holds both ids, so equal event ids in two calendars stay apart: c1 and e7 give c1::e7.
 */
export const calendarEventKey = ({ calendar_id, external_event_id }: CalendarEventReference): string =>
  `${calendar_id}::${external_event_id}`

type EventTime = Pick<ExternalCalendarEvent, 'start_at' | 'end_at' | 'all_day'>

/**
 * An all-day event shows its start date alone; end_at counts only for timed ones.
 */
export const formatCalendarEventTime = ({ start_at, end_at, all_day }: EventTime, i18n: I18n): string =>
  all_day ? formatShortDate(i18n, start_at) : formatDateTimeRange(start_at, end_at, i18n)
