/*
 * Proves that recording and uploading work where the proxy is the one way out. A small proxy runs
 * in the test process, and a script loaded into the host breaks off other connections. The proxy
 * must listen before that script is written, because its port is part of the text.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { connect, type AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { startClient } from './harness/index.ts'
import { uploadFile } from './uploadFile.ts'

const WAIT = { timeout: 30_000 }
const folder = mkdtempSync(path.join(tmpdir(), 'tavrin-proxy-'))
/**
 * The script lets through local sockets, which have a path, and the proxy's port. It takes the
 * options both from an array, as net.connect passes them, and from plain arguments.
 */
const onlyByProxy = path.join(folder, 'only-by-proxy.cjs')

/** A company's proxy, which connects to wherever it is asked. */
const proxy = createServer().on('connect', ({ url = '' }, socket) => {
  // A tunnel is asked for as host and port, so "localhost:8443" gives 8443. The host is ignored,
  // as everything runs on this machine.
  const target = connect(Number(url.split(':')[1]), '127.0.0.1', () => {
    socket.write('HTTP/1.1 200 Connection established\r\n\r\n')
    target.pipe(socket).pipe(target)
  })
  // An error event without a listener would be thrown and end the test run.
  for (const end of [socket, target]) end.on('error', () => {})
  socket.on('close', () => target.destroy())
  target.on('close', () => socket.destroy())
})
let port: number

beforeAll(async () => {
  await new Promise<void>((resolve) => proxy.listen(0, '127.0.0.1', resolve))
  port = (proxy.address() as AddressInfo).port
  // As a company's firewall would, keeps the host from connecting to anything else.
  writeFileSync(
    onlyByProxy,
    `const { Socket } = require('node:net')
    const { connect } = Socket.prototype
    Socket.prototype.connect = function (...args) {
      const [options] = Array.isArray(args[0]) ? args[0] : args
      if (options.path || Number(options.port) === ${port}) return connect.apply(this, args)
      process.nextTick(() => this.destroy(new Error('Blocked by the firewall')))
      return this
    }`,
  )
})
afterAll(() => {
  proxy.close()
  rmSync(folder, { recursive: true })
})

test('behind a proxy a meeting is recorded and a file arrives', async () => {
  const client = await startClient({
    platform: 'darwin',
    proxy: `127.0.0.1:${port}`,
    env: { TAVRIN_CAPTURE: 'counter', NODE_OPTIONS: `--require ${onlyByProxy}` },
  })
  const page = await client.signIn()
  await page.waitForURL('**/senna')
  const started = await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Talk', calendarEvent: null }),
  )
  // Shows the whole answer, which tells why it didn't start.
  if (started.type !== 'started') throw new Error(JSON.stringify(started))
  await expect.poll(() => client.service.streams.received(started.recording.id).length, WAIT).toBeGreaterThan(50_000)
  await page.evaluate(() => desktop.recorder.end())

  await client.openLink('com.tavrinhq.desktop://senna/recordings')
  await page.waitForURL('**/senna/recordings')
  await uploadFile(page, 'Field interview', 5_000_000)
  await vi.waitUntil(() => client.service.data.recordings.some(({ title }) => title === 'Field interview'), WAIT)
})
