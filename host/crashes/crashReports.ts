import type { LogOptions } from '~/bridge/logger.ts'

type Breadcrumb = Parameters<NonNullable<LogOptions['addBreadcrumb']>>[0]

const LAST_REPORT_LIMIT_MS = 2_000

let start!: () => void
/** Loading the reporter takes as long as opening a window, so the first window comes before it. */
const client = new Promise<void>((resolve) => (start = resolve)).then(() => import('./crashClient.ts'))
// Without crash reports the application works all the same.
client.catch(() => {})

export const startCrashReports = (): void => start()

/** For a failure that ends the application, which waits for the report to leave. */
export async function reportLastFailure(error: unknown): Promise<void> {
  start()
  const { captureException, flush } = await client
  captureException(error)
  await flush(LAST_REPORT_LIMIT_MS)
}

export function addBreadcrumb(breadcrumb: Breadcrumb): void {
  const timestamp = Date.now() / 1000
  client.then(({ addBreadcrumb: add }) => add({ ...breadcrumb, timestamp })).catch(() => {})
}
