import path from 'node:path'
import { pathToFileURL } from 'node:url'
import { net, protocol } from 'electron'
import { APP_SCHEME, isAppUrl } from './appOrigin.ts'

const CONTENT_SECURITY_POLICY =
  "default-src 'self'; script-src 'self'; style-src 'self' 'unsafe-inline'; img-src 'self' data: blob: https:; " +
  "media-src 'self' blob: https:; font-src 'self' data:; connect-src 'self' https: wss:; object-src 'none'; " +
  "base-uri 'none'; frame-ancestors 'none'"

/** Must be called before the runtime is ready. */
export function registerAppScheme(): void {
  protocol.registerSchemesAsPrivileged([
    // With the code cache a page's scripts are compiled once and not at every start.
    { scheme: APP_SCHEME, privileges: { standard: true, secure: true, supportFetchAPI: true, codeCache: true } },
  ])
}

/** The file that an address stands for, or null when it lies outside the page folder. */
export function findPageFile(folder: string, address: string): string | null {
  if (!isAppUrl(address)) return null
  let location
  try {
    location = path.join(folder, decodeURIComponent(new URL(address).pathname))
  } catch {
    return null
  }
  const inside = path.relative(folder, location)
  if (inside.startsWith('..') || path.isAbsolute(inside)) return null
  // The pages' own routes have no extension.
  return path.extname(location) ? location : path.join(folder, 'index.html')
}

const ANY_FOLDER = path.resolve('/pages')

/** Whether an address is one of the pages' own routes, and not that of a file beside them, or of nothing. */
export const isRoute = (address: string) => findPageFile(ANY_FOLDER, address) === path.join(ANY_FOLDER, 'index.html')

/** The development server that a start from a checkout names. Other builds hold none of this. */
const devServer = import.meta.env.SERVED_PAGES ? process.env.TAVRIN_PAGES : undefined

/** Its pages hold an inline script, and hear of changes over a socket. */
const developmentPolicy = (server: string) =>
  CONTENT_SECURITY_POLICY.replace("script-src 'self'", "$& 'nonce-dev'").replace(
    'connect-src',
    `$& ${server.replace('http', 'ws')}`,
  )

async function askDevServer(server: string, address: string): Promise<Response> {
  const { pathname, search } = new URL(address)
  const isRoute = !path.extname(pathname) && !/^\/(@|node_modules\/)/.test(pathname)
  // Packing and unpacking takes longer than handing over.
  const headers = { 'Accept-Encoding': 'identity' }
  const answer = await net.fetch(server + (isRoute ? '/index.html' : pathname + search), { headers })
  return new Response(answer.body, {
    status: answer.status,
    headers: {
      'Content-Type': answer.headers.get('Content-Type') ?? '',
      'Cache-Control': answer.headers.get('Cache-Control') ?? '',
      'Content-Security-Policy': developmentPolicy(server),
    },
  })
}

/** Answers the page origin from the folder of built pages. */
export function serveAppProtocol(folder: string): void {
  if (devServer) return protocol.handle(APP_SCHEME, ({ url }) => askDevServer(devServer, url))
  const notFound = () => new Response(null, { status: 404 })

  protocol.handle(APP_SCHEME, async (request) => {
    const file = findPageFile(folder, request.url)
    const answer = file ? await net.fetch(pathToFileURL(file).href).catch(notFound) : notFound()
    const headers = new Headers(answer.headers)
    headers.set('Content-Security-Policy', CONTENT_SECURITY_POLICY)
    return new Response(answer.body, { status: answer.status, headers })
  })
}
