import { once } from 'node:events'
import { open, type FileHandle } from 'node:fs/promises'
import http, { type ClientRequest, type IncomingMessage } from 'node:http'
import https from 'node:https'
import { t } from '@lingui/core/macro'
import type { UploadSource } from '~/bridge/uploads.ts'
import { systemAgent } from '../systemAgent.ts'

const CHUNK_BYTES = 2 ** 20
/** How long no byte may move before the line counts as dead: nothing else would end the wait for an answer. */
const SILENCE_LIMIT_MS = 120_000

export interface PutOptions {
  /** Called with the number of bytes sent so far. */
  onProgress(sentBytes: number): void
  signal: AbortSignal
}

/** The line failed, not the file or the service. */
export class ConnectionError extends Error {}

type Announced = Pick<UploadSource, 'size' | 'mimeType'>

/** Sends a file of the size that was announced. The address is its own permission, so the request carries no token. */
export async function putFile(path: string, announced: Announced, url: string, options: PutOptions): Promise<void> {
  const file = await open(path).catch(failAsChanged)
  try {
    await checkSize(file, announced.size)
    await put(file, announced, url, options)
    // One that grew meanwhile has arrived without its end.
    await checkSize(file, announced.size)
  } finally {
    await file.close()
  }
}

async function put(file: FileHandle, { size, mimeType }: Announced, url: string, options: PutOptions): Promise<void> {
  const request = (url.startsWith('https:') ? https : http).request(url, {
    method: 'PUT',
    agent: systemAgent,
    headers: { 'Content-Type': mimeType, 'Content-Length': size },
    signal: options.signal,
    timeout: SILENCE_LIMIT_MS,
  })
  request.on('timeout', () => request.destroy(new Error('No byte has moved for too long')))
  // What fails is heard of below. Without a listener, an error after the answer would end the process.
  request.on('error', () => {})
  try {
    await Promise.all([acceptance(request), send(file, size, request, options.onProgress)])
  } catch (error) {
    request.destroy()
    throw error
  }
}

/** A refusal can come long before the file has been sent. */
async function acceptance(request: ClientRequest): Promise<void> {
  const [response] = (await once(request, 'response').catch(failAsConnection)) as [IncomingMessage]
  const { statusCode = 0 } = response
  if (statusCode < 200 || statusCode > 299) throw new Error(`Upload failed with status ${statusCode}`)
  response.resume()
  await once(response, 'end').catch(failAsConnection)
}

/** A stream would take a new piece of memory for each chunk, and hold many of them. */
async function send(
  file: FileHandle,
  size: number,
  request: ClientRequest,
  onProgress: PutOptions['onProgress'],
): Promise<void> {
  const buffer = Buffer.allocUnsafeSlow(CHUNK_BYTES)
  for (let sent = 0; sent < size;) {
    const chunk = await readChunk(file, buffer.subarray(0, size - sent), sent)
    await write(request, chunk)
    sent += chunk.length
    onProgress(sent)
  }
  request.end()
}

async function readChunk(file: FileHandle, chunk: Buffer, start: number): Promise<Buffer> {
  for (let filled = 0; filled < chunk.length;) {
    const { bytesRead } = await file.read(chunk, filled, chunk.length - filled, start + filled).catch(failAsChanged)
    if (!bytesRead) failAsChanged()
    filled += bytesRead
  }
  return chunk
}

const write = (request: ClientRequest, chunk: Buffer) =>
  new Promise<void>((resolve, reject) => {
    request.write(chunk, (error) => (error ? reject(error) : resolve()))
  }).catch(failAsConnection)

async function checkSize(file: FileHandle, announced: number): Promise<void> {
  if ((await file.stat()).size !== announced) failAsChanged()
}

function failAsChanged(cause?: unknown): never {
  throw new Error(t`This file was moved or changed after you chose it. Choose it again to upload it.`, { cause })
}

function failAsConnection(cause: Error): never {
  throw new ConnectionError(cause.message, { cause })
}
