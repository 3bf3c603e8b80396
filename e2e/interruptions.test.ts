/*
 * Breaks recordings off by a quit, a kill, a sign-out and a failing stream, and checks what the
 * service and the next start make of them. Numbers are recorded in place of sound, so
 * `countedAudio` can compute what should have arrived and compare it byte for byte with
 * `received`. A test ends its first host and goes on with `restart`, which keeps the data and the
 * service. Where the stream has to fail, the fault is added before the disconnect, so that a new
 * connection meets it.
 */
import type { Page } from 'playwright-core'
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

test('a quit keeps the recording open, and the same meeting goes on with it after the next start', async () => {
  const first = await open()
  const page = await signIn(first)
  await meet(first)
  const prompt = await prompted(page)
  await page.evaluate((id) => desktop.meetingPrompts.startRecording(id), prompt.id)
  const captured = await recording(page)
  await expect.poll(() => received(first, captured).length, WAIT).toBeGreaterThan(0)
  first.service.faults.add('recordingStream', { close: true, times: 3 })
  first.service.streams.disconnect(captured.id)

  // Not awaited yet: the host asks first, and this promise stays open through the refusal below
  // until the process ends.
  const quitting = first.quit()
  const question = await first.question()
  expect(question).toMatchObject({ message: 'Stop recording and quit?', buttons: ['Quit', 'Keep recording'] })
  question.answer('Keep recording')
  expect(await state(page)).toMatchObject({ capture: { status: 'recording' } })
  // `run` waits for a result that a host which is quitting may never send, so nothing waits for
  // this call. The promise of the first `quit` tells of the end.
  void first.run(({ app }) => app.quit())
  ;(await first.question()).answer('Quit')
  await quitting

  const next = await first.restart()
  const again = await next.page()
  // With `saving` empty nothing waits to be sent any more, so what the service holds now is all
  // that the first host recorded.
  await expect.poll(() => state(again), WAIT).toMatchObject({ saving: [], interrupted: [{ recordingId: captured.id }] })
  const before = received(next, captured)
  // A sample takes two bytes: 24,000 bytes must be the 12,000 numbers from 0 to 11,999, with no
  // gap and no repeat.
  expect(before.equals(countedAudio(0, before.length / 2))).toBe(true)

  await meet(next)
  // The same id shows that the meeting went on with the interrupted recording and did not begin
  // another.
  expect((await recording(again)).id).toBe(captured.id)
  const resumed = await prompted(again)
  expect(resumed).toMatchObject({ type: 'resumed', recordingId: captured.id })
  // The function reaches the host as source text and cannot see `zoom` here, so the meeting goes
  // along as the argument.
  await next.run((_, meeting) => globalThis.captureModule.meetings.end(meeting!), zoom)
  const [ended] = await prompts(again)
  expect(ended).toMatchObject({ type: 'ended', countdown: { status: 'running' } })
  await again.evaluate((id) => desktop.meetingPrompts.endRecording(id), ended!.id)
  await expect.poll(() => stored(next, captured)?.is_live, WAIT).toBe(false)
  const samples = await next.run(() => globalThis.captureModule.nextSample)
  // The new host counts from 0 again. The whole is therefore the audio from before the quit
  // followed by a second run of numbers, and not one unbroken count.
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
  // At 24,000 samples a second this makes about 36,000 that only the disk can hold, three times
  // the loss that is allowed below.
  await new Promise((passed) => setTimeout(passed, 1500))
  // Has to be read before the kill, since a dead host answers no `run`.
  const samples = await killed.run(() => globalThis.captureModule.nextSample)
  await killed.kill()
  killed.service.faults.clear()

  const next = await killed.restart()
  const again = await next.page()
  await expect.poll(() => state(again), WAIT).toMatchObject({ saving: [], interrupted: [{ recordingId: first.id }] })
  const { length } = received(next, first)
  // 12,000 samples are the half second of the title. Had the host counted 60,000, more than 48,000
  // would have to arrive.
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
  // The sign-out clears the client's own state at once, although the service could not be told and
  // still takes the recording for live.
  expect(await state(again)).toEqual({ capture: { status: 'idle' }, saving: [], interrupted: [] })
  expect(stored(next, second)?.is_live).toBe(true)
  next.service.faults.clear()
  // Only the next sign-in lets the client deliver the rest, with the reason from the time of the
  // sign-out.
  await next.signIn()
  await expect.poll(() => stored(next, second), WAIT).toMatchObject({ is_live: false, end_reason: 'signed_out' })
  const all = await next.run(() => globalThis.captureModule.nextSample)
  // This host captured nothing before the second recording, as it merely ended the first, so the
  // count starts at 0 here too.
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
  // Waits until the counter has moved on after the cut, so that some audio is certain to be
  // undelivered when the recording ends.
  await expect.poll(() => first.run(() => globalThis.captureModule.nextSample)).toBeGreaterThan(before)
  await page.evaluate(() => desktop.recorder.end())
  expect(await state(page)).toMatchObject({ saving: [{ status: 'saving' }], interrupted: [] })
  const samples = await first.run(() => globalThis.captureModule.nextSample)
  const quitting = first.quit()
  const question = await first.question()
  // Nothing is being recorded now, only saved, so the question differs from the one in the first
  // test.
  expect(question).toMatchObject({ message: 'Quit Tavrin?', buttons: ['Quit', 'Keep open'] })
  question.answer('Quit')
  expect(await quitting).toBe(0)
  // Cleared only after the exit. Earlier, the first host might have delivered the rest itself, and
  // the restart would prove nothing.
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
  // Dismissing only takes the offer away from this client. Unlike `endInterrupted`, it leaves the
  // recording live at the service.
  expect(stored(next, { id })?.is_live).toBe(true)
})
