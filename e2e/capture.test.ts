/*
 * Runs the client as on macOS with a faked microphone, a tone page as the system's sound and
 * scripted system commands, then measures how loud each tone is in what the service received. One
 * client, page and recording are shared, so the tests must run in order: the second sets
 * `recording`, and `listen` reads its stream from then on. Later tests also rely on the
 * permission, the playing tone and the log entries that earlier ones leave.
 */
import { chmodSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import type { Locator, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { POLL_INTERVAL_MS } from '~/api/queries.ts'
import type { Recording } from '~/api/records.ts'
import { allowMicrophone, fakeSound, hearTone, MICROPHONE_HZ, playTone } from './fakeSound.ts'
import { startClient, type Client } from './harness/index.ts'

/**
 * Both tones, like the microphone's 1000 Hz, fit a whole number of times into the tenth of a
 * second that `hearTone` measures (44, 66 and 100 periods), so one doesn't show up in the level of
 * another.
 */
const SYSTEM_HZ = 440
const LATER_HZ = 660
const WAIT = { timeout: 30_000 }

const folder = mkdtempSync(path.join(tmpdir(), 'tavrin-capture-'))
let client: Client
let page: Page
let tone: Page
let recording: Recording

/** A command of macOS, as it answers while a browser with this process id uses the microphone. */
function fakeCommand(name: string, answer: string): void {
  // The quoted end marker keeps the shell from expanding anything in the answer. A file written by
  // Node isn't executable by default, so the mode has to be set.
  const file = path.join(folder, name)
  writeFileSync(file, `#!/bin/sh\ncat <<'end'\n${answer}\nend\n`)
  chmodSync(file, 0o755)
}

beforeAll(async () => {
  fakeCommand(
    'ps',
    ` 4711 /Applications/Google Chrome.app/Contents/MacOS/Google Chrome
 4712 /Applications/Google Chrome.app/Contents/Frameworks/Helpers/Google Chrome Helper.app/Contents/MacOS/Helper`,
  )
  client = await startClient({
    platform: 'darwin',
    env: { PATH: `${folder}:${process.env.PATH}` },
    browserArguments: fakeSound(folder),
  })
  page = await client.signIn()
  await page.evaluate(() => desktop.preferences.setLastWorkspaceId('senna'))
  await allowMicrophone(page, true)
})
afterAll(() => rmSync(folder, { recursive: true }))

const capturingPages = () => client.pages.filter((open) => open.url().startsWith('https://capture.invalid'))
const received = () => client.service.streams.received(recording.id)

/** How loud a tone is in the second that comes now. Each tenth may be disturbed on a busy machine, most aren't. */
async function listen(hz: number): Promise<number> {
  // The stream is measured as 24,000 samples of 16 bits a second, so 48,000 bytes are one second
  // and give ten levels. Bytes before `start` are left out. Of ten sorted levels the sixth lowest
  // is returned, which a few disturbed tenths don't change.
  const start = received().length
  await expect.poll(() => received().length, WAIT).toBeGreaterThan(start + 48_000)
  const levels = hearTone(received().subarray(start), hz).toSorted((a, b) => a - b)
  return levels[Math.floor(levels.length / 2)]!
}

const start = () =>
  page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )

test('nothing is started while the system’s question is open, or after a refusal', async () => {
  // There is no page that the browser may capture by itself, so it asks.
  const asking = start()
  // The start has to be under way before it is ended, and the capture page shows that it is.
  // Awaiting `asking` here instead would hang on the open question.
  await vi.waitUntil(() => capturingPages().length, WAIT)
  await page.evaluate(() => desktop.recorder.end())
  expect(await asking).toEqual({ type: 'canceled' })

  // Only the system's first question is waited for.
  writeFileSync(path.join(await client.run(({ app }) => app.getPath('userData')), 'system-audio-asked'), '')
  // The refusal goes into the next page that the host creates, once it has loaded, so it must be
  // in place before `start` is called. Both listeners fire once and leave later capture pages
  // alone.
  await client.run(({ app }) => {
    const refuse = `navigator.mediaDevices.getDisplayMedia = async () => { throw new DOMException('', 'NotAllowedError') }`
    app.once('web-contents-created', (_, contents) =>
      contents.once('did-finish-load', () => void contents.executeJavaScript(refuse)),
    )
  })
  expect(await start()).toEqual({ type: 'error', error: { type: 'permission', permission: 'system-audio' } })
  await expect.poll(capturingPages).toEqual([])
})

test('a meeting in the browser is found, offered and captured, with the microphone', async () => {
  tone = await playTone(page, SYSTEM_HZ)
  const meeting = await page.context().newPage()
  await meeting.goto('data:text/html;charset=utf-8,<title>Meet – Weekly sync - Google Chrome</title>')
  // Process 4712 is the helper that `ps` lists inside Google Chrome.app, so the prompt has to name
  // the application although a helper holds the microphone.
  fakeCommand('pmset', '\tCreated for PID: 4712.\n\tResources: audio-in BuiltInMicrophoneDevice')
  const prompt = await vi.waitFor(async () => {
    const [first] = await page.evaluate(() => desktop.meetingPrompts.getState())
    if (first?.type !== 'detected') throw new Error('No meeting is offered')
    return first
  }, WAIT)
  expect(prompt).toMatchObject({ platform: 'meet', appName: 'Google Chrome' })

  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), prompt.id)
  const { capture } = await page.evaluate(() => desktop.recorder.getState())
  if (capture.status !== 'recording') throw new Error(`The capture is ${capture.status}`)
  // `received` and `listen` look up the stream by this id and would throw if they were called
  // earlier.
  recording = capture.recording
  expect(capture.captureInfo).toMatchObject({ actualTarget: { type: 'system' }, fallback: {} })
  expect(await listen(SYSTEM_HZ)).toBeGreaterThan(0.05)
  expect(await listen(MICROPHONE_HZ)).toBeGreaterThan(0.05)
})

test('the application’s own pages still can’t use the microphone', async () => {
  const attempt = page.evaluate(() => navigator.mediaDevices.getUserMedia({ audio: true }).catch(String))
  expect(await attempt).toContain('NotAllowedError')
})

test('mute takes the microphone away and nothing else, pause takes everything', async () => {
  await page.evaluate(() => desktop.recorder.setMicrophoneMuted(true))
  // This second may still hold sound from before the mute, so its level is ignored and the next
  // one is measured.
  await listen(MICROPHONE_HZ)
  expect(await listen(MICROPHONE_HZ)).toBeLessThan(0.005)
  expect(await listen(SYSTEM_HZ)).toBeGreaterThan(0.05)
  await page.evaluate(() => desktop.recorder.setMicrophoneMuted(false))

  await page.evaluate(() => desktop.recorder.pause())
  const receiveForASecond = async () => {
    const { length } = received()
    await new Promise((passed) => setTimeout(passed, 1000))
    return received().length - length
  }
  // What was still on its way arrives first.
  await expect.poll(receiveForASecond, WAIT).toBe(0)
  await page.evaluate(() => desktop.recorder.resume())
  await listen(MICROPHONE_HZ)
  expect(await listen(MICROPHONE_HZ)).toBeGreaterThan(0.05)
})

/**
 * A record whose message ends in “interrupted” and whose track is system_audio becomes
 * “system_audio interrupted”. The whole log is read each time, so events of earlier tests stay in
 * the list.
 */
const tracks = async () =>
  (await client.log())
    .filter(({ message }) => String(message).startsWith('Capture track'))
    .map(({ message, track }) => `${track} ${String(message).split(' ').at(-1)}`)

test('sound that goes away is captured again when it is back', async () => {
  await tone.close()
  await expect.poll(tracks, WAIT).toContain('system_audio interrupted')
  expect(await listen(MICROPHONE_HZ)).toBeGreaterThan(0.05)
  // The new page has the title by which the browser picks the sound to capture, but another
  // frequency: hearing 660 Hz proves that the new source is captured, not the closed one.
  await playTone(page, LATER_HZ)
  await expect.poll(tracks, WAIT).toContain('system_audio resumed')
  expect(await listen(LATER_HZ)).toBeGreaterThan(0.05)

  await allowMicrophone(page, false)
  await expect.poll(tracks, WAIT).toContain('microphone interrupted')
  expect(await listen(LATER_HZ)).toBeGreaterThan(0.05)
  await allowMicrophone(page, true)
  await expect.poll(tracks, WAIT).toContain('microphone resumed')
  expect(await listen(MICROPHONE_HZ)).toBeGreaterThan(0.05)
})

test('another default device is captured in place of the one before', async () => {
  // The functions are replaced before the event is sent, so that the page finds a changed device
  // list when it looks. The promise resolves only after the microphone has been opened again, so a
  // page that ignores the change makes the test time out instead of passing on the old stream.
  await capturingPages()[0]!.evaluate(
    () =>
      new Promise<void>((resolve) => {
        const { mediaDevices } = navigator
        const open = mediaDevices.getUserMedia.bind(mediaDevices)
        mediaDevices.getUserMedia = async (constraints) => {
          const stream = await open(constraints)
          resolve()
          return stream
        }
        mediaDevices.enumerateDevices = async () => []
        mediaDevices.dispatchEvent(new Event('devicechange'))
      }),
  )
  expect(await listen(MICROPHONE_HZ)).toBeGreaterThan(0.05)
  expect(await listen(LATER_HZ)).toBeGreaterThan(0.05)
})

test('a page that crashes is replaced', async () => {
  const devTools = await page.context().newCDPSession(capturingPages()[0]!)
  void devTools.send('Page.crash').catch(() => {})
  // The log already holds one “microphone resumed” from the permission that was given back, so the
  // second one marks the page that replaced the crashed one.
  await expect
    .poll(async () => (await tracks()).filter((event) => event === 'microphone resumed'), WAIT)
    .toHaveLength(2)
  expect(await listen(MICROPHONE_HZ)).toBeGreaterThan(0.05)
  expect(await listen(LATER_HZ)).toBeGreaterThan(0.05)
})

test('the recording is complete after its end, and no page stays behind', async () => {
  await page.clock.install()
  await client.openLink(`com.tavrinhq.desktop://senna/recordings/${recording.id}`)
  await page.getByText('Recording in progress').waitFor()
  await page.evaluate(() => desktop.recorder.end())
  const isLive = () => client.service.data.recordings.find(({ id }) => id === recording.id)?.is_live
  await expect.poll(isLive, WAIT).toBe(false)
  expect(capturingPages()).toEqual([])
})

test('another one can be made after it', async () => {
  expect(await start()).toMatchObject({ type: 'started' })
  await page.evaluate(() => desktop.recorder.end())
})

test('its page fills by itself with its sound, its words and their summary', async () => {
  // Each attempt moves the page's clock by one polling interval, so that the page asks for news
  // without the real wait. It needs the clock installed two tests before, and nothing reloads the
  // page.
  const comes = (locator: Locator) =>
    expect
      .poll(async () => {
        await page.clock.fastForward(POLL_INTERVAL_MS)
        return locator.isVisible()
      }, WAIT)
      .toBe(true)
  await comes(page.getByText('Let us start with the clinics').first())
  await comes(page.getByRole('heading', { name: 'What was said' }))
  const hasPlayed = () =>
    page
      .locator('video')
      .evaluate(
        (media: HTMLVideoElement & { webkitAudioDecodedByteCount: number }) =>
          media.currentTime > 0.5 && media.webkitAudioDecodedByteCount > 0,
      )
  await expect.poll(hasPlayed, WAIT).toBe(true)
})
