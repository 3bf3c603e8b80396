/*
 * Decides over each WebSocket upgrade before the handshake: it finds the endpoint by path, plays
 * out an ordered fault, then checks the user and the membership. Only a request that passes all of
 * these becomes a socket and is handed to the endpoint's `accept`, together with its viewer, path
 * groups and query.
 */
import { STATUS_CODES, type IncomingMessage } from 'node:http'
import type { Http2SecureServer } from 'node:http2'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Id, User } from '~/api/records.ts'
import type { ServiceData } from '../data.ts'
import type { Faults } from '../faults.ts'
import type { Viewer } from '../views/viewer.ts'
import { isMember } from '../views/workspaces.ts'

export interface Connection extends Viewer {
  socket: WebSocket
  path: { workspace_id: Id; recording_id?: Id }
  query: URLSearchParams
}

interface Endpoint {
  /**
   * Tested and then executed for the same request, so it must not have the `g` flag, whose
   * remembered position would make the second match fail. Its named groups become
   * `Connection.path`.
   */
  path: RegExp
  accept(connection: Connection): void
}

export type Endpoints = Record<'notificationSocket' | 'recordingStream', Endpoint>

interface UpgradeOptions {
  data: ServiceData
  faults: Faults
  userOf(authorization: string | undefined): User | undefined
  endpoints: Endpoints
}

function refuse(socket: Duplex, status: number) {
  // An upgrade comes with a bare stream and no response object, so the status line and headers are
  // written by hand.
  socket.end(`HTTP/1.1 ${status} ${STATUS_CODES[status]}\r\nConnection: close\r\n\r\n`)
}

/** Lets members of a workspace open its sockets. Returns a function that cuts all connections. */
export function acceptSockets(
  server: Http2SecureServer,
  { data, faults, userOf, endpoints }: UpgradeOptions,
): () => void {
  const sockets = new WebSocketServer({ noServer: true })

  server.on('upgrade', async (request: IncomingMessage, raw: Duplex, head: Buffer) => {
    raw.on('error', () => {})
    const url = new URL(request.url!, `https://${request.headers.host}`)
    const [name, endpoint] = Object.entries(endpoints).find(([, { path }]) => path.test(url.pathname)) ?? []
    if (!name || !endpoint) return refuse(raw, 404)

    const fault = await faults.meet(name)
    // Leaves the stream open without any answer, so the client keeps waiting.
    if (fault?.hang) return
    if (fault?.close) return void raw.destroy()
    if (fault?.error) return refuse(raw, fault.error.status)

    const user = userOf(request.headers.authorization)
    if (!user) return refuse(raw, 401)
    const path = endpoint.path.exec(url.pathname)!.groups as Connection['path']
    const viewer: Viewer = { data, user, origin: url.origin }
    // Someone outside the workspace gets the same 404 as for an unknown path.
    if (!isMember(viewer, path.workspace_id)) return refuse(raw, 404)
    sockets.handleUpgrade(request, raw, head, (socket) => {
      socket.on('error', () => {})
      endpoint.accept({ ...viewer, socket, path, query: url.searchParams })
    })
  })

  return () => {
    for (const socket of sockets.clients) socket.terminate()
  }
}
