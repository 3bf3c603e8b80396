import { createServer, type IncomingMessage } from 'node:http'

const CALLBACK_PATH = '/oauth/callback'

interface Answer {
  status: number
  headers?: Record<string, string>
}

export interface LoopbackListener {
  redirectUri: string
  /** Stops accepting connections; an answer under way still reaches the browser. */
  close(): void
}

/**
 * Receives the browser's redirect at the end of a sign-in. The callback gets the full address and answers where to
 * send the browser next, or nothing when the redirect isn't one that is waited for.
 */
export async function startLoopbackListener(
  onCallback: (url: URL) => Promise<URL | undefined>,
): Promise<LoopbackListener> {
  const server = createServer(async (request, response) => {
    const answer = await answerTo(request).catch((): Answer => ({ status: 500 }))
    response.writeHead(answer.status, answer.headers).end()
  })
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(0, '127.0.0.1', resolve))
  const address = server.address()
  if (typeof address !== 'object' || !address) throw new Error('The loopback listener is not bound to a TCP port.')
  const redirectUri = `http://127.0.0.1:${address.port}${CALLBACK_PATH}`

  async function answerTo(request: IncomingMessage): Promise<Answer> {
    if (request.method !== 'GET') return { status: 405 }
    const url = new URL(request.url ?? '', redirectUri)
    if (url.origin + url.pathname !== redirectUri) return { status: 404 }
    const next = await onCallback(url)
    if (!next) return { status: 400 }
    return { status: 302, headers: { Location: next.href, 'Cache-Control': 'no-store', Connection: 'close' } }
  }

  return { redirectUri, close: () => void server.close() }
}
