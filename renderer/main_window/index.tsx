/*
 * Starts the main window: prepares the page, makes the stores, the API client and the router once,
 * and renders the app with them. One page-leave object ties several parts together: it is built on
 * the auth store, serves the client as both auth and fetch, is handed to fields for their unsaved
 * text, and saves those texts when the desktop asks.
 */
import '~/ui/base.css'
import { StrictMode } from 'react'
import { createRoot, type RootOptions } from 'react-dom/client'
import { createApiClient } from '~/api/index.ts'
import { Logger } from '~/bridge/logger.ts'
import { UnsavedTextContext } from '~/ui/field/unsavedText.ts'
import { App } from './App.tsx'
import { AuthStore } from './core/auth/AuthStore.ts'
import { PageLeave } from './core/auth/PageLeave.ts'
import { reportError } from './core/crashes/crashReports.ts'
import { UploadStore } from './core/desktop/UploadStore.ts'
import { startPage } from './core/startPage.ts'
import { createAppRouter } from './routes.tsx'

const logger = new Logger('pages')

/**
 * Serves errors that a boundary caught as well as uncaught ones, so both kinds are logged and
 * reported alike.
 */
const recordFailure: RootOptions['onCaughtError'] = (error) => {
  logger.error(error, 'A screen could not be drawn')
  reportError(error)
}

const { root, preferences, i18n } = startPage(desktop)
const authStore = new AuthStore(desktop.auth)
const pageLeave = new PageLeave(authStore)
// The desktop is answered only after the promise of saveTexts has resolved, not when saving
// begins.
desktop.app.onSaveTexts(() => void pageLeave.saveTexts().then(desktop.app.reportSaved))

createRoot(root, { onCaughtError: recordFailure, onUncaughtError: recordFailure }).render(
  <StrictMode>
    <UnsavedTextContext value={pageLeave.hold}>
      <App
        desktop={desktop}
        i18n={i18n}
        preferences={preferences}
        authStore={authStore}
        client={createApiClient(import.meta.env.API_URL, {
          credentials: 'omit',
          auth: pageLeave,
          fetch: pageLeave.fetch,
        })}
        uploadStore={new UploadStore(desktop.uploads)}
        router={createAppRouter()}
      />
    </UnsavedTextContext>
  </StrictMode>,
)
