/*
 * Reads `file:` addresses from disk and sends other requests to the network, through the
 * configured proxy or, without one, with the global `fetch`. Whichever way is taken, the caller
 * gets a promise of a `Response`.
 */
import { readFile } from 'node:fs/promises'
import { request, type RequestOptions } from 'node:https'
import { fileURLToPath } from 'node:url'
import type Electron from 'electron'
import { getMimeType } from 'hono/utils/mime'
import { options } from './options.ts'

async function readFileResponse(url: string): Promise<Response> {
  const file = fileURLToPath(url)
  const content = await readFile(file).catch((error: unknown) => {
    // Whatever stopped the read, the caller sees this one message; the real error stays in
    // `cause`.
    throw new Error('net::ERR_FILE_NOT_FOUND', { cause: error })
  })
  return new Response(new Uint8Array(content), {
    headers: { 'content-type': getMimeType(file) ?? 'application/octet-stream' },
  })
}

/** Node's own fetch knows no proxy. */
async function fetchThroughProxy(input: string | Request, init?: RequestInit): Promise<Response> {
  const { fetch: fetchBy, ProxyAgent } = await import('undici')
  const dispatcher = new ProxyAgent(`http://${options.proxy}`)
  // Merges `input` and `init` into one request, whose plain parts are then handed to undici, as
  // its `fetch` need not accept another implementation's `Request`.
  const request = new Request(input, init)
  const { url, method, redirect, signal } = request
  // The body is read whole into memory first, as a stream would need further options; a request
  // without one keeps `null`.
  const body = request.body && (await request.arrayBuffer())
  const headers = [...request.headers] as [string, string][]
  return (await fetchBy(url, { method, headers, body, redirect, signal, dispatcher })) as unknown as Response
}

export const net = {
  fetch(input: string | Request, init?: RequestInit): Promise<Response> {
    const url = typeof input === 'string' ? input : input.url
    if (url.startsWith('file:')) return readFileResponse(url)
    return options.proxy ? fetchThroughProxy(input, init) : fetch(input, init)
  },
  /** Only crash reports go this way. */
  request: (address) => request(address as RequestOptions) as unknown as Electron.ClientRequest,
} satisfies Partial<Electron.Net>
