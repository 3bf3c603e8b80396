import type { Id, InAppNotification } from '~/api/records.ts'
import { listener, request } from './channel.ts'

export type ServerEvent =
  | { event: 'notification-created'; notification: InAppNotification }
  /** Comes from the host, whenever the line is there again: nobody tells what happened before. */
  | { event: 'connected' }
export type ClientEvent = { event: 'mark-seen' | 'mark-read'; ids: Id[] }

export interface WorkspaceSocketEvent<Event = ServerEvent | ClientEvent> {
  workspaceId: Id
  event: Event
}

export const notifications = {
  onServerEvent: listener<WorkspaceSocketEvent<ServerEvent>>('notifications:server-event'),
  send: request<[workspaceId: Id, event: ClientEvent]>('notifications:send'),
  /** What any window has sent, this one included. */
  onClientEvent: listener<WorkspaceSocketEvent<ClientEvent>>('notifications:client-event'),
}
