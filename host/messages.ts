/*
 * Loads the host's message catalogues into Lingui and activates a language, which needs them
 * loaded first.
 */
import { i18n } from '@lingui/core'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/host'
import type { Language } from '~/bridge/preferences.ts'

export function loadMessages(): void {
  i18n.load(MESSAGE_CATALOGS)
}

export function activateLanguage(language: Language): void {
  i18n.activate(language)
}
