import { use } from 'react'
import { LinguiContext } from '@lingui/react'
import { enUS } from 'react-day-picker/locale/en-US'
import { vi } from 'react-day-picker/locale/vi'

type DateLocale = typeof vi

/** A date in a picker reads like the dates around it, which the browser writes. */
const vietnamese: DateLocale = {
  ...vi,
  formatLong: {
    ...vi.formatLong,
    date: (options) => (options?.width === 'medium' ? 'd MMM, y' : vi.formatLong.date(options)),
  },
}

/** The name of a day holds its number as the calendar shows it, without "1st". */
const english: DateLocale = {
  ...enUS,
  formatLong: {
    ...enUS.formatLong,
    date: (options) => (options?.width === 'full' ? 'EEEE, MMMM d, y' : enUS.formatLong.date(options)),
  },
}

/** The names of days and months in the user's language. */
export const useDateLocale = () => (use(LinguiContext)?.i18n.locale === 'vi' ? vietnamese : english)
