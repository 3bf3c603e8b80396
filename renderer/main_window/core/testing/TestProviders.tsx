/*
 * Wraps the tested component in the contexts that the pages' code reads, fed by a fake host and a
 * given API client. The stores are built from the host's `desktop`, so a test steers them through
 * that host.
 */
import { useEffect, useState, type ReactNode } from 'react'
import { i18n } from '@lingui/core'
import { I18nProvider } from '@lingui/react'
import type { ApiClient } from '~/api/index.ts'
import { pressOnce } from '~/ui/focus/pressOnce.ts'
import { returnLostFocus } from '~/ui/focus/returnLostFocus.ts'
import { ToastProvider } from '~/ui/toast/ToastProvider.tsx'
import { AuthStore } from '../auth/AuthStore.ts'
import { AuthStoreProvider } from '../auth/context.tsx'
import { DesktopAppContext, DesktopPreferencesContext } from '../desktop/contexts.ts'
import { PreferencesStore } from '../desktop/PreferencesStore.ts'
import { ErrorTexts } from '../errors/ErrorTexts.tsx'
import { loadAndActivate } from '../locale/locale.ts'
import { ApiProvider } from '../query/ApiProvider.tsx'
import type { FakeHost } from './fakeDesktop.ts'

// Runs once on import, before anything renders. With empty catalogues Lingui falls back to the
// source text of each message.
loadAndActivate({ en: {}, vi: {} })

/** What a single component or hook of the pages needs around it; texts show as their English source. */
export function TestProviders({ host, client, children }: { host: FakeHost; client: ApiClient; children: ReactNode }) {
  const { desktop } = host
  // Given directly as the effect, so a cleanup function it returns runs when the test's tree
  // unmounts.
  useEffect(returnLostFocus, [])
  useEffect(pressOnce, [])
  // Made in a state initialiser, so a rerender keeps the store and its contents; a new one each
  // time would change the context value under the component.
  const [preferences] = useState(() => new PreferencesStore(desktop.preferences))
  const [authStore] = useState(() => new AuthStore(desktop.auth))
  return (
    <DesktopAppContext value={desktop.app}>
      <I18nProvider i18n={i18n}>
        <ErrorTexts>
          <DesktopPreferencesContext value={preferences}>
            <AuthStoreProvider store={authStore}>
              <ApiProvider client={client}>
                <ToastProvider>{children}</ToastProvider>
              </ApiProvider>
            </AuthStoreProvider>
          </DesktopPreferencesContext>
        </ErrorTexts>
      </I18nProvider>
    </DesktopAppContext>
  )
}
