import {
  addBreadcrumb,
  captureException,
  childProcessIntegration,
  electronContextIntegration,
  eventFiltersIntegration,
  flush,
  init,
  IPCMode,
  linkedErrorsIntegration,
  normalizePathsIntegration,
  onUncaughtExceptionIntegration,
  onUnhandledRejectionIntegration,
  sentryMinidumpIntegration,
} from '@sentry/electron/main'
import { app } from 'electron'
import { isExpectedFailure } from '~/api/errors.ts'
import { CRASH_REPORT_DSN } from '../settings.ts'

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
  beforeSend: (event, { originalException }) => (isExpectedFailure(originalException) ? null : event),
})

export { addBreadcrumb, captureException, flush }
