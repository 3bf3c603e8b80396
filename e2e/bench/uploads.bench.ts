/*
 * Measures uploading a file of 2 GB: how far the host's memory rises, and how the rate compares
 * with a bare PUT. A storage process takes both kinds of upload, reports size and duration, and
 * answers 503, after which the test can press Retry to send the file again. The client is led
 * there by a prepared answer to createUserUpload. Memory is read after the first upload, before
 * the rounds that compare rates.
 */
import { fork, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { request } from 'node:http'
import path from 'node:path'
import { expect, test } from 'vitest'
import { startClient, type Client } from '../harness/index.ts'
import { uploadFile } from '../uploadFile.ts'
import { figure, median } from './figure.ts'

declare global {
  // Lives in the host: watchMemory sets it there, and the test reads it back through client.run.
  var peakMemory: number
}

const SIZE = 2 ** 31
const MB = 2 ** 20
const ROUNDS = 7

test('uploading a file of 2 GB', async () => {
  const storage = fork(path.join(import.meta.dirname, 'storage.mjs'))
  const [port] = (await once(storage, 'message')) as [number]
  const url = `http://127.0.0.1:${port}/`
  // Packaged, it keeps its log to itself.
  const client = await startClient({ packaged: true })
  const page = await client.signIn()
  await page.waitForURL('**/senna')
  await client.openLink('com.tavrinhq.desktop://senna/recordings')
  const address = { upload_url: url, storage_object_id: 'elsewhere' }
  // The answer is needed eight times, for the first upload and for seven retries.
  client.service.faults.add('createUserUpload', { error: { status: 200, body: address as never }, times: ROUNDS + 1 })

  const idle = await watchMemory(client)
  // Called before the upload begins, received is already listening when the report comes. The
  // rounds below keep to the same order for the client's own uploads.
  const first = received(storage)
  await uploadFile(page, 'Talk', SIZE)
  await first
  const added = ((await client.run(() => globalThis.peakMemory)) - idle) / MB

  const ratios: number[] = []
  for (let round = 0; round < ROUNDS; round += 1) {
    void putBare(url)
    const bare = await received(storage)
    const own = received(storage)
    await page.getByRole('button', { name: 'Retry' }).click()
    // The durations are taken in the storage process. The bare one divided by the client's gives
    // the client's rate as a share of the bare one.
    ratios.push(bare / (await own))
  }
  storage.kill()

  figure('Memory while 2 GB are uploaded, above idle', added, { atMost: 32, unit: 'MB', digits: 0 })
  figure("Upload, over a bare PUT's rate", median(ratios), { atLeast: 0.7 })
})

/** How long the next file takes to arrive. */
async function received(storage: ChildProcess): Promise<number> {
  const [{ bytes, duration }] = (await once(storage, 'message')) as [{ bytes: number; duration: number }]
  // An upload cut short would look fast, so the full size is required before its duration counts.
  expect(bytes).toBe(SIZE)
  return duration
}

async function putBare(url: string): Promise<void> {
  const put = request(url, { method: 'PUT', headers: { 'Content-Length': SIZE } })
  put.on('response', (response) => response.resume())
  const chunk = Buffer.alloc(65_536, 1)
  // When write returns false its buffer is full, and waiting for the drain keeps 2 GB from
  // gathering in memory. SIZE is exactly 32,768 chunks, so the bytes sent match Content-Length.
  for (let sent = 0; sent < SIZE; sent += chunk.length) if (!put.write(chunk)) await once(put, 'drain')
  put.end()
}

/** Has the host remember the most memory that it ever holds from now on, and tells what it holds now. */
const watchMemory = (client: Client) =>
  client.run(() => {
    const read = () => process.memoryUsage().rss
    globalThis.peakMemory = read()
    // Sampling every 10 ms catches peaks that have passed by the time the upload ends, though a
    // shorter one may slip between two readings.
    setInterval(() => (globalThis.peakMemory = Math.max(globalThis.peakMemory, read())), 10)
    return globalThis.peakMemory
  })
