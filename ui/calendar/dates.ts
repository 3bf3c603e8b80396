import { format, isValid, type Locale } from 'date-fns'

// Days, not hours: a date keeps its time of day when the clocks change.
export { addDays as shiftDate, differenceInCalendarDays } from 'date-fns'

/** Nothing without a real date. The pattern is of the date library, such as `PP` or `MMM d, yyyy`. */
export function formatPattern(date: Date | null | undefined, pattern: string, locale?: Locale): string {
  return date && isValid(date) ? format(date, pattern, { locale }) : ''
}
