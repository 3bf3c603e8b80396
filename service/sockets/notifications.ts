/*
 * Keeps the open notification sockets and passes messages both ways. New notifications are stored
 * first and then sent to the user's clients in that workspace, while clients report back which
 * ones were seen or read. The callback given to the constructor is called after each of these
 * changes to the data.
 */
import type { WebSocket } from 'ws'
import type { Id, InAppNotification, InAppNotificationData } from '~/api/records.ts'
import type { ServiceData } from '../data.ts'
import { addNotification } from '../notifications.ts'
import { isMember } from '../views/workspaces.ts'
import type { Connection } from './upgrade.ts'

type ClientEvent = { event: 'ping' } | { event: 'mark-seen' | 'mark-read'; ids: Id[] }

/** The in-app notifications' socket of each workspace and user. */
export class NotificationSockets {
  /**
   * The named group captures a single path segment, as the workspace id can't contain a slash.
   */
  readonly path = /^\/api\/workspaces\/(?<workspace_id>[^/]+)\/in-app-notifications\/ws$/
  readonly #connections = new Set<Connection>()
  readonly #data: ServiceData
  readonly #changed: () => void

  constructor(data: ServiceData, changed: () => void) {
    this.#data = data
    this.#changed = changed
  }

  accept(connection: Connection): void {
    this.#connections.add(connection)
    connection.socket.on('close', () => this.#connections.delete(connection))
    connection.socket.on('message', (text) => this.#receive(connection, JSON.parse(String(text)) as ClientEvent))
  }

  /** The open connections to a workspace. */
  connectionsTo(workspaceId: Id): WebSocket[] {
    return [...this.#connections].filter(({ path }) => path.workspace_id === workspaceId).map(({ socket }) => socket)
  }

  /** Cuts off whoever isn't in the workspace any more. */
  dropFormerMembers(): void {
    // Closing is enough: the handler set in accept takes the connection out of the set.
    for (const connection of this.#connections) {
      if (!isMember(connection, connection.path.workspace_id)) connection.socket.close()
    }
  }

  /** Makes a new notification for a user and tells every client of theirs. */
  notify(workspaceId: Id, userId: Id, data: InAppNotificationData): InAppNotification {
    const notification = addNotification(this.#data, workspaceId, userId, data)
    this.#changed()
    for (const { path, user, socket } of this.#connections) {
      // Someone with several tabs or devices has several connections here, and each gets the
      // message.
      if (path.workspace_id === workspaceId && user.id === userId) {
        socket.send(JSON.stringify({ event: 'notification-created', notification }))
      }
    }
    return notification
  }

  #receive({ socket, user, path }: Connection, message: ClientEvent): void {
    // Returns before the callback, since a ping changes no data.
    if (message.event === 'ping') return socket.send('{"event":"pong"}')
    for (const notification of this.#data.notifications) {
      const { workspace_id, user_id, id } = notification
      // Ids of other users or workspaces are passed over silently, so a client can mark only its
      // own notifications.
      if (workspace_id !== path.workspace_id || user_id !== user.id || !message.ids.includes(id)) continue
      // The two flags are independent: marking as read leaves has_seen as it was.
      notification[message.event === 'mark-seen' ? 'has_seen' : 'has_read'] = true
    }
    this.#changed()
  }
}
