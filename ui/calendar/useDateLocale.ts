import { use } from 'react'
import { LinguiContext } from '@lingui/react'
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

/** The names of days and months in the user's language. Without one they are English. */
export const useDateLocale = () => (use(LinguiContext)?.i18n.locale === 'vi' ? vietnamese : undefined)
