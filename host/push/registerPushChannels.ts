/*
 * Offers the push registrar to the pages over IPC. Availability is answered synchronously,
 * registering and unregistering through promises.
 */
import { channels } from '~/bridge/index.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import type { PushRegistrar } from './PushRegistrar.ts'

export function registerPushChannels(router: IpcRouter, push: PushRegistrar): void {
  router.handleSync(channels.push.available, () => push.available)
  router.handle(channels.push.register, () => push.register())
  router.handle(channels.push.unregister, () => push.unregister())
}
