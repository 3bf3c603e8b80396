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

/** Answers the page origin from the folder of built pages. */
export function serveAppProtocol(folder: string): void {
  const notFound = () => new Response(null, { status: 404 })

  protocol.handle(APP_SCHEME, async (request) => {
    const file = findPageFile(folder, request.url)
    const answer = file ? await net.fetch(pathToFileURL(file).href).catch(notFound) : notFound()
    const headers = new Headers(answer.headers)
    headers.set('Content-Security-Policy', CONTENT_SECURITY_POLICY)
    return new Response(answer.body, { status: answer.status, headers })
  })
}
