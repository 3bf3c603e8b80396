import { channels } from '~/bridge/index.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import type { WindowManager } from '../windows/WindowManager.ts'
import type { UploadQueue } from './UploadQueue.ts'
import type { UploadTransport } from './UploadTransport.ts'

/** Progress comes with every chunk of every file; pages hear of it no more often than this. */
const BROADCAST_INTERVAL_MS = 100

interface Uploads {
  transport: UploadTransport
  uploads: UploadQueue
}

export function registerUploadChannels(
  router: IpcRouter,
  { transport, uploads }: Uploads,
  windows: Pick<WindowManager, 'broadcast'>,
): void {
  const channel = channels.uploads
  router.handle(channel.getJobs, () => [...uploads.getJobs()])
  router.handle(channel.resolveFile, (_, path) => transport.add(path))
  router.handle(channel.start, (_, request, jobId) => {
    // The page's copy of the source could name another size or type than the file has.
    uploads.start({ ...request, source: transport.get(request.source.id) }, jobId)
  })
  router.handle(channel.retry, (_, jobId) => uploads.retry(jobId))
  router.handle(channel.remove, (_, jobId) => uploads.remove(jobId))

  let pending: NodeJS.Timeout | undefined
  uploads.subscribe(() => {
    pending ??= setTimeout(() => {
      pending = undefined
      windows.broadcast(channel.onChange, [...uploads.getJobs()])
    }, BROADCAST_INTERVAL_MS)
  })
  uploads.onCreated((created) => windows.broadcast(channel.onCreated, created))
  uploads.onFailed((failure) => windows.broadcast(channel.onFailed, failure))
}
