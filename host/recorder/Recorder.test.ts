/*
 * Drives a `Recorder` from start to delivery against the service that `ground` holds, with a
 * counting module in place of real sound, so that a lost, doubled or reordered sample shows up as
 * a difference in bytes. Recorders come from `openRecorder` and share one folder and one list of
 * interrupted captures within a test, so opening a second one plays the next start of the program
 * with whatever the first one left. Faults put on the service make it refuse, hang or close
 * connections. Results are read from the recorder's state, the service's data and the files on
 * disk, and much of that settles late, which is why so many checks poll through `eventually`.
 */
import { once } from 'node:events'
import { access, cp, mkdir, open, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import path from 'node:path'
import { afterEach, describe, expect, test, vi } from 'vitest'
import type { Recording } from '~/api/records.ts'
import type { RecorderNotice, RecordingTarget } from '~/bridge/recorder.ts'
import { CounterModule, countedAudio } from '~/packages/meeting-record/counter.ts'
import { forEveryone } from '~/service/rows.ts'
import { clientOf } from '~/service/testing.ts'
import { CaptureInterruptionStore } from './CaptureInterruptionStore.ts'
import { isGone } from './findRecording.ts'
import { Recorder } from './Recorder.ts'
import { RecordingDelivery } from './delivery/RecordingDelivery.ts'
import { eventually, prepareGround, QUICK, workspaceOf } from './testing.ts'

const ground = prepareGround()
/**
 * Recorders that the current test has opened, including those opened inside `leave`, so that the
 * hook below can shut them down even when the test failed halfway.
 */
const opened: Recorder[] = []

/**
 * Called twice in a test, it gives two recorders on the same spool folder and list file, but each
 * with its own store, which has to load that file itself. Another `userId` signs somebody else in
 * on the same machine.
 */
function openRecorder(userId = 'linh', module = new CounterModule(), timing = QUICK) {
  module.live = false
  const client = clientOf(ground.service, userId)
  const recorder = new Recorder({
    meetingRecord: module,
    apiUrl: ground.service.url,
    auth: client.getConfig().auth!,
    client,
    spoolDir: path.join(ground.folder, 'recordings'),
    interruptions: new CaptureInterruptionStore(path.join(ground.folder, 'capture-interruptions.json')),
    timing,
  })
  opened.push(recorder)
  // The listener is attached before the recorder is handed out, and the returned array keeps
  // growing. A test can therefore look at `notices` at any time and also claim that nothing was
  // told.
  const notices: RecorderNotice[] = []
  recorder.on('notice', (notice) => notices.push(notice))
  return { recorder, module, notices }
}
type Opened = ReturnType<typeof openRecorder>

afterEach(async () => {
  // `splice(0)` empties the list while handing it over, so the next test starts without old
  // recorders. Those that a test has shut down itself are shut down a second time here, which the
  // recorder has to bear.
  await Promise.all(opened.splice(0).map((recorder) => recorder.shutdown()))
})

/**
 * The default title matters: tests further down recognise the notice about lost audio by
 * 'Stand-up'.
 */
const target = (title = 'Stand-up'): RecordingTarget => ({
  type: 'new',
  workspaceId: workspaceOf(ground),
  title,
  calendarEvent: null,
})
const existing = ({ id, workspace_id }: Recording) =>
  ({ type: 'existing', workspaceId: workspace_id, recordingId: id }) as const

/**
 * Throws the whole result as JSON when the capture didn't start. A test that expects a refusal can
 * match on that text, as the one about the missing right to record does with '"ended"'.
 */
async function start({ recorder }: Opened, to = target()): Promise<Recording> {
  const result = await recorder.start({ target: to, source: { type: 'system' }, meeting: null })
  if (result.type !== 'started') throw new Error(JSON.stringify(result))
  return result.recording
}

/**
 * Bytes, not samples, at two bytes for each sample: 24,000 produced samples are complete at a
 * length of 48,000.
 */
const received = ({ id }: Recording) => ground.service.streams.received(id)
/**
 * Looks the row up anew each time because some tests replace the whole array. What it returns is
 * the service's own object, so setting `is_live` on it ends the recording as another device would.
 */
const stored = ({ id }: Recording) => ground.service.data.recordings.find((recording) => recording.id === id)
const recordings = () => ground.service.data.recordings.length
/**
 * A folder that can't be read counts as empty, since before the first capture there may be none.
 */
const folders = () => readdir(path.join(ground.folder, 'recordings')).catch(() => [])
/** The sound of the only file that is left beside the session. */
async function readWav(...folder: string[]): Promise<Buffer> {
  // The listing has to match exactly, so this also fails while the sound is still being converted
  // or other files lie about. Callers poll it for that reason. It is sorted because the order of
  // `readdir` isn't guaranteed.
  expect((await readdir(path.join(...folder))).toSorted()).toEqual(['audio.wav', 'session.json'])
  // Drops the 44 bytes of a plain WAV header, which leaves bare samples to compare with
  // `countedAudio`.
  return (await readFile(path.join(...folder, 'audio.wav'))).subarray(44)
}
/**
 * Reads the file itself, which holds the records of all users. The state's `interrupted` may show
 * fewer, as the store's `list` leaves out other users' records. It throws while the file doesn't
 * exist or is damaged.
 */
const interruptions = async () =>
  JSON.parse(await readFile(path.join(ground.folder, 'capture-interruptions.json'), 'utf8'))
const idle = { capture: { status: 'idle' }, saving: [], interrupted: [] }

test('a capture with every control on its way reaches the service whole', async () => {
  const client = openRecorder()
  const { recorder, module } = client
  // Process 1 can't be captured, so the start has to fall back to the sound of the whole system
  // instead of failing. That is why the state shows a source other than the one asked for.
  module.beforeStart = (source) => {
    if (source.type === 'process' && source.pid === 1) throw new Error('No such process')
  }
  const recording = await recorder.start({
    target: target(`  ${'Long title '.repeat(20)}`),
    source: { type: 'app', pid: 1, name: 'Zoom' },
    meeting: null,
  })
  expect(recording).toMatchObject({ type: 'started' })
  expect(recorder.getState().capture).toMatchObject({ status: 'recording', source: { type: 'system' } })
  module.session!.produce(30_000)

  // Kept because `module.session` points to the new session after the switch, and the old one must
  // be seen to have stopped.
  const before = module.session!
  module.beforeStart = async () => {
    // Set while there is no session to set it on.
    recorder.setMicrophoneMuted(true)
    recorder.pause()
  }
  // Muting and pausing happen in `beforeStart`, when the new session doesn't exist yet. The
  // recorder has to remember both and apply them once it does, or the user would be heard after
  // muting.
  expect(await recorder.setSource({ type: 'app', pid: 2, name: 'Meet' })).toEqual({ type: 'switched' })
  expect(before.stopped).toBe(true)
  expect(module.session).toMatchObject({ paused: true, mixedAudio: { muted: true } })
  expect(recorder.getState().capture).toMatchObject({ clock: { type: 'paused' }, microphoneMuted: true })
  module.beforeStart = () => {}
  recorder.resume()
  module.session!.produce(30_001)

  module.session!.systemAudio.emit('interrupted', 'app-exited')
  await eventually(() => expect(recorder.getState().capture).toMatchObject({ source: { type: 'system' } }))
  module.session!.produce(5)

  // Listens before `end` is called. The event may fire before `end` resolves, and a listener added
  // afterwards would wait for ever. The other tests keep to the same order.
  const completed = once(recorder, 'completed')
  await recorder.end()
  const [finished] = (await completed) as [Recording]
  // The three sessions gave 30,000 + 30,001 + 5 = 60,006 samples. They must arrive as one unbroken
  // count, across both the switch and the application's exit.
  expect(received(finished).equals(countedAudio(0, 60_006))).toBe(true)
  expect(stored(finished)).toMatchObject({ end_reason: 'user_stopped', is_live: false })
  await eventually(() => expect(recorder.getState()).toEqual(idle))
  expect([await folders(), await interruptions()]).toEqual([[], []])
})

test('what is said while the service makes a recording belongs to that', async () => {
  const client = openRecorder()
  const creation = ground.service.faults.hold('createRecording')
  const started = start(client)
  await creation.arrived
  // The session is there although the service hasn't answered yet: capturing doesn't wait for the
  // recording to be made, so the first words aren't lost.
  await eventually(() => expect(client.module.session).toBeDefined())
  client.module.session!.produce(30_000)
  const heardAt = Date.now()
  creation.release()
  const recording = await started
  // `heardAt` is taken after the sound and before the service may answer. A clock that began only
  // with the service's answer would lie later than this and leave out what was already said. One
  // millisecond is allowed for rounding.
  const startedAt = expect.toSatisfy((time: number) => time <= heardAt + 1)
  expect(client.recorder.getState().capture).toMatchObject({ clock: { startedAt } })
  client.module.session!.produce(5)
  const completed = once(client.recorder, 'completed')
  await client.recorder.end()
  await completed
  expect(received(recording).equals(countedAudio(0, 30_005))).toBe(true)
})

describe('a start that goes no further leaves nothing behind', () => {
  // Pairs what goes wrong with the result that `start` must give. The body below then checks for
  // every case that neither the service nor the disk nor the module keeps a trace.
  const cases: Record<string, [prepare: (opened: Opened) => unknown, result: object]> = {
    'without the permission': [
      ({ module }) => (module.answers['system-audio'] = 'denied'),
      { type: 'error', error: { type: 'permission', permission: 'system-audio' } },
    ],
    'when nothing can be captured': [
      ({ module }) => {
        module.beforeStart = () => {
          throw Object.assign(new Error('No audio'), { name: 'CaptureError' })
        }
      },
      { type: 'error', error: { type: 'failed', error: { name: 'CaptureError' } } },
    ],
    'when the service refuses': [
      () =>
        ground.service.faults.add('createRecording', {
          error: { status: 403, body: { code: 'forbidden_action', message: 'No' } },
        }),
      { type: 'error', error: { type: 'failed', error: { code: 'forbidden_action' } } },
    ],
    'canceled while the recording is made': [
      ({ recorder }) => {
        // Both ends fall into the 100 ms that the service takes to answer: at 30 ms one that names
        // another recording, at 60 ms one that names none and so means whatever is under way.
        ground.service.faults.add('createRecording', { delay: 100 })
        setTimeout(() => void recorder.end('capture_failed', 'another recording'), 30)
        setTimeout(() => void recorder.end(), 60)
      },
      { type: 'canceled' },
    ],
    'canceled while the capture starts': [
      ({ recorder, module }) => {
        module.beforeStart = () => void recorder.end()
      },
      { type: 'canceled' },
    ],
  }
  test.each(Object.entries(cases))('%s', async (_, [prepare, result]) => {
    const client = openRecorder()
    // Compared with the count before, because the service may hold recordings from the outset.
    const before = recordings()
    prepare(client)
    const starting = client.recorder.start({ target: target(), source: { type: 'system' }, meeting: null })
    // Checked without awaiting anything: `start` has to change the state before its first pause,
    // or a second click could slip in between.
    expect(client.recorder.getState().capture).toEqual({ status: 'starting' })
    // A second start while the first is under way is turned down at once, and must not change how
    // the first one turns out.
    expect(await client.recorder.start({ target: target(), source: { type: 'system' }, meeting: null })).toEqual({
      type: 'canceled',
    })
    expect(await starting).toMatchObject(result)
    expect(client.recorder.getState()).toEqual(idle)
    // Holds whether the service refused, was never asked or had already made the recording when
    // the cancel came. In the last case it must have been removed again.
    expect([recordings(), await folders()]).toEqual([before, []])
    expect(client.module.session).toBeUndefined()
  })
})

describe('the capture ends', () => {
  // For each way of ending: the end reason that the service must store, the notices that the user
  // gets, and what brings the end about. An empty list means that the user is told nothing.
  const cases: Record<
    string,
    [reason: string, notices: string[], happens: (opened: Opened, recording: Recording) => unknown]
  > = {
    'at the length limit': ['limit_reached', ['limitReached'], (_, { id }) => ground.service.streams.reachLimit(id)],
    'although it can’t be stopped': [
      'meeting_ended',
      [],
      ({ recorder, module }, { id }) => {
        module.session!.stopRecording = () => Promise.reject(new Error('The module is gone'))
        return recorder.end('meeting_ended', id)
      },
    ],
    'although its audio closes without an end': [
      'user_stopped',
      [],
      ({ recorder, module }) => {
        const session = module.session!
        // Claims to have stopped, then destroys the stream 20 ms later. A destroyed stream closes
        // without an 'end' event, so a recorder that waited for that event alone would never
        // complete.
        session.stopRecording = async () => {
          session.stopped = true
          setTimeout(() => session.mixedAudio.destroy(), 20)
        }
        return recorder.end()
      },
    ],
    'when neither the new nor the old source can be captured': [
      'capture_failed',
      ['capture'],
      async ({ recorder, module }) => {
        // From here on no session can start, so the switch fails and so does the way back to the
        // old source. With nothing left to capture, the recording has to end by itself.
        module.beforeStart = () => Promise.reject(new Error('No audio'))
        expect(await recorder.setSource({ type: 'app', pid: 1, name: 'Zoom' })).toEqual({ type: 'failed' })
      },
    ],
  }
  test.each(Object.entries(cases))('%s', async (_, [reason, notices, happen]) => {
    const client = openRecorder()
    const recording = await start(client)
    client.module.session!.produce(24_000)
    // Waits until the sound has arrived, so that the end is tested on a connected stream and not
    // on one that is still opening.
    await eventually(() => expect(received(recording).length).toBe(48_000))
    const completed = once(client.recorder, 'completed')
    await happen(client, recording)
    await completed
    expect(stored(recording)).toMatchObject({ end_reason: reason })
    // Failures are reduced to the operation that failed and other notices to their type, so that
    // one list of words can describe both.
    expect(client.notices.map((notice) => (notice.type === 'failed' ? notice.operation : notice.type))).toEqual(notices)
    await eventually(() => expect(client.recorder.getState()).toEqual(idle))
  })
})

test('a capture whose audio ends by itself is started again', async () => {
  const client = openRecorder()
  const recording = await start(client)
  client.module.session!.produce(1000)
  await eventually(() => expect(received(recording).length).toBe(2000))
  client.module.session!.mixedAudio.destroy()
  await eventually(() => expect(client.module.sessions).toHaveLength(2))
  client.module.session!.produce(1000)
  await eventually(() => expect(received(recording).equals(countedAudio(0, 2000))).toBe(true))

  // But not for ever.
  client.module.beforeStart = () => void setTimeout(() => client.module.session!.mixedAudio.destroy())
  // Ends the second session. The third is destroyed as soon as it has started, and then the
  // recorder must give up with a notice and not open a fourth, or it would restart without end.
  client.module.session!.mixedAudio.destroy()
  await eventually(() => expect(client.notices).toMatchObject([{ operation: 'capture' }]))
  expect(client.module.sessions).toHaveLength(3)
})

test.each([
  ['before', true],
  ['after', false],
])(
  'when the captured application exits, and its audio ends %s that is known, all audio goes on',
  async (_, audioFirst) => {
    const client = openRecorder()
    const recording = await start(client)
    await client.recorder.setSource({ type: 'app', pid: 1, name: 'Zoom' })
    const session = client.module.session!
    session.produce(1000)
    await eventually(() => expect(received(recording).length).toBe(2000))
    // Trying the same application again would now fail. Only a recorder that turns to the system's
    // sound can go on.
    client.module.beforeStart = ({ type }) => {
      if (type === 'process') throw new Error('No such process')
    }
    const events = [() => session.mixedAudio.destroy(), () => session.systemAudio.emit('interrupted', 'app-exited')]
    // Both are known before anything can be done about the first.
    ground.service.faults.add('getCurrentSession', { delay: 100 })
    // The delayed answer keeps `resumeUploads` busy for 100 ms. The two events come within about
    // 20 ms, so both are in before the recorder can act on either.
    const resuming = client.recorder.resumeUploads()
    for (const happen of audioFirst ? events : events.toReversed()) {
      happen()
      await new Promise((passed) => setTimeout(passed, 10))
    }
    await resuming
    await eventually(() => expect(client.recorder.getState().capture).toMatchObject({ source: { type: 'system' } }))
    client.module.session!.produce(1000)
    await eventually(() => expect(received(recording).equals(countedAudio(0, 2000))).toBe(true))
    // One session for the system, one for the application, one for the system again. A fourth
    // would mean that the two events were handled as two separate breakdowns.
    expect([client.module.sessions.length, client.notices]).toEqual([3, []])
  },
)

test('a service that doesn’t answer about another recording holds up neither a new source nor the end', async () => {
  const client = openRecorder()
  const { recorder, module } = client
  const recording = await start(client)
  const { arrived, release } = ground.service.faults.hold('fetchRecording')
  // Not awaited, since it can't finish before `release` is called at the end of the test.
  void recorder.endInterrupted({ type: 'existing', workspaceId: workspaceOf(ground), recordingId: 'another' })
  await arrived
  module.session!.produce(1000)
  // Resolves while the request about the other recording still hangs, so a switch must not queue
  // up behind it.
  expect(await recorder.setSource({ type: 'app', pid: 1, name: 'Zoom' })).toEqual({ type: 'switched' })
  module.session!.produce(1000)
  const completed = once(recorder, 'completed')
  // One that starts while the capture ends is stopped too.
  module.beforeStart = () => void recorder.end()
  void recorder.setSource({ type: 'system' })
  await completed
  expect(module.session).toBeUndefined()
  expect(recorder.getState().capture).toEqual({ status: 'idle' })
  expect(received(recording).equals(countedAudio(0, 2000))).toBe(true)
  // Everything above has passed without this answer.
  release()
})

test('a clock that is moved back changes nothing about how long a capture has taken, which grows again after a pause', async () => {
  const client = openRecorder()
  const { recorder } = client
  await start(client)
  const { now } = Date
  // Puts the wall clock back by an hour. A duration taken from `Date.now` would come out near
  // -3,600,000 ms.
  vi.spyOn(Date, 'now').mockImplementation(() => now() - 3_600_000)
  recorder.pause()
  const { capture } = recorder.getState()
  // A precision of -4 allows a difference of up to 5,000 ms, which is wide enough for a slow
  // machine and far too narrow for the missing hour.
  expect(capture).toMatchObject({ clock: { type: 'paused', elapsedMs: expect.closeTo(0, -4) } })

  recorder.resume()
  const passed = performance.now.bind(performance)
  // Moves only the monotonic clock forward by a minute. The time before the pause, close to 0,
  // plus these 60,000 ms is what the second pause must show.
  vi.spyOn(performance, 'now').mockImplementation(() => passed() + 60_000)
  recorder.pause()
  expect(recorder.getState().capture).toMatchObject({ clock: { elapsedMs: expect.closeTo(60_000, -4) } })
})

test('a full disk ends the capture, and what it held is delivered at once', async () => {
  const client = openRecorder()
  await client.recorder.resumeUploads()
  const recording = await start(client)
  client.module.session!.produce(24_000)
  await eventually(() => expect(received(recording).length).toBe(48_000))
  // From here the second 24,000 samples are sure to be in the file, at 96,000 bytes in all, but
  // may not have reached the service.
  ground.service.streams.disconnect(recording.id)
  client.module.session!.produce(24_000)
  const file = path.join(ground.folder, 'recordings', recording.id, 'audio.pcm')
  await eventually(async () => expect((await readFile(file)).length).toBe(96_000))
  // Opened only to get at the prototype that file handles share, as Node doesn't export the class.
  // Mocking `write` there also hits the handle that the recorder already has open.
  const handle = await open(file)
  vi.spyOn(Object.getPrototypeOf(handle) as typeof handle, 'write').mockRejectedValue(new Error('no space left'))
  await handle.close()
  const completed = once(client.recorder, 'completed')
  client.module.session!.produce(24_000)
  client.module.session!.produce(24_000)
  await completed
  await eventually(() => expect(client.recorder.getState()).toEqual(idle))
  expect(client.notices).toMatchObject([{ operation: 'save', error: { error: { message: 'no space left' } } }])
  expect([await interruptions(), await folders()]).toEqual([[], []])
  // The first two portions, 24,000 + 24,000 samples, were on disk before it filled up and are
  // delivered. The two produced afterwards could not be written.
  expect(received(recording).equals(countedAudio(0, 48_000))).toBe(true)
  expect(stored(recording)).toMatchObject({ end_reason: 'save_failed' })
})

describe('a capture ends whose recording', () => {
  const remove = (recording: Recording) =>
    void (ground.service.data.recordings = ground.service.data.recordings.filter(({ id }) => id !== recording.id))
  const aside = () => readdir(path.join(ground.folder, 'recordings-unsaved')).catch(() => [])

  test('the user has deleted, of which nothing stays', async () => {
    const client = openRecorder()
    const recording = await start(client)
    client.module.session!.produce(24_000)
    remove(recording)
    ground.service.streams.disconnect(recording.id)
    await eventually(() => expect(client.recorder.getState().capture).toEqual({ status: 'idle' }))
    // Tells the recorder that the user deleted this recording on purpose. The next test leaves
    // this call out, and there the same loss is told and the audio kept.
    await client.recorder.discardRecording(recording.id)
    expect(client.module.session).toBeUndefined()
    expect([client.recorder.getState(), await interruptions(), await folders()]).toEqual([idle, [], []])
    // A notice that comes late would slip past a check made at once, so the test gives it three
    // and a half seconds to turn up.
    await new Promise((told) => setTimeout(told, 3500))
    expect([client.notices, await aside()]).toEqual([[], []])
  })

  test.each<[string, (recording: Recording) => () => void]>([
    ['somebody else has deleted', (recording) => (remove(recording), () => {})],
    [
      'is in a workspace that the user was removed from',
      ({ workspace_id }) => {
        const { data } = ground.service
        const { members } = data
        // Takes away just this user's membership in just this workspace. The returned function
        // puts the old list back, because the recorder is looked at once more after access has
        // returned.
        data.members = members.filter((member) => member.workspace_id !== workspace_id || member.user_id !== 'linh')
        return () => void (data.members = members)
      },
    ],
  ])('%s, which is told once; its audio is kept', async (_, lose) => {
    const client = openRecorder()
    const recording = await start(client)
    client.module.session!.produce(24_000)
    await eventually(() => expect(received(recording).length).toBe(48_000))
    const giveBack = lose(recording)
    client.module.session!.produce(100)
    await eventually(() => expect(client.notices).toMatchObject([{ operation: 'save', title: 'Stand-up' }]))
    // Goes through the leftovers again. A second notice or a second copy set aside would show in
    // the counts below.
    await client.recorder.resumeUploads()
    giveBack()
    expect(client.module.session).toBeUndefined()
    expect([client.recorder.getState(), client.recorder.busy, await interruptions()]).toEqual([idle, false, []])
    expect([client.notices.length, await folders(), (await aside()).length]).toEqual([1, [], 1])
  })
})

test('neither a refusal nor another account says that a recording is gone', async () => {
  const client = openRecorder()
  const recording = await start(client)
  const { members } = ground.service.data
  ground.service.data.members = members.filter(({ user_id }) => user_id !== 'linh')
  // A 403 says only that the question was refused. If it passed for a deletion, the recorder would
  // give up audio that can still be delivered, so the connection is merely 'failed' and the folder
  // stays.
  ground.service.faults.add('fetchRecording', {
    error: { status: 403, body: { code: 'forbidden_action', message: 'No' } },
    times: 100,
  })
  ground.service.streams.disconnect(recording.id)
  await eventually(() => expect(client.recorder.getState().capture).toMatchObject({ connection: 'failed' }))
  ground.service.data.members = members
  expect(client.notices).toEqual([])
  expect(await folders()).toEqual([recording.id])

  ground.service.faults.clear()
  const unknown = { ...recording, id: 'unknown' }
  const marcus = clientOf(ground.service, 'marcus')
  // The client is signed in as marcus both times. Asked on behalf of linh, his not finding the
  // recording proves nothing, hence false. Asked on his own behalf, it does.
  expect([await isGone(marcus, unknown, 'linh'), await isGone(marcus, unknown, 'marcus')]).toEqual([false, true])
})

test.each(['the user asks for it', 'the service answers again'])(
  'a stream that gave up goes on when %s',
  async (when) => {
    const client = openRecorder()
    const reopenStream = ground.service.faults.add('recordingStream', { close: true, times: 1000 })
    const recording = await start(client)
    // Added only after the start, so that the capture gets going and then finds neither the stream
    // nor an answer about the recording.
    const answerAgain = ground.service.faults.add('fetchRecording', { close: true, times: 1000 })
    client.module.session!.produce(24_000)
    await eventually(() => expect(client.recorder.getState().capture).toMatchObject({ connection: 'failed' }))
    client.module.session!.produce(24_000)
    await client.recorder.end()
    expect(client.recorder.getState().saving).toMatchObject([{ status: 'failed', error: { type: 'failed' } }])
    // A delivery that has given up is still listed under `saving`, but no longer counts as work in
    // progress.
    expect(client.recorder.busy).toBe(false)
    const completed = once(client.recorder, 'completed')
    reopenStream()
    // `fetchRecording` stays broken in the first case, so the user's retry has to succeed without
    // it. In the second nobody calls the recorder, which must notice by itself that the service
    // answers again.
    if (when.startsWith('the user')) client.recorder.retryDelivery(recording.id)
    else answerAgain()
    await completed
    expect(received(recording).equals(countedAudio(0, 48_000))).toBe(true)
  },
)

describe('what a capture leaves, and what becomes of it', () => {
  /** Captures two seconds of which the service has got none, and stops in the given way. */
  async function leave(stop: (opened: Opened) => unknown) {
    const client = openRecorder()
    await client.recorder.resumeUploads()
    ground.service.faults.add('recordingStream', { close: true, times: 1000 })
    const recording = await start(client)
    client.module.session!.produce(48_000)
    const file = path.join(ground.folder, 'recordings', recording.id, 'audio.pcm')
    // All 96,000 bytes must be on disk before the stop, because `kill` copies the files as they
    // are and anything later would be missing from the copy.
    await eventually(async () => expect((await readFile(file)).length).toBe(96_000))
    await stop(client)
    ground.service.faults.clear()
    return recording
  }
  // The two differ in what they leave: a quit keeps the recording open and on the list, while a
  // sign-out ends it as 'signed_out' and takes it off. In both cases the audio stays in its
  // folder.
  const quit = ({ recorder }: Opened) => recorder.shutdown()
  const signOut = ({ recorder }: Opened) => recorder.suspendUploads()
  /** Goes on with the files as they are at this moment. */
  async function kill({ recorder }: Opened) {
    // The copy is made first, because the orderly shutdown that follows still writes files. Those
    // are thrown away with the folder, and the copy takes its place.
    const files = `${ground.folder}-killed`
    await cp(ground.folder, files, { recursive: true })
    await recorder.shutdown()
    await rm(ground.folder, { recursive: true })
    await rename(files, ground.folder)
  }
  const audio = countedAudio(0, 48_000)

  test('a sign-out ends it, and the next sign-in delivers it; another user’s changes nothing', async () => {
    const recording = await leave(signOut)
    expect(await interruptions()).toEqual([])
    const other = openRecorder('marcus')
    await other.recorder.resumeUploads()
    expect(other.recorder.getState()).toEqual(idle)
    // The other user sees nothing of it, yet the folder must survive that sign-in, or there would
    // be nothing to deliver afterwards.
    expect(await folders()).toEqual([recording.id])

    const { recorder } = openRecorder()
    const completed = once(recorder, 'completed')
    await recorder.resumeUploads()
    await completed
    expect(received(recording).equals(audio)).toBe(true)
    expect(stored(recording)).toMatchObject({ end_reason: 'signed_out' })
  })

  test.each<[string, (opened: Opened) => unknown]>([
    ['a quit', quit],
    ['a killed process', kill],
  ])('%s leaves it open: its audio is saved, and it can be resumed', async (_, stop) => {
    const recording = await leave(stop)
    const next = openRecorder()
    // A new module counts from 0. Starting at 48,000 makes the resumed sound continue the earlier
    // one, so that 48,000 + 100 samples can be compared as a single run.
    next.module.nextSample = 48_000
    await next.recorder.resumeUploads()
    // While its audio is being saved it isn't offered for resuming. It moves from `saving` to
    // `interrupted` once that is done.
    expect(next.recorder.getState()).toMatchObject({ saving: [{ status: 'saving' }], interrupted: [] })
    await eventually(() => expect(next.recorder.getState().saving).toEqual([]))
    expect(next.recorder.getState().interrupted).toMatchObject([{ recordingId: recording.id }])
    expect(received(recording).equals(audio)).toBe(true)
    expect(stored(recording)?.is_live).toBe(true)

    await start(next, existing(recording))
    expect(next.recorder.getState().interrupted).toEqual([])
    next.module.session!.produce(100)
    await next.recorder.end()
    await eventually(() => expect(stored(recording)?.is_live).toBe(false))
    expect(received(recording).equals(countedAudio(0, 48_100))).toBe(true)
  })

  test.each<[string, (opened: Opened, recording: Recording) => unknown]>([
    ['resumed', (opened, recording) => start(opened, existing(recording))],
    ['ended', ({ recorder }, recording) => recorder.endInterrupted(existing(recording))],
  ])('it can be %s although its audio could not be saved, which then follows', async (_, goOn) => {
    const recording = await leave(quit)
    const next = openRecorder()
    const { recorder } = next
    next.module.nextSample = 48_000
    ground.service.faults.add('recordingStream', { close: true, times: 1000 })
    await recorder.resumeUploads()
    await eventually(() =>
      expect(recorder.getState()).toMatchObject({
        saving: [{ status: 'failed' }],
        interrupted: [{ recordingId: recording.id }],
      }),
    )
    await goOn(next, recording)
    expect(recorder.getState().interrupted).toEqual([])
    next.module.session?.produce(100)
    await recorder.end()
    // 48,100 when the capture was resumed, 48,000 when it was only ended and no session ever
    // opened.
    const samples = next.module.nextSample
    ground.service.faults.clear()
    // Asks again with each poll, until the end of the recording has reached the service too.
    await eventually(() => {
      recorder.retryDelivery(recording.id)
      expect(stored(recording)?.is_live).toBe(false)
    })
    expect(received(recording).equals(countedAudio(0, samples))).toBe(true)
    await eventually(() => expect(recorder.getState()).toEqual(idle))
  })

  test.each<[string, () => unknown]>([
    ['says nothing', () => ground.service.faults.add('recordingStream', { hang: true, times: 1 })],
    ['never confirms what it takes', () => (ground.service.streams.orders.ignoreCheckpoints = true)],
  ])('it waits 5 seconds for an audio service that %s, then it can be resumed', async (_, disturb) => {
    const recording = await leave(quit)
    // Raises the limit for a silent service far above 5 seconds, so that this limit can't be what
    // ends the wait.
    const next = openRecorder('linh', undefined, { ...QUICK, silenceMs: 60_000 })
    next.module.nextSample = 48_000
    disturb()
    // Only `setTimeout` is faked, and it still moves along with real time, so the exchange with
    // the service goes on until the test jumps ahead.
    vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true })
    await next.recorder.resumeUploads()
    expect(next.recorder.isSaving(recording.id)).toBe(true)
    await vi.advanceTimersByTimeAsync(5000)
    vi.useRealTimers()
    await start(next, existing(recording))
    next.module.session!.produce(100)
    await next.recorder.end()
    await eventually(() => expect(stored(recording)?.is_live).toBe(false))
    expect(received(recording).equals(countedAudio(0, 48_100))).toBe(true)
  })

  test.each<[string, string, (opened: Opened) => unknown, (opened: Opened, recording: Recording) => unknown]>([
    ['resumed', 'a quit', quit, (opened, recording) => start(opened, existing(recording))],
    ['ended', 'a quit', quit, ({ recorder }, recording) => recorder.endInterrupted(existing(recording))],
    ['ended', 'a sign-out', signOut, ({ recorder }, recording) => recorder.endInterrupted(existing(recording))],
  ])('it can be %s after %s although its folder is damaged, which is told and kept', async (_, __, stop, goOn) => {
    const recording = await leave(stop)
    await writeFile(path.join(ground.folder, 'recordings', recording.id, 'session.json'), '{"recording"')
    const next = openRecorder()
    const { recorder } = next
    await recorder.resumeUploads()
    // After a quit the list still names the recording. After a sign-out the list is empty and the
    // folder gives nothing but an id, so the service has to be asked whose it is and whether it is
    // still open.
    expect(recorder.getState()).toMatchObject({ saving: [], interrupted: [{ recordingId: recording.id }] })
    await goOn(next, recording)
    next.module.session?.produce(100)
    await recorder.end()
    await eventually(() => expect(recorder.getState()).toEqual(idle))
    expect(stored(recording)?.is_live).toBe(false)
    // The damaged folder's sound isn't sent. The service gets only what the new module counts from
    // 0: 100 samples when resumed, none when ended. The earlier 48,000 are looked for in the
    // folder beside it.
    expect(received(recording).equals(countedAudio(0, next.module.nextSample))).toBe(true)
    expect(next.notices).toMatchObject([{ operation: 'save', title: 'Stand-up' }])

    const aside = path.join(ground.folder, 'recordings-unsaved')
    const [kept] = await readdir(aside)
    await eventually(async () => expect((await readWav(aside, kept!)).equals(audio)).toBe(true))
    await recorder.discardAccountRecordings('linh')
    expect(await readdir(aside)).toEqual([])
  })

  test('its audio is still delivered when a full disk doesn’t let it go on', async () => {
    const recording = await leave(quit)
    const { recorder } = openRecorder()
    // Never lifted by hand: saving gives up within these sixteen refusals, and the stream answers
    // again once they are used up.
    ground.service.faults.add('recordingStream', { close: true, times: 16 })
    await recorder.resumeUploads()
    await eventually(() => expect(recorder.isSaving(recording.id)).toBe(false))
    // The next session file would be written here.
    await mkdir(path.join(ground.folder, 'recordings', recording.id, 'session.json.tmp'))
    // A folder stands where the temporary file should go, so writing the session fails as it would
    // on a full disk. The failed start must hand the audio back for delivery and leave the
    // recording on offer.
    const result = await recorder.start({ target: existing(recording), source: { type: 'system' }, meeting: null })
    expect(result).toMatchObject({ type: 'error', error: { type: 'failed' } })
    await rm(path.join(ground.folder, 'recordings', recording.id, 'session.json.tmp'), { recursive: true })
    await eventually(() => expect(recorder.getState()).toMatchObject({ saving: [], interrupted: [{}] }))
    expect(received(recording).equals(audio)).toBe(true)
  })

  test.each<[string, (list: string) => Promise<void>]>([
    ['damaged', (list) => writeFile(list, '[{"recordingId"')],
    ['missing', (list) => rm(list)],
  ])('it can be resumed although the list of interrupted captures is %s', async (_, lose) => {
    // One is left open and one is ended, so that the folders alone have to tell them apart once
    // the list is lost.
    const [recording, over] = [await leave(kill), await leave(signOut)]
    await lose(path.join(ground.folder, 'capture-interruptions.json'))
    const { recorder } = openRecorder()
    await recorder.resumeUploads()
    await eventually(() => expect(stored(over)?.is_live).toBe(false))
    await eventually(() =>
      expect(recorder.getState()).toMatchObject({ saving: [], interrupted: [{ recordingId: recording.id }] }),
    )
    // Only the open one is put back on the list. The other folder carries an end reason, so it is
    // delivered without being offered again.
    expect(await interruptions()).toHaveLength(1)
  })

  test('it can be ended or dismissed instead, once it isn’t being saved', async () => {
    const recording = await leave(quit)
    const client = openRecorder()
    const { recorder } = client
    ground.service.faults.add('recordingStream', { close: true, times: 5 })
    await recorder.resumeUploads()
    // Ending and resuming are both refused as long as the earlier audio is on its way, since
    // either would interfere with a delivery that is still running.
    expect(await recorder.endInterrupted(existing(recording))).toEqual({ type: 'error', error: { type: 'saving' } })
    expect(await recorder.start({ target: existing(recording), source: { type: 'system' }, meeting: null })).toEqual({
      type: 'error',
      error: { type: 'saving' },
    })
    await eventually(() => expect(recorder.isSaving(recording.id)).toBe(false))
    const other = await start(client)
    const completed = once(recorder, 'completed')
    expect(await recorder.endInterrupted(existing(recording))).toEqual({ type: 'ended' })
    await completed
    expect(received(recording).equals(audio)).toBe(true)
    // Ending an old recording must not touch the capture that runs at the same time. The next call
    // names the running one, and that does stop it.
    expect(recorder.activeRecording?.recording.id).toBe(other.id)
    expect(await recorder.endInterrupted(existing(other))).toEqual({ type: 'ended' })
    expect(recorder.activeRecording).toBeNull()
    expect(await recorder.start({ target: existing(recording), source: { type: 'system' }, meeting: null })).toEqual({
      type: 'error',
      error: { type: 'ended' },
    })
    // Already off the list by now, as ending it removed its record. Dismissing it once more must
    // simply do nothing.
    await recorder.dismissInterrupted(recording.id)
    await eventually(() => expect(recorder.getState()).toEqual(idle))
  })

  test('it can’t be resumed without the right to record', async () => {
    const recording = await leave(quit)
    const client = openRecorder()
    await client.recorder.resumeUploads()
    await eventually(() => expect(client.recorder.getState().saving).toEqual([]))
    // Leaves the user as a mere viewer of a recording that is still live. The start is then
    // refused with the same 'ended' as for one that is over.
    Object.assign(stored(recording)!, { owner_id: 'marcus', permissions: [forEveryone('senna', 'viewer')] })
    await expect(start(client, existing(recording))).rejects.toThrow('"ended"')
    // A session may have been opened before the refusal came, but none may still be running.
    expect(client.module.sessions.filter(({ stopped }) => !stopped)).toEqual([])
  })

  test('it is no longer offered when it turns out to be over', async () => {
    const recording = await leave(quit)
    const { recorder } = openRecorder()
    // Three refusals hold the audio back long enough for the recording to be ended elsewhere
    // before it is delivered.
    ground.service.faults.add('recordingStream', { close: true, times: 3 })
    await recorder.resumeUploads()
    const completed = once(recorder, 'completed')
    // On another device, while its audio is still on its way.
    stored(recording)!.is_live = false
    await completed
    await eventually(async () => expect([recorder.getState(), await interruptions()]).toEqual([idle, []]))
  })

  /** Records seconds that the service lacks when the recording is ended elsewhere. */
  async function endElsewhere(client: Opened): Promise<Recording> {
    const recording = await start(client)
    client.module.session!.produce(12_000)
    await eventually(() => expect(received(recording).length).toBe(24_000))
    // The first 12,000 samples have arrived. The refusals keep the recorder from sending the other
    // 96,000 until `is_live` is false, after which the service no longer takes them.
    ground.service.faults.add('recordingStream', { close: true, times: 5 })
    ground.service.streams.disconnect(recording.id)
    client.module.session!.produce(96_000)
    stored(recording)!.is_live = false
    await eventually(() => expect(client.recorder.getState()).toEqual(idle))
    return recording
  }

  test('what a recording lacks that was ended elsewhere is told and kept, until the account is deleted', async () => {
    const client = openRecorder()
    await endElsewhere(client)
    expect(client.notices).toMatchObject([{ operation: 'save', title: 'Stand-up' }])

    const aside = path.join(ground.folder, 'recordings-unsaved')
    const [kept] = await readdir(aside)
    // The kept file holds the whole capture, 12,000 + 96,000 samples, and not just the part that
    // the service lacks.
    await eventually(async () => expect((await readWav(aside, kept!)).equals(countedAudio(0, 108_000))).toBe(true))
    expect(JSON.stringify(client.notices)).toContain(path.join(aside, kept!))
    await client.recorder.resumeUploads()
    expect(client.recorder.getState()).toEqual(idle)
    await client.recorder.discardAccountRecordings('linh')
    expect(await readdir(aside)).toEqual([])
  })

  test('audio that can’t be moved to where it would be kept stays, which is told', async () => {
    const client = openRecorder()
    // A plain file takes the place of the folder, so creating that folder fails with EEXIST. The
    // audio must then stay where it was.
    await writeFile(path.join(ground.folder, 'recordings-unsaved'), 'no folder')
    const { id } = await endElsewhere(client)
    expect(client.notices).toMatchObject([
      { operation: 'save', title: 'Stand-up', error: { error: { code: 'EEXIST' } } },
    ])
    expect(await folders()).toEqual([id])
  })

  test('it stays open when its end can’t be stored', async () => {
    const recording = await leave(quit)
    const { recorder } = openRecorder()
    await recorder.resumeUploads()
    await eventually(() => expect(recorder.getState().saving).toEqual([]))
    // Reports a failure and leaves `endReason` unset, as when the disk is full. Ending has to
    // notice this and keep the record, because nothing else would say that the recording is still
    // open.
    const finish = vi.spyOn(RecordingDelivery.prototype, 'finish').mockImplementation(async function (
      this: RecordingDelivery,
    ) {
      this.emit('failed', new Error('no space left'))
    })
    expect(await recorder.endInterrupted(existing(recording))).toMatchObject({ type: 'error' })
    finish.mockRestore()
    await eventually(() =>
      expect(recorder.getState()).toMatchObject({ saving: [], interrupted: [{ recordingId: recording.id }] }),
    )
  })

  test('a service that can’t be reached at first costs nothing of it, and holds up no capture', async () => {
    const recording = await leave(quit)
    const client = openRecorder()
    const { recorder } = client
    const { timeout } = AbortSignal
    // Every limit made with `AbortSignal.timeout` becomes one second, so that the hanging request
    // gives up soon. The original is called through the saved reference, or the mock would call
    // itself.
    vi.spyOn(AbortSignal, 'timeout').mockImplementation(() => timeout.call(AbortSignal, 1000))
    vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true })
    ground.service.faults.add('getCurrentSession', { hang: true })
    void recorder.resumeUploads()
    const next = await start(client)
    // The earlier record is still there although the new capture has written the whole list. That
    // works only because the file is loaded before the service is asked anything.
    expect(await interruptions()).toMatchObject([
      { recordingId: recording.id },
      { recordingId: next.id, userId: 'linh' },
    ])

    // More than the 10 seconds after which a failed attempt to resume is repeated.
    await vi.advanceTimersByTimeAsync(30_000)
    vi.useRealTimers()
    await eventually(() => expect(received(recording).equals(audio)).toBe(true))
  })

  test('a service that says nothing about it delays the next capture by 3 seconds at most', async () => {
    const recording = await leave(quit)
    const client = openRecorder()
    ground.service.faults.add('fetchRecording', { hang: true })
    const began = performance.now()
    void client.recorder.resumeUploads()
    await start(client)
    // The check may take 3 seconds; the rest is room for the start itself. As the service said
    // nothing, the old record must still be on the list.
    expect(performance.now() - began).toBeLessThan(5000)
    expect(await interruptions()).toMatchObject([{ recordingId: recording.id }, {}])
  })

  test('only a recording that is surely over is forgotten', async () => {
    const [gone, unknown] = [await leave(quit), await leave(quit)]
    ground.service.data.recordings = ground.service.data.recordings.filter(({ id }) => id !== gone.id)
    const { recorder } = openRecorder()
    // Both recordings are asked about at once, and this fault hits whichever request comes first.
    // The deleted one may therefore stay on the list as well, so the test only demands that the
    // other is never forgotten.
    ground.service.faults.add('fetchRecording', { close: true, times: 1 })
    await recorder.resumeUploads()
    const left = (await interruptions()) as { recordingId: string }[]
    expect(left.map(({ recordingId }) => recordingId)).toContain(unknown.id)
  })

  test('a deleted account takes its recordings along', async () => {
    await leave(quit)
    const client = openRecorder()
    // A capture is running too, so the deletion has to stop it besides removing what the earlier
    // one left.
    await start(client)
    await client.recorder.discardAccountRecordings('linh')
    expect(client.recorder.getState()).toEqual(idle)
    expect([await folders(), await interruptions()]).toEqual([[], []])
  })

  test('a sign-out doesn’t wait for a service that says nothing, and no start begins after a quit', async () => {
    await leave(quit)
    const { recorder } = openRecorder()
    ground.service.faults.add('getCurrentSession', { hang: true })
    const resuming = recorder.resumeUploads()
    // Gives the request time to go out, so that the sign-out meets one that is already hanging.
    await new Promise((asked) => setTimeout(asked, 50))
    await recorder.suspendUploads()
    // Resolves without an error, because a canceled attempt ends quietly and sets no timer for
    // another.
    await resuming
    await recorder.shutdown()
    expect(await recorder.start({ target: target(), source: { type: 'system' }, meeting: null })).toEqual({
      type: 'canceled',
    })
    // Rejects when the folder is missing, so this line is itself a check: neither the sign-out nor
    // the quit has removed what was recorded.
    await access(path.join(ground.folder, 'recordings'))
  })
})
