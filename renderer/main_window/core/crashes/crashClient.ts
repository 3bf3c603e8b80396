import { addBreadcrumb, captureException, dedupeIntegration, init, linkedErrorsIntegration } from '@sentry/browser'
import { cleanReport } from '~/bridge/cleanReport.ts'
import { version } from '~/package.json'

init({
  dsn: import.meta.env.CRASH_REPORT_DSN,
  environment: 'production',
  // The receiver would note the user's address.
  dataCollection: { userInfo: false },
  release: `desktop@${version}`,
  // Only what is handed over is reported: what the page says on its own would hold addresses and the user's words.
  defaultIntegrations: false,
  integrations: [linkedErrorsIntegration(), dedupeIntegration()],
  beforeSend: cleanReport,
})

export { addBreadcrumb, captureException }
