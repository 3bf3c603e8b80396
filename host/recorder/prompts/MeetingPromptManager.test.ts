/*
 * Drives the prompt manager from outside: meetings are reported to a counting module, a swappable
 * function answers for the calendar, and a test recorder starts whatever it is asked to. What
 * comes of it is read from the list of prompts and from the calls that the recorder got. Time is
 * faked, so countdowns and retries pass without waiting.
 */
import { EventEmitter } from 'node:events'
import { i18n } from '@lingui/core'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApiClient } from '~/api/client.ts'
import type { CaptureInterruption, RecorderState } from '~/bridge/recorder.ts'
import { CounterModule } from '~/packages/meeting-record/counter.ts'
import type { DetectedMeeting } from '~/packages/meeting-record/types.ts'
import { MeetingPromptManager } from './MeetingPromptManager.ts'
import type { Recorder } from '../Recorder.ts'

const zoom: DetectedMeeting = {
  platform: 'zoom',
  pid: 7,
  appName: 'Zoom',
  title: 'Stand-up',
  url: 'https://zoom.example/7',
  shouldRecord: true,
}
/**
 * Its id differs from the 'new' of a fresh capture, which lets the tests tell the two apart.
 */
const interruption: CaptureInterruption = {
  recordingId: 'earlier',
  workspaceId: 'w',
  title: 'Earlier',
  meeting: null,
  updatedAt: 0,
}

/** Records at once whatever it is asked to. */
class TestRecorder extends EventEmitter {
  active: { id: string; title: string; meetingKey: string | null } | null = null
  interrupted: CaptureInterruption[] = []
  saving = false
  knowsUser = true
  /**
   * The change is announced before the returned promise resolves, so the manager hears of the
   * capture first.
   */
  start = vi.fn<Recorder['start']>(async ({ target, meeting }) => {
    const id = target.type === 'existing' ? target.recordingId : 'new'
    this.record({ id, title: 'Stand-up', meetingKey: meeting?.key ?? null })
    return { type: 'started', recording: { id } as never }
  })
  end = vi.fn<Recorder['end']>(async () => this.record(null))
  forgetMeeting = vi.fn<Recorder['forgetMeeting']>()
  isSaving = () => this.saving
  /**
   * Looks at no argument: the list alone decides whether a meeting matches an interrupted capture.
   */
  matchInterruption = () => this.interrupted[0] ?? null

  get capturing() {
    return this.active !== null
  }
  get activeRecording() {
    return this.active && { recording: this.active, meetingKey: this.active.meetingKey }
  }
  getState = () =>
    ({
      capture: this.active ? { status: 'recording', recording: this.active } : { status: 'idle' },
      interrupted: this.interrupted,
    }) as unknown as RecorderState
  /**
   * Emits even when the capture stays the same. Tests use `record(null)` to announce that `saving`
   * or `knowsUser` has changed, since setting those fields tells nobody.
   */
  record(active: TestRecorder['active']) {
    this.active = active
    this.emit('change', this.getState())
  }
}

let module: CounterModule
let recorder: TestRecorder
let manager: MeetingPromptManager
let calendar: () => Promise<Response>
let workspaceId: string

beforeEach(() => {
  // Comes before the manager is built, so that it never sees the real clock.
  vi.useFakeTimers()
  i18n.loadAndActivate({ locale: 'en', messages: {} })
  module = new CounterModule()
  recorder = new TestRecorder()
  // The client reads this variable at each request, so a test can replace the answer midway.
  calendar = async () => Response.json({ items: [], page: 1, has_next: false })
  workspaceId = 'w'
  manager = new MeetingPromptManager({
    meetingRecord: module,
    recorder: recorder as unknown as Recorder,
    client: createApiClient('https://service.example', { fetch: () => calendar() }),
    getWorkspaceId: () => workspaceId,
  })
  manager.setWatching(true)
})
afterEach(() => {
  vi.useRealTimers()
})

const report = async (change: Partial<DetectedMeeting> = {}) => {
  module.meetings.report({ ...zoom, ...change })
  // Advancing by nothing lets the calendar's answer and the promises behind it settle while the
  // clock stands still.
  await vi.advanceTimersByTimeAsync(0)
}
const shown = () => manager.getPrompts().map(({ type }) => type)
const ended = () => {
  const prompt = manager.getPrompts().at(-1)
  if (prompt?.type !== 'ended') throw new Error('No countdown')
  return prompt
}

test('a meeting is offered once while it lasts, and again when it takes place again', async () => {
  await report({ shouldRecord: false })
  expect(shown()).toEqual([])
  await report()
  // Platform and pid are the same, so this is still the same meeting: it gets no second offer, and
  // the first keeps its title.
  await report({ title: 'Renamed' })
  expect(manager.getPrompts()).toMatchObject([{ type: 'detected', title: 'Stand-up', starting: false }])
  manager.dismiss(manager.getPrompts()[0]!.id)
  await report()
  expect(shown()).toEqual([])
  // The end of the meeting also ends the effect of the dismissal.
  module.meetings.end(zoom)
  await report()
  expect(shown()).toEqual(['detected'])
  manager.setWatching(false)
  expect([shown(), module.meetings.watching]).toEqual([[], false])
})

test('of two meetings at a time the other is offered again after the recorded one', async () => {
  await report()
  await report({ pid: 8, title: 'Interview' })
  expect(shown()).toEqual(['detected', 'detected'])
  await manager.startRecording(manager.getPrompts()[0]!.id)
  await report({ pid: 8, title: 'Interview' })
  expect(shown()).toEqual([])
  await recorder.end()
  // The meeting that was recorded is reported again too, but had its turn, so just the interview
  // comes back.
  await report()
  await report({ pid: 8, title: 'Interview' })
  expect(manager.getPrompts()).toMatchObject([{ type: 'detected', title: 'Interview' }])
})

// Plain http, an address with a user name and an empty one are all dropped. The last is kept in
// the normal form of a URL, which adds the slash.
test.each([
  ['http://zoom.example/7', null],
  ['https://user@zoom.example/7', null],
  ['', null],
  ['https://zoom.example', 'https://zoom.example/'],
])('the address %j is offered as %j', async (url, meetingUrl) => {
  await report({ url })
  expect(manager.getPrompts()).toMatchObject([{ meetingUrl }])
})

test('a lookup that comes too late offers nothing, and one that breaks lets the next report try again', async () => {
  let answer = (_: Response) => {}
  calendar = () => new Promise((resolve) => (answer = resolve))
  await report()
  // The meeting ends while its lookup is still open, so the answer below has nothing left to
  // offer.
  module.meetings.end(zoom)
  answer(Response.json({ items: [] }))
  await vi.advanceTimersByTimeAsync(0)
  expect(shown()).toEqual([])

  // A list of null breaks the lookup. The meeting doesn't count as offered by that, and the next
  // report looks again.
  calendar = async () => Response.json({ items: null })
  await report()
  expect(shown()).toEqual([])
  calendar = async () => Response.json({ items: [] })
  await report()
  expect(shown()).toEqual(['detected'])
})

test('a meeting is offered for the workspace that the user is in once its calendar has answered', async () => {
  const answers: ((response: Response) => void)[] = []
  calendar = () => new Promise((resolve) => answers.push(resolve))
  await report()
  workspaceId = 'other'
  // This answers the lookup made for 'w'. As the workspace has changed, it leads to a second
  // lookup instead of an offer, and that one is answered below.
  answers[0]!(Response.json({ items: [] }))
  await vi.advanceTimersByTimeAsync(0)
  expect(shown()).toEqual([])
  answers[1]!(Response.json({ items: [] }))
  await vi.advanceTimersByTimeAsync(0)
  await manager.startRecording(manager.getPrompts()[0]!.id)
  expect(recorder.start.mock.lastCall?.[0]).toMatchObject({ target: { type: 'new', workspaceId: 'other' } })
})

test('an offer that can’t be taken up becomes a notice', async () => {
  // A title of spaces counts as none. The notice then has a title made for it, recognised here by
  // a digit.
  await report({ title: ' ' })
  recorder.start.mockResolvedValueOnce({ type: 'error', error: { type: 'permission', permission: 'microphone' } })
  await manager.startRecording(manager.getPrompts()[0]!.id)
  expect(recorder.start.mock.lastCall?.[0]).toMatchObject({
    source: { type: 'app', pid: 7 },
    meeting: { key: 'zoom:7' },
  })
  expect(manager.getPrompts()).toMatchObject([{ type: 'notice', notice: { operation: 'start' } }])
  const { notice } = manager.getPrompts()[0] as { notice: { title: string } }
  expect(notice.title).toMatch(/\d/)
})

test('the capture ends 45 seconds after its meeting, of which those under the pointer don’t count', async () => {
  await report()
  await manager.startRecording(manager.getPrompts()[0]!.id)
  expect(shown()).toEqual([])
  module.meetings.end(zoom)
  await vi.advanceTimersByTimeAsync(25_000)
  const { id } = ended()
  // Sets the wall clock back an hour. 25 of the 45 seconds have passed, and the end is still named
  // 20 seconds ahead, because the countdown measures by a clock that this doesn't move.
  vi.setSystemTime(Date.now() - 3_600_000)
  expect(ended().countdown).toEqual({ status: 'running', endsAt: Date.now() + 20_000 })
  manager.setHoveredPrompt(id)
  expect(ended().countdown).toEqual({ status: 'paused', remainingMs: 20_000 })
  // Longer than the whole countdown, so a timer that kept running would have ended the capture.
  await vi.advanceTimersByTimeAsync(60_000)
  // The keyboard, too, holds it.
  manager.setFocusedPrompt(id)
  // The focus was set before the pointer leaves, so the countdown has no moment in between to run
  // on.
  manager.setHoveredPrompt(null)
  expect(manager.getPrompts()).toMatchObject([{ focused: true, countdown: { status: 'paused' } }])
  manager.setFocusedPrompt(null)
  expect(ended().id).toBe(id)
  // The 20 seconds left at the pause start afresh from here: one millisecond short nothing
  // happens, and the next one ends the capture.
  await vi.advanceTimersByTimeAsync(19_999)
  expect(recorder.end).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(recorder.end).toHaveBeenCalledWith('meeting_ended', 'new')
  expect(shown()).toEqual([])
})

test('the countdown goes when the meeting goes on or the user dismisses it, and the capture stays', async () => {
  // Starts a capture without an offer. Its key, made of platform and pid, is what ties it to the
  // meeting that ends next.
  recorder.record({ id: 'new', title: 'Stand-up', meetingKey: 'zoom:7' })
  module.meetings.end(zoom)
  await report()
  expect(shown()).toEqual([])
  module.meetings.end(zoom)
  manager.dismiss(ended().id)
  // Beyond the 45 seconds, so a countdown that was merely hidden would show itself.
  await vi.advanceTimersByTimeAsync(50_000)
  expect(recorder.end).not.toHaveBeenCalled()
})

test('an interrupted capture goes on with its meeting once its audio is saved, unless it was dismissed', async () => {
  recorder.interrupted = [interruption]
  recorder.saving = true
  await report()
  expect(recorder.start).not.toHaveBeenCalled()
  recorder.saving = false
  // Nothing is being captured before or after; the event just makes the manager look again now
  // that saving is over.
  recorder.record(null)
  await vi.advanceTimersByTimeAsync(0)
  expect(recorder.start.mock.lastCall?.[0]).toMatchObject({ target: { type: 'existing', recordingId: 'earlier' } })
  expect(manager.getPrompts()).toMatchObject([{ type: 'resumed', recordingId: 'earlier', title: 'Earlier' }])
  await manager.endRecording(manager.getPrompts()[0]!.id)
  expect(recorder.end).toHaveBeenCalledWith('user_stopped', 'earlier')

  // Three ways to lose a resume that waits for the recorder: the interruption is gone, watching
  // stops, or the meeting ends.
  for (const lose of [
    () => (recorder.interrupted = []),
    () => manager.setWatching(false),
    () => module.meetings.end(zoom),
  ]) {
    // Ends what the round before left behind, so that the report below counts as a new meeting.
    module.meetings.end(zoom)
    recorder.start.mockClear()
    recorder.interrupted = [interruption]
    recorder.saving = true
    await report()
    lose()
    recorder.saving = false
    recorder.record(null)
    await vi.advanceTimersByTimeAsync(0)
    expect(recorder.start).not.toHaveBeenCalled()
    // One of the three turned watching off, and the next round needs it.
    manager.setWatching(true)
  }
})

test('a meeting that was perhaps being recorded before is only offered once it is known whose recording that was', async () => {
  for (const [interrupted, result] of [
    [[interruption], 'resumed'],
    [[], 'detected'],
  ] as const) {
    // Both rounds begin with an interruption in the list. In the second it disappears once the
    // user is known, and the meeting becomes an ordinary offer.
    recorder.interrupted = [interruption]
    recorder.knowsUser = false
    await report()
    await report()
    expect(shown()).toEqual([])
    recorder.knowsUser = true
    recorder.interrupted = [...interrupted]
    recorder.record(null)
    await report()
    expect(shown()).toEqual([result])
    module.meetings.end(zoom)
    // Frees the recorder, which the first round left with a resumed capture.
    recorder.record(null)
  }
})

test('an interrupted capture that can’t go on is told of once, and tried again while the meeting lasts', async () => {
  recorder.interrupted = [interruption]
  const error = { type: 'failed', error: { name: 'Error', message: 'No answer' } } as const
  // Two failures are queued; the third call falls through to the recorder's usual start and
  // succeeds.
  recorder.start.mockResolvedValueOnce({ type: 'error', error }).mockResolvedValueOnce({ type: 'error', error })
  for (const tries of [1, 2, 3]) {
    await report()
    // A second report at the same moment must not cause another try, so the count below rises by
    // one a round.
    await report()
    expect(recorder.start).toHaveBeenCalledTimes(tries)
    // The second failure adds no notice, and the first one's is still there beside the resumed
    // capture.
    expect(shown()).toEqual(tries === 3 ? ['notice', 'resumed'] : ['notice'])
    // By now the pause between tries is over, and the next report starts one.
    await vi.advanceTimersByTimeAsync(15_000)
  }
})
