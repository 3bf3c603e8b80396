import { expect, test, vi } from 'vitest'
import type { Page } from 'playwright-core'
import type { Recording } from '~/api/records.ts'
import { countedAudio, type CounterModule } from '~/packages/meeting-record/counter.ts'
import type { DetectedMeeting } from '~/packages/meeting-record/types.ts'
import { startClient, type Client } from './harness/index.ts'

declare global {
  // eslint-disable-next-line no-var
  var captureModule: CounterModule
}

const WAIT = { timeout: 10_000 }
const zoom: DetectedMeeting = {
  platform: 'zoom',
  pid: 71,
  appName: 'Zoom',
  title: 'Clinic call',
  url: 'https://zoom.example/j/71',
  shouldRecord: true,
}

const open = () => startClient({ platform: 'darwin', env: { TAVRIN_CAPTURE: 'counter' } })
const state = (page: Page) => page.evaluate(() => desktop.recorder.getState())
const prompts = (page: Page) => page.evaluate(() => desktop.meetingPrompts.getState())
const meet = (client: Client, meeting = zoom) =>
  client.run((_, detected) => globalThis.captureModule.meetings.report(detected!), meeting)
const received = (client: Client, { id }: { id: string }) => client.service.streams.received(id)
const stored = (client: Client, { id }: { id: string }) =>
  client.service.data.recordings.find((recording) => recording.id === id)

const windows = (client: Client) =>
  client.run(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows().map((window) => ({
      ...window.getBounds(),
      visible: window.isVisible(),
      ignoresMouse: (window as unknown as { shown: { ignoresMouse?: boolean } }).shown.ignoresMouse,
    })),
  )

async function signIn(client: Client): Promise<Page> {
  const page = await client.signIn()
  await page.evaluate(() => desktop.preferences.setLastWorkspaceId('senna'))
  return page
}

async function recording(page: Page): Promise<Recording> {
  return vi.waitFor(async () => {
    const { capture } = await state(page)
    if (capture.status !== 'recording') throw new Error(capture.status)
    return capture.recording
  }, WAIT)
}

test('a detected meeting is offered, recorded through every control and finished in the pages’ hands', async () => {
  const client = await open()
  const page = await signIn(client)
  await meet(client)
  await client.page('/overlay.html')
  const [prompt] = await vi.waitUntil(async () => {
    const list = await prompts(page)
    return list.length && list
  }, WAIT)
  expect(prompt).toMatchObject({ type: 'detected', appName: 'Zoom', meetingUrl: zoom.url })
  const overlay = { x: 1192, y: 0, width: 408, height: 560 }
  await expect.poll(() => windows(client)).toContainEqual({ ...overlay, visible: true, ignoresMouse: true })
  await page.evaluate((id) => desktop.meetingPrompts.setHoveredPrompt(id), prompt!.id)
  await expect.poll(() => windows(client)).toContainEqual({ ...overlay, visible: true, ignoresMouse: false })
  await client.run(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows()
      .find(({ webContents }) => webContents.getURL().endsWith('/overlay.html'))!
      .webContents.forcefullyCrashRenderer(),
  )
  await expect.poll(() => windows(client), WAIT).toContainEqual({ ...overlay, visible: true, ignoresMouse: true })
  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), prompt!.id)

  const captured = await recording(page)
  expect(await state(page)).toMatchObject({ capture: { source: { type: 'app', pid: 71 }, clock: { type: 'running' } } })
  await expect.poll(() => windows(client)).toContainEqual({ ...overlay, visible: false, ignoresMouse: true })
  await client.page(`/senna/recording-bar/${captured.id}`)
  await page.evaluate(() => desktop.recorder.setBarSize({ width: 401.2, height: 63.5 }))
  const bar = { x: 599, y: 8, width: 402, height: 64, visible: true }
  await expect.poll(() => windows(client)).toContainEqual(bar)
  await page.evaluate((recording) => desktop.app.openLiveView(recording), captured)
  await expect.poll(() => windows(client), WAIT).toContainEqual({ ...bar, ignoresMouse: true })
  await client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.focus())
  await expect.poll(() => windows(client)).toContainEqual({ ...bar, ignoresMouse: false })
  await expect.poll(() => received(client, captured).length, WAIT).toBeGreaterThan(20_000)

  client.service.streams.disconnect(captured.id)
  expect(await page.evaluate(() => desktop.recorder.setSource({ type: 'system' }))).toEqual({ type: 'switched' })
  await page.evaluate(() => desktop.recorder.pause())
  expect(await state(page)).toMatchObject({ capture: { source: { type: 'system' }, clock: { type: 'paused' } } })
  await page.evaluate(() => desktop.recorder.resume())

  const completed = page.evaluate(
    () => new Promise<{ id: string; is_live: boolean }>((resolve) => void desktop.recorder.onCompleted(resolve)),
  )
  await page.evaluate(() => desktop.recorder.end())
  expect(await completed).toMatchObject({ id: captured.id, is_live: false })
  const samples = await client.run(() => globalThis.captureModule.nextSample)
  expect(received(client, captured).equals(countedAudio(0, samples))).toBe(true)
  await expect.poll(() => state(page)).toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
  await expect.poll(() => client.pages.some((other) => other.url().includes('recording-bar'))).toBe(false)
})

test('a meeting belongs to the workspace of the window in use, whatever loads behind it', async () => {
  const client = await open()
  const page = await client.signIn()
  await page.waitForURL('**/senna')
  await client.choose('New Window')
  await expect.poll(() => client.windows.length, WAIT).toBe(2)
  const other = client.windows.find((window) => window !== page)!
  await other.goto('https://tavrin/vuon_chung')
  await other.getByRole('main').waitFor()
  await client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows()[0]!.focus())
  await other.reload()
  await other.getByRole('main').waitFor()

  await meet(client)
  const [prompt] = await vi.waitUntil(async () => (await prompts(page)).length && prompts(page), WAIT)
  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), prompt!.id)
  expect(await recording(page)).toMatchObject({ workspace_id: 'senna' })
  // The bar shows another workspace's recording, and is no place to work in.
  await client.page('/senna/recording-bar')
  await client.run(({ BrowserWindow }) => BrowserWindow.getAllWindows()[1]!.focus())
  await page.evaluate(() => desktop.recorder.end())
  await meet(client, { ...zoom, pid: 72 })
  const [next] = await vi.waitUntil(async () => (await prompts(page)).length && prompts(page), WAIT)
  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), next!.id)
  expect(await recording(page)).toMatchObject({ workspace_id: 'garden' })
})

test('a quit keeps the recording open, and the same meeting goes on with it after the next start', async () => {
  const first = await open()
  const page = await signIn(first)
  await meet(first)
  const [prompt] = await vi.waitUntil(async () => (await prompts(page)).length && prompts(page), WAIT)
  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), prompt!.id)
  const captured = await recording(page)
  await expect.poll(() => received(first, captured).length, WAIT).toBeGreaterThan(0)
  first.service.faults.add('recordingStream', { close: true, times: 3 })
  first.service.streams.disconnect(captured.id)

  const quitting = first.quit()
  const question = await first.question()
  expect(question).toMatchObject({ message: 'Stop recording and quit?', buttons: ['Quit', 'Keep recording'] })
  question.answer('Keep recording')
  expect(await state(page)).toMatchObject({ capture: { status: 'recording' } })
  void first.run(({ app }) => app.quit())
  ;(await first.question()).answer('Quit')
  await quitting

  const next = await first.restart()
  const again = await next.page()
  await expect.poll(() => state(again), WAIT).toMatchObject({ saving: [], interrupted: [{ recordingId: captured.id }] })
  const before = received(next, captured)
  expect(before.equals(countedAudio(0, before.length / 2))).toBe(true)

  await meet(next)
  expect((await recording(again)).id).toBe(captured.id)
  const [resumed] = await vi.waitUntil(async () => (await prompts(again)).length && prompts(again), WAIT)
  expect(resumed).toMatchObject({ type: 'resumed', recordingId: captured.id })
  await next.run((_, meeting) => globalThis.captureModule.meetings.end(meeting!), zoom)
  const [ended] = await prompts(again)
  expect(ended).toMatchObject({ type: 'ended', countdown: { status: 'running' } })
  await again.evaluate((id) => desktop.meetingPrompts.endRecording(id), ended!.id)
  await expect.poll(() => stored(next, captured)?.is_live, WAIT).toBe(false)
  const samples = await next.run(() => globalThis.captureModule.nextSample)
  expect(received(next, captured).equals(Buffer.concat([before, countedAudio(0, samples)]))).toBe(true)
})

test('a killed host loses at most half a second, and a sign-out ends what it records', async () => {
  const killed = await open()
  const page = await signIn(killed)
  const start = (on: Page) =>
    on.evaluate(() =>
      desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
    )
  expect(await start(page)).toMatchObject({ type: 'started' })
  const first = await recording(page)
  // Nothing reaches the service, so that all depends on the disk.
  killed.service.faults.add('recordingStream', { close: true, times: 1000 })
  killed.service.streams.disconnect(first.id)
  await new Promise((passed) => setTimeout(passed, 1500))
  const samples = await killed.run(() => globalThis.captureModule.nextSample)
  await killed.kill()
  killed.service.faults.clear()

  const next = await killed.restart()
  const again = await next.page()
  await expect.poll(() => state(again), WAIT).toMatchObject({ saving: [], interrupted: [{ recordingId: first.id }] })
  const { length } = received(next, first)
  expect(length / 2).toBeGreaterThan(samples - 12_000)
  expect(received(next, first).equals(countedAudio(0, length / 2))).toBe(true)
  await again.evaluate(
    (recordingId) => desktop.recorder.endInterrupted({ type: 'existing', workspaceId: 'senna', recordingId }),
    first.id,
  )
  await expect.poll(() => stored(next, first)?.is_live, WAIT).toBe(false)

  expect(await start(again)).toMatchObject({ type: 'started' })
  const second = await recording(again)
  next.service.faults.add('recordingStream', { close: true, times: 1000 })
  next.service.streams.disconnect(second.id)
  await again.evaluate(() => desktop.auth.signOut())
  expect(await state(again)).toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
  expect(stored(next, second)?.is_live).toBe(true)
  next.service.faults.clear()
  await next.signIn()
  await expect.poll(() => stored(next, second), WAIT).toMatchObject({ is_live: false, end_reason: 'signed_out' })
  const all = await next.run(() => globalThis.captureModule.nextSample)
  expect(received(next, second).equals(countedAudio(0, all))).toBe(true)
})

test('a recording that had ended but not arrived is delivered after the next start, with its reason', async () => {
  const first = await open()
  const page = await signIn(first)
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )
  const captured = await recording(page)
  await expect.poll(() => received(first, captured).length, WAIT).toBeGreaterThan(0)
  first.service.faults.add('recordingStream', { close: true, times: 1000 })
  first.service.streams.disconnect(captured.id)
  const before = await first.run(() => globalThis.captureModule.nextSample)
  await expect.poll(() => first.run(() => globalThis.captureModule.nextSample)).toBeGreaterThan(before)
  await page.evaluate(() => desktop.recorder.end())
  expect(await state(page)).toMatchObject({ saving: [{ status: 'saving' }], interrupted: [] })
  const samples = await first.run(() => globalThis.captureModule.nextSample)
  const quitting = first.quit()
  const question = await first.question()
  expect(question).toMatchObject({ message: 'Quit Tavrin?', buttons: ['Quit', 'Keep open'] })
  question.answer('Quit')
  expect(await quitting).toBe(0)
  first.service.faults.clear()

  const next = await first.restart()
  await expect.poll(() => stored(next, captured), WAIT).toMatchObject({ is_live: false, end_reason: 'user_stopped' })
  expect(received(next, captured).equals(countedAudio(0, samples))).toBe(true)
  await expect
    .poll(async () => state(await next.page()))
    .toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
})

test('an interrupted recording that the user dismisses is no longer offered, and stays open at the service', async () => {
  const killed = await open()
  const page = await signIn(killed)
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )
  const { id } = await recording(page)
  await killed.kill()

  const next = await killed.restart()
  const again = await next.page()
  await expect.poll(() => state(again), WAIT).toMatchObject({ saving: [], interrupted: [{ recordingId: id }] })
  await again.evaluate((recordingId) => desktop.recorder.dismissInterrupted(recordingId), id)
  expect(await state(again)).toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
  expect(stored(next, { id })?.is_live).toBe(true)
})

test('deleting a recording that is being captured ends its capture, and leaves nothing of it', async () => {
  const client = await open()
  const page = await signIn(client)
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )
  const { id } = await recording(page)
  await expect.poll(() => received(client, { id }).length, WAIT).toBeGreaterThan(0)
  await page.goto(`https://tavrin/senna/recordings/${id}`)
  await page.getByTestId('content').getByRole('button', { name: 'More options for Interview' }).click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  await expect.poll(() => client.run(() => globalThis.captureModule.session === undefined), WAIT).toBe(true)
  await expect.poll(() => state(page), WAIT).toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
  expect(await prompts(page)).toEqual([])
})
