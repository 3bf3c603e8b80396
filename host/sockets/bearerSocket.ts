import { WebSocket } from 'ws'
import type { TokenSource } from '~/api/client.ts'
import type { SocketFactory } from './ReconnectingSocket.ts'

/** Opens sockets that carry the user's access token. */
export const bearerSocket =
  (auth: Pick<TokenSource, 'getAccessToken'>): SocketFactory =>
  async (url) => {
    const token = await auth.getAccessToken()
    if (!token) throw new Error('No access token available for the WebSocket')
    // Audio doesn't get smaller by it, and each connection would keep its compressor's memory.
    return new WebSocket(url, { headers: { Authorization: `Bearer ${token}` }, perMessageDeflate: false })
  }
