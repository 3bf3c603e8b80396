import { i18n, type I18n, type Messages } from '@lingui/core'
import { useLingui } from '@lingui/react'
import type { Language } from '~/bridge/index.ts'
import { takeOverTimeZone } from '~/ui/format/format.ts'
import type { PreferencesStore } from '../desktop/PreferencesStore.ts'

/** Loads every language at once, so that changing it needs no more than `activate`. */
export function loadAndActivate(catalogs: Record<Language, Messages>, language: Language = 'en'): I18n {
  i18n.load(catalogs)
  i18n.activate(language)
  return i18n
}

const ZONE_CHECK_MS = 60_000

/** Writes all times anew after a journey. */
function followTimeZone(): void {
  const check = () => void (takeOverTimeZone() && i18n.activate(i18n.locale))
  window.addEventListener('focus', check)
  setInterval(check, ZONE_CHECK_MS)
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
  followTimeZone()
  return loadAndActivate(catalogs, language)
}

/** The active language, for what is passed on to the service and the host. */
export const useLanguage = () => useLingui().i18n.locale as Language
