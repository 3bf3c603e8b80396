import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type Electron from 'electron'
import { getMimeType } from 'hono/utils/mime'

async function readFileResponse(url: string): Promise<Response> {
  const file = fileURLToPath(url)
  const content = await readFile(file).catch((error: unknown) => {
    throw new Error('net::ERR_FILE_NOT_FOUND', { cause: error })
  })
  return new Response(new Uint8Array(content), {
    headers: { 'content-type': getMimeType(file) ?? 'application/octet-stream' },
  })
}

export const net = {
  fetch(input: string | Request, init?: RequestInit): Promise<Response> {
    const url = typeof input === 'string' ? input : input.url
    return url.startsWith('file:') ? readFileResponse(url) : fetch(input, init)
  },
} satisfies Partial<Electron.Net>
