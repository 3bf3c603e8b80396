/*
 * Measures what a capture costs the host and whether sound gets lost on the way. The load without
 * a capture is taken first and subtracted, so the figure is the capture's own. What the service
 * receives in the same span is then checked for its rate and for gaps in the tone.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { test } from 'vitest'
import { allowMicrophone, fakeSound, hearTone, playTone } from '../fakeSound.ts'
import { startClient } from '../harness/index.ts'
import { figure } from './figure.ts'

const SYSTEM_HZ = 440
const SECONDS = 20

const pass = (seconds: number) => new Promise((passed) => setTimeout(passed, seconds * 1000))

test('capturing the system’s sound and the microphone', async () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'tavrin-capture-'))
  const client = await startClient({ platform: 'darwin', browserArguments: fakeSound(folder) })
  const page = await client.signIn()
  await allowMicrophone(page, true)
  await playTone(page, SYSTEM_HZ)

  /** Its share of one core: what it works and not how long it takes, which depends on the machine's other work. */
  const measure = async () => {
    const cpu = () => client.run(() => process.cpuUsage().user + process.cpuUsage().system)
    const [start, before] = [performance.now(), await cpu()]
    await pass(SECONDS)
    // Microseconds over milliseconds, divided by 10, give percent: 600,000 over 20,000 is 30, so 3
    // percent.
    return ((await cpu()) - before) / (performance.now() - start) / 10
  }
  await pass(5)
  const idle = await measure()

  const started = await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Talk', calendarEvent: null }),
  )
  if (started.type !== 'started') throw new Error(`The capture is ${started.type}`)
  const received = () => client.service.streams.received(started.recording.id)
  // Leaves the start of the capture out of the measurement.
  await pass(5)
  // The length so far marks where the measured span begins; earlier bytes would raise the rate.
  const [start, before] = [performance.now(), received().length]
  const cost = (await measure()) - idle
  const audio = received().subarray(before)
  const rate = (audio.length / (performance.now() - start)) * 1000
  await page.evaluate(() => desktop.recorder.end())
  rmSync(folder, { recursive: true })

  // Ten levels make a second, so three quiet ones count as 0.3 seconds lost.
  const silent = hearTone(audio, SYSTEM_HZ).filter((level) => level < 0.02).length / 10
  figure('Capture of real sound in the host', cost, { atMost: 3, unit: '% of a core', digits: 1 })
  figure('Captured of 48000 bytes a second', rate, { atLeast: 47_000, digits: 0 })
  figure(`Sound lost in ${SECONDS} seconds`, silent, { atMost: 0, unit: 's', digits: 1 })
})
