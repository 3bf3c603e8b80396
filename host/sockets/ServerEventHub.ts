import { EventEmitter } from 'node:events'
import type { ApiClient } from '~/api/client.ts'
import { api } from '~/api/endpoints.ts'
import type { Id } from '~/api/records.ts'
import { Logger } from '~/bridge/logger.ts'
import type { ClientEvent, ServerEvent, WorkspaceSocketEvent } from '~/bridge/notifications.ts'
import { limitRequest } from '../limitRequest.ts'
import { bearerSocket, type SocketTokens } from './bearerSocket.ts'
import { ReconnectingSocket } from './ReconnectingSocket.ts'

const RETRY_MS = 30_000

const logger = new Logger('notifications')

interface Options {
  apiUrl: string
  auth: SocketTokens
  client: ApiClient
}

interface Events {
  server: [WorkspaceSocketEvent<ServerEvent>]
  client: [WorkspaceSocketEvent<ClientEvent>]
}

/** One socket for each workspace of the user, which brings notifications and takes the marks on them. */
export class ServerEventHub extends EventEmitter<Events> {
  readonly #options: Options
  readonly #sockets = new Map<Id, ReconnectingSocket>()
  /** Raised when everything is closed, to void a list of workspaces that was asked for before. */
  #generation = 0
  #retryTimer: NodeJS.Timeout | undefined

  constructor(options: Options) {
    super()
    this.#options = options
  }

  async connectAll(): Promise<void> {
    const generation = this.#generation
    const { client } = this.#options
    const { data: workspaces, error } = await api.listWorkspaces({ client, signal: limitRequest() })
    if (generation !== this.#generation) return
    if (workspaces) {
      for (const { id } of workspaces) this.connect(id)
    } else {
      logger.error(error, 'Workspaces could not be listed')
      this.#retryTimer = setTimeout(() => void this.connectAll(), RETRY_MS)
    }
  }

  connect(workspaceId: Id): void {
    if (this.#sockets.has(workspaceId)) return
    const url = new URL(
      `/api/workspaces/${encodeURIComponent(workspaceId)}/in-app-notifications/ws`,
      this.#options.apiUrl,
    )
    url.protocol = url.protocol === 'https:' ? 'wss:' : 'ws:'
    const onMissing = () => void this.#closeWhenLeft(workspaceId)
    const socket = new ReconnectingSocket(url.href, bearerSocket(this.#options.auth, onMissing))
    this.#sockets.set(workspaceId, socket)
    socket.onOpen(() => this.emit('server', { workspaceId, event: { event: 'connected' } }))
    socket.onMessage((event) => this.emit('server', { workspaceId, event: event as ServerEvent }))
    socket.connect()
  }

  /** Every window hears of what was sent, the sender's included, so that all show the same marks. */
  send(workspaceId: Id, event: ClientEvent): void {
    if (this.#sockets.get(workspaceId)?.sendJSON(event)) this.emit('client', { workspaceId, event })
  }

  /** The service lets nobody in who has left the workspace, and trying on would never end. */
  async #closeWhenLeft(workspaceId: Id): Promise<void> {
    const socket = this.#sockets.get(workspaceId)
    const { data: workspaces } = await api.listWorkspaces({ client: this.#options.client, signal: limitRequest() })
    if (!workspaces || workspaces.some(({ id }) => id === workspaceId)) return
    socket?.close()
    if (socket === this.#sockets.get(workspaceId)) this.#sockets.delete(workspaceId)
  }

  closeAll(): void {
    this.#generation += 1
    clearTimeout(this.#retryTimer)
    for (const socket of this.#sockets.values()) socket.close()
    this.#sockets.clear()
  }
}
