import { use } from 'react'
import { LinguiContext } from '@lingui/react'
import { vi } from 'react-day-picker/locale/vi'

/** The names of days and months in the user's language. Without one they are English. */
export const useDateLocale = () => (use(LinguiContext)?.i18n.locale === 'vi' ? vi : undefined)
