/*
 * Puts the real App together over a fake desktop and a given client, and hands back the screen,
 * the router, the host and the recorded analytics calls. The sign-in status and the address are
 * set before the stores and the router are created, so these find them whenever they first look.
 */
import { MESSAGE_CATALOGS } from 'virtual:catalogues/pages'
import { cleanup, render } from 'vitest-browser-react'
import type { ApiClient } from '~/api/index.ts'
import type { AuthStatus } from '~/bridge/index.ts'
import { App } from './App.tsx'
import { createAnalytics } from './core/analytics/analytics.ts'
import { AnalyticsContext } from './core/analytics/useAnalytics.ts'
import { AuthStore } from './core/auth/AuthStore.ts'
import { PreferencesStore } from './core/desktop/PreferencesStore.ts'
import { UploadStore } from './core/desktop/UploadStore.ts'
import { followLanguage } from './core/locale/locale.ts'
import { createFakeDesktop, type FakeHost } from './core/testing/fakeDesktop.ts'
import { createAppRouter } from './routes.tsx'

interface TestAppOptions {
  client: ApiClient
  path?: string
  status?: AuthStatus
  host?: FakeHost
}

/** The whole page over a fake host and service, for tests of what only shows when everything is put together. */
export async function renderApp({
  client,
  path = '/',
  status = 'signedIn',
  host = createFakeDesktop(),
}: TestAppOptions) {
  const { desktop } = host
  host.request('auth', 'getStatus').mockResolvedValue(status)
  const preferences = new PreferencesStore(desktop.preferences)
  history.replaceState(null, '', path)
  const router = createAppRouter()
  // One entry for each analytics call, its name first: capture('a', 1) is kept as ['capture', 'a',
  // 1].
  const events: unknown[][] = []
  const record =
    (name: string) =>
    (...values: unknown[]) =>
      void events.push([name, ...values])
  const analytics = createAnalytics({
    capture: record('capture'),
    identify: record('identify'),
    group: record('group'),
    reset: record('reset'),
  })
  const screen = await render(
    <AnalyticsContext value={analytics}>
      <App
        desktop={desktop}
        i18n={followLanguage(MESSAGE_CATALOGS, preferences)}
        preferences={preferences}
        authStore={new AuthStore(desktop.auth)}
        client={client}
        uploadStore={new UploadStore(desktop.uploads)}
        router={router}
      />
    </AnalyticsContext>,
  )
  return { screen, router, host, events }
}

/** Ends the page as a crash does, of which none of its editors hears. What follows is the window's next page. */
export async function crashPage(): Promise<void> {
  // Taken before the cleanup, because editors that unmount may still save or remove their drafts.
  // Clearing first and then putting the copy back undoes both, as keys added during the cleanup go
  // too.
  const left = Object.entries(localStorage)
  await cleanup()
  localStorage.clear()
  for (const [key, value] of left) localStorage.setItem(key, value)
}
