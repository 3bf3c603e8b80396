import { isApiError, isExpectedFailure } from '~/api/index.ts'
import { Logger, redactLogText, type LogOptions } from '~/bridge/logger.ts'

type Breadcrumb = Parameters<NonNullable<LogOptions['addBreadcrumb']>>[0]

type Tags = Record<string, string | undefined>

const logger = new Logger('pages')
const KEPT_BREADCRUMBS = 100
const breadcrumbs: (Breadcrumb & { timestamp: number })[] = []

/** Kept here until there is something to report. */
export function addBreadcrumb(breadcrumb: Breadcrumb): void {
  breadcrumbs.push({ ...breadcrumb, timestamp: Date.now() / 1000 })
  if (breadcrumbs.length > KEPT_BREADCRUMBS) breadcrumbs.shift()
}

/** The service's refusals aren't error objects, and hold values that the user has typed. */
function asException(error: unknown): unknown {
  if (!isApiError(error)) return error
  const exception = new Error(redactLogText(error.message))
  exception.name = error.business_code ?? error.code
  return exception
}

async function send(error: unknown, tags: Tags | undefined): Promise<void> {
  const client = await import('./crashClient.ts')
  for (const breadcrumb of breadcrumbs.splice(0)) client.addBreadcrumb(breadcrumb)
  client.captureException(asException(error), { tags })
}

/** Sends an unexpected failure to the crash reporter, which is loaded with the first. */
export function reportError(error: unknown, tags?: Tags): void {
  // A reporter that can't be loaded would otherwise have its own failure to report, for ever.
  if (!isExpectedFailure(error)) send(error, tags).catch(() => {})
}

/** Records what nothing in the page has caught. */
export function watchUncaughtErrors(): void {
  const record = (error: unknown) => {
    logger.error(error, 'Uncaught error')
    reportError(error)
  }
  addEventListener('error', ({ error, message }) => {
    // So the browser tells that a layout takes another frame, which harms nobody.
    if (!message.startsWith('ResizeObserver loop')) record(error ?? new Error(message))
  })
  addEventListener('unhandledrejection', ({ reason }) => record(reason))
}
