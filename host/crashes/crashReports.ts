import type { LogOptions } from '~/bridge/logger.ts'

type Breadcrumb = Parameters<NonNullable<LogOptions['addBreadcrumb']>>[0]

let start!: () => void
/** Loading the reporter takes as long as opening a window, so the first window comes before it. */
const client = new Promise<void>((resolve) => (start = resolve)).then(() => import('./crashClient.ts'))
// Without crash reports the application works all the same.
client.catch(() => {})

export const startCrashReports = (): void => start()

export function addBreadcrumb(breadcrumb: Breadcrumb): void {
  const timestamp = Date.now() / 1000
  client.then(({ addBreadcrumb: add }) => add({ ...breadcrumb, timestamp })).catch(() => {})
}
