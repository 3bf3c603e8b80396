/*
 * Checks that `parseCalendarKey` undoes `calendarKey`, also for an empty id and for one holding
 * the separator.
 */
import { expect, test } from 'vitest'
import { calendarKey, parseCalendarKey } from './calendars.ts'

test.each(['team', '', 'room::4'])('a calendar called "%s" is found again by its key', (external_calendar_id) => {
  const calendar = { integration_id: 'google-1', external_calendar_id }
  expect(parseCalendarKey(calendarKey(calendar))).toEqual(calendar)
})
