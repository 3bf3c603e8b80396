import { readFileSync } from 'node:fs'
import { createSecureServer, type Http2ServerRequest, type Http2ServerResponse } from 'node:http2'
import type { AddressInfo } from 'node:net'
import { text } from 'node:stream/consumers'
import { certificateHash } from './certificateHash.ts'
import type { PageServer } from './chromium.ts'
import { options } from './options.ts'
import { answerQuestion } from './pageChannel.ts'
import { toAppUrl } from './pageOrigin.ts'

type Handler = (request: Request) => Response | Promise<Response>

/** Pages may open no windows themselves: the browser tells of the attempt and the application decides. */
const NO_WINDOWS = 'sandbox allow-scripts allow-same-origin allow-forms allow-modals allow-downloads'
const QUESTION_PATH = '/.runtime/'

const handlers = new Map<string, Handler>()
let begin: () => void
/**
 * A promise runs its function at once, so `begin` is set before `startPageServer` can hand it out.
 */
const begun = new Promise<void>((resolve) => (begin = resolve))

export const handleScheme = (scheme: string, handler: Handler): void => void handlers.set(scheme, handler)
export const questionUrl = (secret: string): string => QUESTION_PATH + secret

async function respond(request: Http2ServerRequest, response: Http2ServerResponse): Promise<void> {
  const url = new URL(toAppUrl(`https://tavrin${request.url}`))
  await begun
  // The handler learns only the address and the method; the browser's headers and body are not
  // passed on.
  const answer = await handlers.get(url.protocol.slice(0, -1))?.(new Request(url, { method: request.method }))
  if (!answer) return void response.writeHead(404).end()

  const headers: Record<string, string | string[]> = Object.fromEntries(answer.headers)
  const policy = answer.headers.get('content-security-policy')
  // An array sends two separate headers. The browser enforces both policies, so the handler's own
  // can't lift the sandbox.
  headers['content-security-policy'] = policy ? [policy, NO_WINDOWS] : NO_WINDOWS
  // Reading the whole content before any header goes out means that a failure here can still
  // become a 500.
  const content = Buffer.from(await answer.arrayBuffer())
  response.writeHead(answer.status, headers)
  response.end(content)
}

/** Serves the pages' origin to the browser, which is told to find it here. */
export async function startPageServer(): Promise<PageServer> {
  const cert = readFileSync(options.certificate.cert)
  const server = createSecureServer({ cert, key: readFileSync(options.certificate.key), allowHTTP1: true })
  server.on('request', (request: Http2ServerRequest, response: Http2ServerResponse) => {
    const answering = request.url.startsWith(QUESTION_PATH)
      ? text(request).then((body) => {
          const answer = answerQuestion(request.url.slice(QUESTION_PATH.length), body)
          // Only `undefined` means that no channel has this secret; an empty answer would still be
          // a 200.
          response.writeHead(answer === undefined ? 404 : 200).end(answer ?? '')
        })
      : respond(request, response)
    answering.catch((error: unknown) => {
      console.error(error)
      if (!response.headersSent) response.writeHead(500)
      response.end()
    })
  })
  // Node takes long over its first answer of all, and has the time while the browser starts.
  void new Response('', { headers: { 'content-type': 'text/plain' } }).arrayBuffer()
  // It alone must not keep the process alive.
  server.unref()
  // Port 0 lets the system pick a free port, which is known only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return { port: (server.address() as AddressInfo).port, certificateHash: certificateHash(cert), begin }
}
