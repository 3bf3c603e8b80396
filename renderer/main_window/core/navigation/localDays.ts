import { endOfDay, format, isValid, parse, startOfDay } from 'date-fns'
import { createParser } from 'nuqs'
import type { DateRange } from '~/ui/calendar/Calendar.tsx'

/**
 * Calendar days in addresses and requests. Use `parseAsLocalDay` for a day in the URL (nuqs' own parser counts in UTC,
 * where a day picked in Vietnam is the one before) and `dayRangeInstants` to ask the service for a range of days.
 */
const DAY = 'yyyy-MM-dd'

export const writeLocalDay = (day: Date): string => format(day, DAY)

/** Midnight of the day, here. Nothing for anything but a real day. */
export function readLocalDay(text: string): Date | null {
  const written = text.slice(0, DAY.length)
  const day = parse(written, DAY, new Date(0))
  return isValid(day) && writeLocalDay(day) === written ? day : null
}

export const parseAsLocalDay = createParser({
  parse: readLocalDay,
  serialize: writeLocalDay,
  eq: (a, b) => writeLocalDay(a) === writeLocalDay(b),
})

/** The range of a `DateRangeInput` from its two days in the URL; nothing when neither is set. */
export const toDayRange = (from: Date | null, to: Date | null): DateRange | undefined =>
  from || to ? { from: from ?? undefined, to: to ?? undefined } : undefined

/** From the first moment of the first day to the last of the last, as the service takes them. */
export const dayRangeInstants = (range: DateRange | undefined): { from?: string; to?: string } => ({
  from: range?.from && startOfDay(range.from).toISOString(),
  to: range?.to && endOfDay(range.to).toISOString(),
})
