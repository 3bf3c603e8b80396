import { WebSocket } from 'ws'
import type { TokenSource } from '~/api/client.ts'
import { systemAgent } from '../systemAgent.ts'
import type { SocketFactory } from './ReconnectingSocket.ts'

export type SocketTokens = Pick<TokenSource, 'getAccessToken' | 'recoverAccessToken'>

interface BearerSocketFactory extends SocketFactory {
  /** The service has refused the last socket's token: the next one gets another. */
  refuseToken(): void
}

/** Opens sockets that carry the user's access token. `onMissing` hears that there is nothing for this user at the address. */
export function bearerSocket(auth: SocketTokens, onMissing?: () => void): BearerSocketFactory {
  let token: string | null = null
  let refused = false

  async function open(url: string): Promise<WebSocket> {
    token = token && refused ? await auth.recoverAccessToken(token) : await auth.getAccessToken()
    refused = false
    if (!token) throw new Error('No access token available for the WebSocket')
    return new WebSocket(url, {
      agent: systemAgent,
      headers: { Authorization: `Bearer ${token}` },
      // Audio doesn't get smaller by it, and each connection would keep its compressor's memory.
      perMessageDeflate: false,
      finishRequest(request) {
        request.on('response', ({ statusCode }) => {
          if (statusCode === 401) refused = true
          if (statusCode === 403 || statusCode === 404) onMissing?.()
        })
        request.end()
      },
    })
  }
  return Object.assign(open, { refuseToken: () => void (refused = true) })
}
