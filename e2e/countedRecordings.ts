/*
 * Helpers for tests that run the client with the capture named “counter”, where meetings are
 * reported by the test itself. `open` and `signIn` come first; then `meet` reports a meeting, and
 * the others read the state from the page or the stored result from the service.
 */
import { vi } from 'vitest'
import type { Page } from 'playwright-core'
import type { Recording } from '~/api/records.ts'
import type { CounterModule } from '~/packages/meeting-record/counter.ts'
import type { DetectedMeeting } from '~/packages/meeting-record/types.ts'
import { startClient, type Client } from './harness/index.ts'

/**
 * Only `var` adds a name to the type of globalThis, through which `meet` reaches the module.
 */
declare global {
  // eslint-disable-next-line no-var
  var captureModule: CounterModule
}

export const WAIT = { timeout: 10_000 }
export const zoom: DetectedMeeting = {
  platform: 'zoom',
  pid: 71,
  appName: 'Zoom',
  title: 'Clinic call',
  url: 'https://zoom.example/j/71',
  shouldRecord: true,
}

export const open = () => startClient({ platform: 'darwin', env: { TAVRIN_CAPTURE: 'counter' } })
export const state = (page: Page) => page.evaluate(() => desktop.recorder.getState())
export const prompts = (page: Page) => page.evaluate(() => desktop.meetingPrompts.getState())
/** The first prompt, once there is one. */
export const prompted = (page: Page) =>
  vi.waitFor(async () => {
    const [prompt] = await prompts(page)
    if (!prompt) throw new Error('No prompt')
    return prompt
  }, WAIT)
/**
 * The callback runs in the client's host and can't see this scope, so the meeting is passed as an
 * argument.
 */
export const meet = (client: Client, meeting = zoom) =>
  client.run((_, detected) => globalThis.captureModule.meetings.report(detected!), meeting)
export const received = (client: Client, { id }: { id: string }) => client.service.streams.received(id)
export const stored = (client: Client, { id }: { id: string }) =>
  client.service.data.recordings.find((recording) => recording.id === id)

export async function signIn(client: Client): Promise<Page> {
  const page = await client.signIn()
  await page.evaluate(() => desktop.preferences.setLastWorkspaceId('senna'))
  return page
}

export async function recording(page: Page): Promise<Recording> {
  // Any status but “recording” throws, which makes `waitFor` try again; after ten seconds the
  // error names the last status.
  return vi.waitFor(async () => {
    const { capture } = await state(page)
    if (capture.status !== 'recording') throw new Error(capture.status)
    return capture.recording
  }, WAIT)
}
