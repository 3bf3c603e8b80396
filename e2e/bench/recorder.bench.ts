/*
 * Measures the recorder in two ways: how fast spooled audio is delivered compared with a plain
 * WebSocket client, and what a live capture costs the host in processor time and memory. In the
 * first test sendBare and deliver send the same buffer to one receiver process in turn, and each
 * returns its milliseconds. The second test takes idle values first, then starts a recording and
 * subtracts them from what it reads later. Its callbacks given to client.run are executed in the
 * host, where they read that process and feed the capture module.
 */
import { fork } from 'node:child_process'
import { once } from 'node:events'
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { test } from 'vitest'
import { WebSocket } from 'ws'
import { RecordingSpool } from '~/host/recorder/delivery/RecordingSpool.ts'
import type { CounterModule } from '~/packages/meeting-record/counter.ts'
import { startClient } from '../harness/index.ts'
import { figure, median } from './figure.ts'

declare global {
  // Declared for the callback that runs in the host, where it reaches the capture session through
  // globalThis.
  var captureModule: CounterModule
}

/**
 * An hour at 48,000 bytes a second comes to 172,800,000 bytes.
 */
const audio = Buffer.alloc(48_000 * 3600, 1)
const MB = 1_048_576
test('delivering an hour of spooled audio, over a bare client that sends the same bytes', async () => {
  const receiver = fork(path.join(import.meta.dirname, 'receiver.mjs'))
  // The receiver listens on a free port and sends its number as its first message.
  const [port] = (await once(receiver, 'message')) as [number]
  const folder = await mkdtemp(path.join(tmpdir(), 'tavrin-bench-'))
  const ratios: number[] = []
  for (let round = 0; round < 7; round += 1) {
    const bare = await sendBare(port)
    const ours = await deliver(port, path.join(folder, String(round)))
    // Both values are durations, so dividing the bare one by ours compares rates: 2 s bare and 2.5
    // s for ours give 0.8.
    ratios.push(bare / ours)
  }
  receiver.kill()
  await rm(folder, { recursive: true })
  figure("Delivery, over a bare client's rate", median(ratios), { atLeast: 0.7 })
})

async function sendBare(port: number): Promise<number> {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/`, { perMessageDeflate: false })
  await once(socket, 'open')
  const start = performance.now()
  for (let sent = 0; sent < audio.length; sent += 65_536) {
    const part = audio.subarray(sent, sent + 65_536)
    // Below 512 KiB of waiting data the loop goes on at once. Above it, the loop waits until this
    // part has been written, so the hour doesn't pile up in memory.
    if (socket.bufferedAmount < 524_288) socket.send(part)
    else await new Promise((left) => socket.send(part, left))
  }
  socket.send('{"event":"end"}')
  // Nothing is awaited between sending the end and adding this listener, so the answer can't
  // arrive unheard.
  await new Promise<void>((completed) => {
    socket.on('message', (message) => String(message).includes('completed') && completed())
  })
  socket.close()
  return performance.now() - start
}

async function deliver(port: number, root: string): Promise<number> {
  const recording = { id: 'recording', workspace_id: 'workspace' }
  const folder = path.join(root, recording.id)
  await mkdir(folder, { recursive: true })
  // On the disk before the clock starts, as after a meeting.
  await writeFile(path.join(folder, 'audio.pcm'), audio, { flush: true })
  await writeFile(
    path.join(folder, 'session.json'),
    JSON.stringify({ recording, baseOffset: null, endReason: 'user_stopped' }),
  )
  const auth = { getAccessToken: async () => 'token', recoverAccessToken: async () => null }
  // The audio and session.json written above form the one recording under this root, and restoring
  // the spool turns it into a delivery.
  const [delivery] = await new RecordingSpool(root, { apiUrl: `http://127.0.0.1:${port}`, auth }).restore()
  const start = performance.now()
  // The listener is made before the delivery starts, as an event that fires earlier would be
  // missed and the wait would never end.
  const completed = once(delivery!, 'completed')
  await delivery!.finish('user_stopped')
  delivery!.start()
  await completed
  // Taken before the removal, so that deleting the files isn't part of the time.
  const duration = performance.now() - start
  await delivery!.remove()
  return duration
}

test('what a capture costs the host', async () => {
  const client = await startClient({ platform: 'darwin', env: { TAVRIN_CAPTURE: 'counter' } })
  const page = await client.signIn()
  const pause = (seconds: number) => new Promise((passed) => setTimeout(passed, seconds * 1000))
  const memory = () => client.run(() => process.memoryUsage().rss)
  const cpu = () => client.run(() => process.cpuUsage().user + process.cpuUsage().system)
  const share = async (seconds: number) => {
    const [start, before] = [performance.now(), await cpu()]
    await pause(seconds)
    // Microseconds of processor time over milliseconds passed, divided by 10, give percent of one
    // core: 600,000 over 20,000 is 30, hence 3%.
    return ((await cpu()) - before) / (performance.now() - start) / 10
  }
  await pause(5)
  const [idle, idleShare] = [await memory(), await share(10)]

  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Long', calendarEvent: null }),
  )
  await pause(5)
  const cost = (await share(20)) - idleShare
  figure('Live capture in the host', cost, { atMost: 3, unit: '% of a core', digits: 1 })

  await client.run(async () => {
    // These are 10,800 turns with a pause of at least 2 ms, so three hours of audio pass in well
    // under a minute if the disk keeps up.
    for (let seconds = 0; seconds < 3 * 3600; seconds += 1) {
      globalThis.captureModule.session!.produce(24_000)
      // Quicker than life, but no quicker than the disk.
      await new Promise((passed) => setTimeout(passed, 2))
    }
  })
  await pause(5)
  const added = ((await memory()) - idle) / MB
  figure('Memory after three hours of audio, above idle', added, { atMost: 64, unit: 'MB', digits: 0 })
  await page.evaluate(() => desktop.recorder.end())
})
