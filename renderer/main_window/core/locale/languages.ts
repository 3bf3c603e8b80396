import type { MessageDescriptor } from '@lingui/core'
import { msg } from '@lingui/core/macro'
import type { Language } from '~/bridge/index.ts'
import { useDesktopPreferences, useDesktopPreferencesStore } from '../desktop/contexts.ts'

/** The languages of the interface, in the order in which they are offered. */
export const UI_LANGUAGES = ['en', 'vi'] as const satisfies Language[]

/** Vietnamese has its own name in both catalogues, for whoever reads only that. */
export const UI_LANGUAGE_LABELS: Record<Language, MessageDescriptor> = { en: msg`English`, vi: msg`Tiếng Việt` }

/** For every control that shows or changes the language of the interface, which the host keeps for all windows. */
export function useLanguagePreference() {
  const { language } = useDesktopPreferences()
  const store = useDesktopPreferencesStore()
  return { language, changeLanguage: (next: Language) => void store.setLanguage(next) }
}
