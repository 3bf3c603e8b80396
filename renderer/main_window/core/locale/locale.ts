import { i18n, type I18n, type Messages } from '@lingui/core'
import { useLingui } from '@lingui/react'
import type { Language } from '~/bridge/index.ts'
import type { PreferencesStore } from '../desktop/PreferencesStore.ts'

/** Loads every language at once, so that changing it needs no more than `activate`. */
export function loadAndActivate(catalogs: Record<Language, Messages>, language: Language = 'en'): I18n {
  i18n.load(catalogs)
  i18n.activate(language)
  return i18n
}

/** Shows the page in the language of the preferences, now and after each change. */
export function followLanguage(catalogs: Record<Language, Messages>, preferences: PreferencesStore): I18n {
  const { language } = preferences.getSnapshot()
  document.documentElement.lang = language
  preferences.subscribe(() => {
    const { language: next } = preferences.getSnapshot()
    if (next === i18n.locale) return
    document.documentElement.lang = next
    i18n.activate(next)
  })
  return loadAndActivate(catalogs, language)
}

/** The active language, for what is passed on to the service and the host. */
export const useLanguage = () => useLingui().i18n.locale as Language
