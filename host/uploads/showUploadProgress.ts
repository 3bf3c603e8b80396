import { BrowserWindow } from 'electron'
import type { UploadJob } from '~/bridge/uploads.ts'
import type { UploadQueue } from './UploadQueue.ts'

/** How far all running uploads together are, in whole percent; null when none has anything to send. */
export function uploadPercentage(jobs: readonly UploadJob[]): number | null {
  let uploaded = 0
  let total = 0
  for (const { state, request } of jobs) {
    if (state.status !== 'uploading') continue
    uploaded += state.uploadedBytes
    total += request.source.size
  }
  return total ? Math.floor((uploaded / total) * 100) : null
}

/** In the dock and the taskbar. */
export function showUploadProgress(uploads: Pick<UploadQueue, 'subscribe'>): void {
  let shown: number | null = null
  uploads.subscribe((jobs) => {
    const percentage = uploadPercentage(jobs)
    if (percentage === shown) return
    shown = percentage
    // A negative value takes the bar away.
    for (const window of BrowserWindow.getAllWindows())
      window.setProgressBar(percentage === null ? -1 : percentage / 100)
  })
}
