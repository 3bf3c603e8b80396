/*
 * Takes a `MeetingWatcher` through simulated time, on a made-up system whose microphone, window
 * title and failures change between looks. `setUp` turns the watcher's events into lines of text,
 * and `look` moves the clock and takes those lines out, so each expectation sees only what is new.
 * The fake timers must be in place before `watch` sets its interval.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MeetingWatcher } from './MeetingWatcher.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A browser that may use the microphone, behind a window title. */
function setUp() {
  const now = { microphone: false, title: '', failing: '' }
  const failAt = (command: string) => {
    if (now.failing === command) throw new Error('The system is busy')
  }
  const listApps = vi.fn(async () => {
    failAt('listApps')
    return [{ pid: 7, name: 'Google Chrome', isUsingMic: now.microphone, isPlayingAudio: false }]
  })
  const readUses = async () => {
    failAt('readUses')
    return now.microphone ? [{ by: '7', microphone: true, playing: false }] : []
  }
  const watcher = new MeetingWatcher({ readUses, listApps }, async () => [now.title])
  const reports: string[] = []
  for (const event of ['started', 'updated', 'ended'] as const) {
    watcher.on(event, ({ platform, pid, title, shouldRecord }) =>
      reports.push(`${event} ${platform}:${pid} ${title} ${shouldRecord ? 'record' : 'wait'}`),
    )
  }
  const look = async (times = 1) => {
    // Must match the watcher's interval. The async variant also lets the promises of each look
    // settle.
    await vi.advanceTimersByTimeAsync(5000 * times)
    return reports.splice(0)
  }
  return { now, watcher, listApps, look }
}

test('a meeting keeps its platform and title behind other pages, and ends some time after its microphone', async () => {
  const { now, watcher, listApps, look } = setUp()
  watcher.watch()
  await look(10)
  expect(listApps).not.toHaveBeenCalled()

  Object.assign(now, { microphone: true, title: 'Meet – Weekly' })
  expect(await look()).toEqual(['started meet:7 Weekly record'])
  now.title = 'News'
  // The new title tells nothing, so what is known of the meeting stays.
  expect(await look(2)).toEqual(['updated meet:7 Weekly record', 'updated meet:7 Weekly record'])
  now.microphone = false
  // Two looks without the meeting are one short of its end, and the next sighting sets the count
  // back to zero.
  expect(await look(2)).toEqual([])
  now.microphone = true
  expect(await look()).toEqual(['updated meet:7 Weekly record'])
  now.microphone = false
  expect(await look(4)).toEqual(['ended meet:7 Weekly record'])
})

test('a microphone alone is worth recording once it stays in use', async () => {
  const { now, watcher, look } = setUp()
  now.microphone = true
  watcher.watch()
  // `watch` looks at once and again after five seconds, hence two reports. The double space is the
  // empty title.
  expect(await look()).toEqual(['started browser:7  wait', 'updated browser:7  record'])
  watcher.unwatch()
  expect(await look(5)).toEqual([])
  watcher.watch()
  // `unwatch` forgot the meeting, so it starts anew and has to wait again.
  expect((await look())[0]).toBe('started browser:7  wait')
})

test.each(['readUses', 'listApps'])('a meeting doesn’t end because %s fails for a while', async (command) => {
  const { now, watcher, look } = setUp()
  Object.assign(now, { microphone: true, title: 'Meet – Weekly' })
  watcher.watch()
  await look()
  now.failing = command
  // A changed title makes the watcher list the programs again; otherwise a failing `listApps`
  // would never be called.
  now.title = 'Meet – Weekly 2'
  expect(await look(10)).not.toContainEqual(expect.stringContaining('ended'))
  Object.assign(now, { microphone: false, failing: '' })
  expect((await look(4)).at(-1)).toContain('ended meet:7')
})
