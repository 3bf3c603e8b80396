/*
 * Sets up what has to exist before a page renders, and hands the caller the root element, the
 * preferences and the translations to render with.
 */
import type { I18n } from '@lingui/core'
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import type { Desktop } from '~/bridge/index.ts'
import { Logger } from '~/bridge/logger.ts'
import { addBreadcrumb, watchUncaughtErrors } from './crashes/crashReports.ts'
import { PreferencesStore } from './desktop/PreferencesStore.ts'
import { followLanguage } from './locale/locale.ts'

interface StartedPage {
  root: HTMLElement
  preferences: PreferencesStore
  i18n: I18n
}

/** What every page begins with, whatever it shows: its log, its preferences and its language. */
export function startPage(desktop: Desktop): StartedPage {
  // Comes first, so that whatever the steps below log already has a handler.
  Logger.setHandler({ log: desktop.logs.write }, { dev: import.meta.env.DEV, addBreadcrumb })
  watchUncaughtErrors()
  const root = document.getElementById('root')
  if (!root) throw new Error('Missing #root element.')
  const preferences = new PreferencesStore(desktop.preferences)
  // The language follows the same store that the caller receives, so both see one set of
  // preferences.
  return { root, preferences, i18n: followLanguage(MESSAGE_CATALOGS, preferences) }
}
