import { use } from 'react'
import { LinguiContext } from '@lingui/react'
import { format } from 'date-fns'
import type { DayPickerLocale } from 'react-day-picker'
import { enUS } from 'react-day-picker/locale/en-US'
import { vi } from 'react-day-picker/locale/vi'

// Days, not hours: a date keeps its time of day when the clocks change.
export { addDays as shiftDate, differenceInCalendarDays } from 'date-fns'

/** How dates are written in the language of the page: its months, weekdays and their order. */
export const useDateLocale = (): DayPickerLocale => (use(LinguiContext)?.i18n.locale === 'vi' ? vi : enUS)

/** Nothing without a date. The pattern is of the date library, such as `PP` or `MMM d, yyyy`. */
export function formatPattern(date: Date | null | undefined, pattern: string, locale: DayPickerLocale = enUS): string {
  return date ? format(date, pattern, { locale }) : ''
}
