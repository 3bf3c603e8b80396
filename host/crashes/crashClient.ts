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
import { cleanReport } from '~/bridge/cleanReport.ts'
import { CRASH_REPORT_DSN } from '../settings.ts'

init({
  dsn: CRASH_REPORT_DSN,
  environment: 'production',
  // The receiver would note the user's address.
  dataCollection: { userInfo: false },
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
  beforeSend: (event, { originalException }) => (isExpectedFailure(originalException) ? null : cleanReport(event)),
})

export { addBreadcrumb, captureException, flush }
