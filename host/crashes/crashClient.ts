import {
  addBreadcrumb,
  childProcessIntegration,
  electronContextIntegration,
  eventFiltersIntegration,
  init,
  IPCMode,
  linkedErrorsIntegration,
  normalizePathsIntegration,
  onUncaughtExceptionIntegration,
  onUnhandledRejectionIntegration,
  sentryMinidumpIntegration,
} from '@sentry/electron/main'
import { app } from 'electron'
import { asksForCalendar } from '~/api/errors.ts'
import { CRASH_REPORT_DSN } from '../settings.ts'

const isAborted = (error: unknown) => error instanceof Error && error.name === 'AbortError'

init({
  dsn: CRASH_REPORT_DSN,
  environment: 'production',
  release: `desktop@${app.getVersion()}`,
  // The pages report for themselves.
  ipcMode: IPCMode.Classic,
  // Crashes and what explains them. The rest of the defaults would collect addresses and the user's data.
  defaultIntegrations: false,
  // It would rewrite modules to measure them.
  enableRuntimeChannelInjection: false,
  integrations: [
    sentryMinidumpIntegration(),
    onUncaughtExceptionIntegration(),
    onUnhandledRejectionIntegration(),
    childProcessIntegration(),
    electronContextIntegration(),
    eventFiltersIntegration(),
    linkedErrorsIntegration(),
    normalizePathsIntegration(),
  ],
  beforeSend: (event, { originalException }) =>
    isAborted(originalException) || asksForCalendar(originalException) ? null : event,
})

export { addBreadcrumb }
