/*
 * Joins the pages to the server event hub: what a page sends is passed on with its workspace id,
 * and the hub's server and client events are broadcast to the windows.
 */
import { channels } from '~/bridge/index.ts'
import type { IpcRouter } from '../ipc/IpcRouter.ts'
import type { WindowManager } from '../windows/WindowManager.ts'
import type { ServerEventHub } from './ServerEventHub.ts'

export function registerNotificationChannels(router: IpcRouter, hub: ServerEventHub, windows: WindowManager): void {
  const channel = channels.notifications
  router.handle(channel.send, (_, workspaceId, event) => hub.send(workspaceId, event))
  hub.on('server', (event) => windows.broadcast(channel.onServerEvent, event))
  hub.on('client', (event) => windows.broadcast(channel.onClientEvent, event))
}
