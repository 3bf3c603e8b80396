import type { CalendarAccount, CalendarRef, ProviderCalendar } from '~/api/index.ts'

const SEPARATOR = '::'

/** Names a calendar in one text, for form controls and rows. */
export const calendarKey = ({ integration_id, external_calendar_id }: CalendarRef): string =>
  `${integration_id}${SEPARATOR}${external_calendar_id}`

/** The provider's part may hold the separator too. */
export function parseCalendarKey(key: string): CalendarRef {
  const end = key.indexOf(SEPARATOR)
  return { integration_id: key.slice(0, end), external_calendar_id: key.slice(end + SEPARATOR.length) }
}

/** Accounts that need to be connected again offer none. */
export const readyCalendars = (accounts: CalendarAccount[]): ProviderCalendar[] =>
  accounts.flatMap(({ state, calendars }) => (state === 'ready' ? calendars : []))
