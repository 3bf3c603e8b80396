/*
 * Measures starting up: the time to the first screen and to a usable message field, as multiples
 * of what Chromium alone needs for an almost empty page, and the size of the script loaded before
 * a first screen. The timed tests hand overChromiumAlone a function that opens the client once and
 * returns milliseconds. It alternates that with openEmptyPage, so both meet the same conditions.
 * Every opening waits for its process to exit, because the next one uses the same profile.
 * Profiles and the copied build lie in one temporary folder, removed after the tests.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import type { Readable, Writable } from 'node:stream'
import type { Page } from 'playwright-core'
import { afterAll, test } from 'vitest'
import { DevToolsConnection } from '~/runtime/devtools.ts'
import { findBrowser } from '~/runtime/findBrowser.ts'
import type { Report } from '~/runtime/parent.ts'
import { copyBuild } from '~/tools/copyBuild.ts'
import { openClient } from '~/tools/start/openClient.ts'
import { built } from '../harness/built.ts'
import { ClientProcess } from '../harness/ClientProcess.ts'
import { startClient } from '../harness/index.ts'
import { figure, median } from './figure.ts'

const ROUNDS = 9
const folder = mkdtempSync(path.join(tmpdir(), 'tavrin-bench-'))
afterAll(() => rmSync(folder, { recursive: true, force: true, maxRetries: 10 }))

/** Milliseconds until Chromium alone has drawn a page of one letter. */
async function openEmptyPage(): Promise<number> {
  const start = performance.now()
  // Chromium doesn't start as root with its sandbox on. On Windows getuid doesn't exist, and the
  // optional call then gives undefined and adds no argument.
  const root = process.getuid?.() === 0 ? ['--no-sandbox'] : []
  const profile = `--user-data-dir=${path.join(folder, 'alone')}`
  const args = ['--headless', '--remote-debugging-pipe', profile, ...root, 'data:text/html,x']
  // With the debugging pipe, Chromium reads commands from descriptor 3 and writes answers to
  // descriptor 4, which is why two more pipes follow the three ignored streams.
  const chromium = spawn(findBrowser()!, args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] })
  const devTools = new DevToolsConnection(chromium.stdio[3] as Writable, chromium.stdio[4] as Readable)
  await new Promise<void>((drawn) => {
    // The listener is in place before attaching is requested below, so the page's session can't be
    // announced unheard. Its paint events have to be enabled for that session first.
    devTools.browser.on('Target.attachedToTarget', ({ sessionId }) => {
      const page = devTools.session(sessionId)
      page.on('Page.lifecycleEvent', ({ name }) => name === 'firstContentfulPaint' && drawn())
      void page.send('Page.enable')
      void page.send('Page.setLifecycleEventsEnabled', { enabled: true })
    })
    const filter = [{ type: 'page' }]
    void devTools.browser.send('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: false,
      flatten: true,
      filter,
    })
  })
  const duration = performance.now() - start
  // Listening for the exit begins before the close is sent. The close itself may go unanswered as
  // the browser ends, so its rejection is dropped.
  const ended = once(chromium, 'exit')
  devTools.browser.send('Browser.close').catch(() => {})
  await ended
  return duration
}

/**
 * The build to open and the profile to open it with. A profile kept between openings also keeps
 * its sign-in.
 */
interface Place {
  build: string
  userData: string
}

/** Runs in the host. */
const waitInPage = ({ BrowserWindow }: typeof import('electron'), isReady: string): Promise<void> =>
  BrowserWindow.getAllWindows()[0]!.webContents.executeJavaScript(`new Promise((ready) => {
    const look = () => (${isReady})() ? ready() : requestAnimationFrame(look)
    look()
  })`)

/** Milliseconds until the client has drawn its first screen and, with `isReady`, shows there what that looks for. */
async function openWindow({ build, userData }: Place, isReady?: string): Promise<number> {
  const start = performance.now()
  const client = openClient({
    build,
    certificate: built.certificateFiles,
    runtime: { userData, headless: true },
    args: [],
  })
  const host = new ClientProcess(client)
  await new Promise<void>((drawn) => {
    client.on('message', ({ type }: Report) => type === 'drawn' && drawn())
  })
  // The condition travels as source text, because it is pasted into a script that the host has the
  // window execute. There it is called once a frame until it returns something truthy.
  if (isReady) await host.run(waitInPage, isReady)
  const duration = performance.now() - start
  client.kill('SIGTERM')
  // Without this wait the next opening could find the profile still in use.
  await host.exited
  return duration
}

/** How many times as long as Chromium alone with an empty page something takes to open. */
async function overChromiumAlone(open: () => Promise<number>): Promise<number> {
  // The first start of each makes its profile.
  await openEmptyPage()
  await open()
  const [alone, client]: [number[], number[]] = [[], []]
  for (let round = 0; round < ROUNDS; round += 1) {
    alone.push(await openEmptyPage())
    client.push(await open())
  }
  // Each side has its own median, the fifth of nine sorted times: 900 ms for the client and 600 ms
  // alone give 1.5.
  return median(client) / median(alone)
}

test('from launch to the first screen', async () => {
  const place = { build: built.folder, userData: path.join(folder, 'client') }
  const times = await overChromiumAlone(() => openWindow(place))
  figure('From launch to the first screen, over Chromium alone', times, { atMost: 2 })
})

test('from launch to a message that can be typed', async () => {
  const place = { build: path.join(folder, 'build'), userData: path.join(folder, 'signed-in') }
  // This client uses the same profile as the measured openings. It signs in, waits for the message
  // field and quits, so they start signed in.
  const client = await startClient({ userData: place.userData })
  // The copied build is given the port of the service that belongs to this test.
  copyBuild(built.files, built.folder, place.build, client.service.port)
  const page = await client.signIn()
  await page.locator('main textarea').waitFor()
  await client.quit()

  const times = await overChromiumAlone(() => openWindow(place, `() => document.querySelector('main textarea')`))
  figure('From launch to a message that can be typed, over Chromium alone', times, { atMost: 3 })
})

/** Megabytes of script that a page has loaded, uncompressed. */
const scriptSize = (page: Page) =>
  page.evaluate(() => {
    const resources = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    // The path is compared without its query, so a script with parameters after its name counts as
    // well.
    const scripts = resources.filter(({ name }) => new URL(name).pathname.endsWith('.js'))
    // decodedBodySize is the size after decompression, and the sum is given in units of 1,000,000
    // bytes.
    return scripts.reduce((sum, { decodedBodySize }) => sum + decodedBodySize, 0) / 1_000_000
  })

test('the script that a window runs before its first screen', async () => {
  const client = await startClient()
  const signedOut = await client.page()
  await signedOut.getByRole('button', { name: 'Google' }).waitFor()
  const beforeSignIn = await scriptSize(signedOut)

  await client.signIn()
  // Quitting and restarting gives the workspace a fresh page, so scripts loaded for signing in
  // there don't add to its figure.
  await client.quit()
  const workspace = await (await client.restart()).page('/senna')
  await workspace.getByRole('link').first().waitFor()
  const beforeWorkspace = await scriptSize(workspace)

  figure('Script before the sign-in screen', beforeSignIn, { atMost: 1.2, unit: 'MB' })
  figure("Script before a workspace's first screen", beforeWorkspace, { atMost: 2, unit: 'MB' })
})
