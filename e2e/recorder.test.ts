/*
 * Follows recordings from the detected meeting to the stored result, with a capture module whose
 * audio is counted, so that the received sound can be compared sample for sample. Each test opens
 * its own client, so none depends on another. Steps are taken through the bridge or the pages'
 * controls, and checked against the windows, the recorder's state and what the service received.
 */
import { expect, test } from 'vitest'
import { countedAudio } from '~/packages/meeting-record/counter.ts'
import {
  meet,
  open,
  prompted,
  prompts,
  received,
  recording,
  signIn,
  state,
  stored,
  WAIT,
  zoom,
} from './countedRecordings.ts'
import type { Client } from './harness/index.ts'

/**
 * Runs in the main process and returns plain values, since windows themselves can't cross over.
 * The field ignoresMouse is not part of Electron's window type, hence the cast.
 */
const windows = (client: Client) =>
  client.run(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows().map((window) => ({
      ...window.getBounds(),
      visible: window.isVisible(),
      ignoresMouse: (window as unknown as { shown: { ignoresMouse?: boolean } }).shown.ignoresMouse,
    })),
  )

test('a detected meeting is offered, recorded through every control and finished in the pages’ hands', async () => {
  const client = await open()
  const page = await signIn(client)
  await meet(client)
  await client.page('/overlay.html')
  const prompt = await prompted(page)
  expect(prompt).toMatchObject({ type: 'detected', appName: 'Zoom', meetingUrl: zoom.url })
  // The right edge lies at 1192 + 408 = 1600, the width the bar below is centred in too.
  const overlay = { x: 1192, y: 0, width: 408, height: 560 }
  await expect.poll(() => windows(client)).toContainEqual({ ...overlay, visible: true, ignoresMouse: true })
  // Hovering makes the overlay take the mouse. Until then clicks pass through to whatever lies
  // beneath it.
  await page.evaluate((id) => desktop.meetingPrompts.setHoveredPrompt(id), prompt.id)
  await expect.poll(() => windows(client)).toContainEqual({ ...overlay, visible: true, ignoresMouse: false })
  // After the crash the overlay has to come back by itself, visible and with the hovering
  // forgotten.
  await client.run(({ BrowserWindow }) =>
    BrowserWindow.getAllWindows()
      .find(({ webContents }) => webContents.getURL().endsWith('/overlay.html'))!
      .webContents.forcefullyCrashRenderer(),
  )
  await expect.poll(() => windows(client), WAIT).toContainEqual({ ...overlay, visible: true, ignoresMouse: true })
  // That window never has the focus: by keyboard this one answers.
  await page.getByRole('main').focus()
  // Nothing else accepts the prompt, so the recording awaited next can come only from these keys.
  await page.keyboard.press('F6')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')

  const captured = await recording(page)
  expect(await state(page)).toMatchObject({ capture: { source: { type: 'app', pid: 71 }, clock: { type: 'running' } } })
  await expect.poll(() => windows(client)).toContainEqual({ ...overlay, visible: false, ignoresMouse: true })
  await client.page(`/senna/recording-bar/${captured.id}`)
  // Who writes elsewhere goes on there.
  expect(await page.evaluate(() => document.hasFocus())).toBe(true)
  // Sizes are rounded up, 401.2 to 402 and 63.5 to 64. The bar is centred, so its x is (1600 -
  // 402) / 2 = 599.
  await page.evaluate(() => desktop.recorder.setBarSize({ width: 401.2, height: 63.5 }))
  // Names no ignoresMouse: the comparison passes over undefined fields, so this matches a window
  // where it has not been set.
  const bar = { x: 599, y: 8, width: 402, height: 64, visible: true }
  await expect.poll(() => windows(client)).toContainEqual(bar)
  // Its page may measure itself again.
  const barWhere = (ignoresMouse: boolean) => expect.objectContaining({ y: bar.y, visible: true, ignoresMouse })
  // With the live view open the bar lets the mouse through, and it takes it again once the first
  // window has the focus.
  await page.evaluate((recording) => desktop.app.openLiveView(recording), captured)
  await expect.poll(() => windows(client), WAIT).toContainEqual(barWhere(true))
  await focus(client, 0)
  await expect.poll(() => windows(client)).toContainEqual(barWhere(false))
  await expect.poll(() => received(client, captured).length, WAIT).toBeGreaterThan(20_000)

  // The cut, the switch of source and the pause all fall within one recording, and the comparison
  // of the audio at the end covers them together.
  client.service.streams.disconnect(captured.id)
  expect(await page.evaluate(() => desktop.recorder.setSource({ type: 'system' }))).toEqual({ type: 'switched' })
  await page.evaluate(() => desktop.recorder.pause())
  expect(await state(page)).toMatchObject({ capture: { source: { type: 'system' }, clock: { type: 'paused' } } })
  await page.evaluate(() => desktop.recorder.resume())

  // Subscribes before the recording is ended, so that the event can't be missed, and is awaited
  // only afterwards.
  const completed = page.evaluate(
    () => new Promise<{ id: string; is_live: boolean }>((resolve) => void desktop.recorder.onCompleted(resolve)),
  )
  await page.evaluate(() => desktop.recorder.end())
  expect(await completed).toMatchObject({ id: captured.id, is_live: false })
  // The number of samples the module has handed out so far. Audio counted from 0 up to it is what
  // the service must hold, with nothing lost or doubled.
  const samples = await client.run(() => globalThis.captureModule.nextSample)
  expect(received(client, captured).equals(countedAudio(0, samples))).toBe(true)
  await expect.poll(() => state(page)).toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
  await expect.poll(() => client.pages.some((other) => other.url().includes('recording-bar'))).toBe(false)
})

/**
 * Brings the window at that place in Electron's list to the front. The index is passed along
 * because the callback runs in another process and can't see this scope. Focus may arrive late, so
 * it is polled.
 */
async function focus(client: Client, index: number): Promise<void> {
  await client.run(({ BrowserWindow }, place) => BrowserWindow.getAllWindows()[place]!.focus(), index)
  const isFocused = () =>
    client.run(({ BrowserWindow }, place) => BrowserWindow.getAllWindows()[place]!.isFocused(), index)
  await expect.poll(isFocused).toBe(true)
}

test('a meeting belongs to the workspace of the window in use, whatever loads behind it', async () => {
  const client = await open()
  const page = await client.signIn()
  await page.waitForURL('**/senna')
  await client.choose('New Window')
  await expect.poll(() => client.windows.length, WAIT).toBe(2)
  const other = client.windows.find((window) => window !== page)!
  await other.goto('https://tavrin/vuon_chung')
  await other.getByRole('main').waitFor()
  await focus(client, 0)
  // The window behind loads last, which must not make its workspace the one in use.
  await other.reload()
  await other.getByRole('main').waitFor()

  await meet(client)
  const prompt = await prompted(page)
  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), prompt.id)
  expect(await recording(page)).toMatchObject({ workspace_id: 'senna' })
  // The bar shows another workspace's recording, and is no place to work in.
  await client.page('/senna/recording-bar')
  await focus(client, 1)
  await page.evaluate(() => desktop.recorder.end())
  // Another pid sets this meeting apart from the first.
  await meet(client, { ...zoom, pid: 72 })
  const next = await prompted(page)
  // Asked for by the page that shows senna, yet the recording goes to the workspace of the focused
  // window. The address says vuon_chung where the workspace's id is garden.
  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), next.id)
  expect(await recording(page)).toMatchObject({ workspace_id: 'garden' })
})

test('deleting a recording that is being captured ends its capture, and leaves nothing of it', async () => {
  const client = await open()
  const page = await signIn(client)
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )
  const { id } = await recording(page)
  // Some audio must have arrived first, so that the deletion meets a capture in full run.
  await expect.poll(() => received(client, { id }).length, WAIT).toBeGreaterThan(0)
  await page.goto(`https://tavrin/senna/recordings/${id}`)
  await page.getByTestId('content').getByRole('button', { name: 'More options for Interview' }).click()
  await page.getByRole('menuitem', { name: 'Delete' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click()
  // Looks at the capture module itself, since an idle state alone wouldn't show that the sound is
  // no longer taken.
  await expect.poll(() => client.run(() => globalThis.captureModule.session === undefined), WAIT).toBe(true)
  await expect.poll(() => state(page), WAIT).toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
  expect(await prompts(page)).toEqual([])
})

test('a question that is being asked at the bar when the recording ends is still there on its page', async () => {
  const client = await open()
  const page = await signIn(client)
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )
  const { id } = await recording(page)
  const bar = await client.page(`/senna/recording-bar/${id}`)
  await bar.getByRole('button', { name: 'Ask Tavrin' }).click()
  await bar.getByRole('textbox').pressSequentially('Who was it that')
  // The bar's page goes away with the recording, so the draft has to be in storage before the end
  // is asked for.
  await bar.waitForFunction(() => Object.values(localStorage).some((stored) => stored.includes('Who was it that')))
  await page.evaluate(() => desktop.recorder.end())
  await client.openLink(`com.tavrinhq.desktop://senna/recordings/${id}`)
  await page.getByRole('button', { name: 'Participants' }).waitFor(WAIT)
  await page.getByRole('button', { name: 'Ask Tavrin' }).click()
  await expect.poll(() => page.getByText('Who was it that').isVisible(), WAIT).toBe(true)
})

test('the last words of the notes beside a meeting are saved, however soon one goes on to its recording', async () => {
  const client = await open()
  const page = await signIn(client)
  await page.evaluate(() =>
    desktop.recorder.start({ type: 'new', workspaceId: 'senna', title: 'Interview', calendarEvent: null }),
  )
  const captured = await recording(page)
  await page.evaluate((recording) => desktop.app.openLiveView(recording), captured)
  const live = await client.page(`/senna/live/${captured.id}`)
  const notes = live.locator('[contenteditable=true][aria-label=Notes]')
  await notes.pressSequentially('Call Omar')
  await page.evaluate(() => desktop.recorder.end())
  const leave = live.getByRole('button', { name: 'Open in Tavrin' })
  await leave.waitFor(WAIT)
  // Slows the fetching of the note before the last words are typed, so that the pages change while
  // the service is still behind.
  client.service.faults.add('fetchEntityNote', { delay: 500, times: 9 })
  // Puts the caret at the end of the line, so that the words are appended to "Call Omar".
  await notes.press('End')
  await notes.pressSequentially(' today')
  await leave.click()
  await page.waitForURL(`**/senna/recordings/${captured.id}`)
  await expect.poll(() => stored(client, captured)?.note, WAIT).toBe('Call Omar today')
})
