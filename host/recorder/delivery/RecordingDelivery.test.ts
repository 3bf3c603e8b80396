/*
 * Runs deliveries against a service that can be told to misbehave, and compares the bytes it
 * received with the audio that was captured. A recording is made at the service, a spool gives a
 * delivery for it, audio is written to the delivery's file, and `finish` or `checkpoint` says how
 * far the delivery has to get. Restarts are played by closing a delivery and opening its folder
 * through another spool. Promises for ‘completed’ and ‘checkpointed’ are made before the step that
 * can bring the event about, since an event without a listener is lost and the test would hang.
 */
import { once } from 'node:events'
import { mkdir, readdir, readFile, rm, truncate, writeFile } from 'node:fs/promises'
import path from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { describe, expect, test } from 'vitest'
import type { Recording } from '~/api/records.ts'
import { countedAudio } from '~/packages/meeting-record/counter.ts'
import type { Service } from '~/service/index.ts'
import { createRecording } from '../createRecording.ts'
import type { RecordingDelivery } from './RecordingDelivery.ts'
import { RecordingSpool } from './RecordingSpool.ts'
import { eventually, QUICK, prepareGround, workspaceOf } from '../testing.ts'

const ground = prepareGround()

/**
 * A new spool over the same folder with each call, so that what a later one knows of a recording
 * comes from the disk or the service and not from an earlier object.
 */
const openSpool = () =>
  new RecordingSpool(ground.folder, { apiUrl: ground.service.url, auth: ground.auth, timing: QUICK })

function record(): Promise<Recording> {
  const target = { type: 'new' as const, workspaceId: workspaceOf(ground), title: 'Stand-up', calendarEvent: null }
  return createRecording(ground.client, target, null, new AbortController().signal)
}

const SAMPLES = 400_000
/**
 * Offsets in the tests count bytes of this buffer, not samples. With two bytes to a frame, an odd
 * offset lies inside a frame.
 */
const audio = countedAudio(0, SAMPLES)

/** Captures all of the audio, in pieces that now and then split a frame. */
async function capture({ audio: file }: RecordingDelivery, from = 0, to = audio.length) {
  // The step is odd: from 0, the first cut falls at 9,601, inside a frame, and the second at
  // 19,202, between two.
  for (let at = from; at < to; at += 9_601) {
    file.write(audio.subarray(at, Math.min(at + 9_601, to)))
    // Gives the file and the socket their turn, so that disturbances meet a capture that is still
    // running.
    await wait(1)
  }
}

const received = ({ id }: Recording) => ground.service.streams.received(id)

describe('the service ends up with every byte, once and in order', () => {
  // Each function is called before the delivery starts. What it does at once is in place for the
  // first connection; what it awaits runs alongside the capture.
  const cases: Record<string, (service: Service, recording: Recording, delivery: RecordingDelivery) => unknown> = {
    'when nothing goes wrong': () => {},
    'after a connection that was cut in the middle of a frame': ({ streams }) => {
      // Odd, so the service is left with half a frame, and the next connection has to go on with
      // the other half.
      streams.orders.closeAt = 100_001
    },
    'after a service that has lost a part': async ({ streams }, { id }) => {
      await eventually(() => expect(streams.received(id).length).toBeGreaterThan(200_000))
      // More than 200,000 bytes were received, but the next connection is told 77,777. Everything
      // behind that must be sent a second time, so sent audio has to stay in the folder.
      streams.orders.startBytes = 77_777
      streams.disconnect(id)
    },
    'after a service that has lost everything': async ({ streams }, { id }) => {
      await eventually(() => expect(streams.received(id).length).toBeGreaterThan(200_000))
      // Zero is a valid start, not a missing one: all goes out again from the first byte.
      streams.orders.startBytes = 0
      streams.disconnect(id)
    },
    'after other producers’ connections': ({ streams }) => {
      streams.orders.conflicts = 3
    },
    'after refused upgrades': ({ faults }) => {
      faults.add('recordingStream', { error: { status: 503 }, times: 3 })
    },
    'after an upgrade that was never answered': ({ faults }) => {
      faults.add('recordingStream', { hang: true })
    },
    'over a line that falls silent': async ({ streams }, { id }, delivery) => {
      // Nothing closes this connection. With its pings unanswered, the delivery has to give it up
      // by itself, even though every byte has arrived.
      streams.orders.ignorePings = true
      await eventually(() => expect(streams.received(id).length).toBe(audio.length))
      // A ‘change’ may be about something else, such as progress, so the state is read again after
      // each.
      while (delivery.connection !== 'reconnecting') await once(delivery, 'change')
    },
  }

  test.each(Object.entries(cases))('%s', async (_, disturb) => {
    const recording = await record()
    const delivery = await openSpool().create(recording)
    const completed = once(delivery, 'completed')
    const disturbed = disturb(ground.service, recording, delivery)
    delivery.start()
    await capture(delivery)
    await disturbed
    await delivery.finish('user_stopped')
    expect(await completed).toMatchObject([{ total_size: audio.length, recording: { id: recording.id } }])
    expect(received(recording).equals(audio)).toBe(true)
    expect(delivery.progress).toBe(1)
    expect(ground.service.data.recordings.find(({ id }) => id === recording.id)).toMatchObject({
      end_reason: 'user_stopped',
    })
    await delivery.remove()
    expect(await readdir(ground.folder)).toEqual([])
  })
})

test.each([
  ['upgrade', () => ground.service.tokens.revokeAll()],
  [
    'stream',
    ({ id }: Recording) =>
      ground.service.streams.send(id, { event: 'error', error: { code: 'unauthenticated', message: 'Expired' } }),
  ],
])('a token that the %s refuses before its time is replaced', async (_, refuse) => {
  const recording = await record()
  const { tokens, streams, url } = ground.service
  let token = tokens.issue('linh').access_token
  const recovered: string[] = []
  const auth = {
    getAccessToken: async () => token,
    recoverAccessToken: async (rejected: string) => {
      recovered.push(rejected)
      return (token = tokens.issue('linh').access_token)
    },
  }
  const first = token
  const delivery = await new RecordingSpool(ground.folder, { apiUrl: url, auth, timing: QUICK }).create(recording)
  delivery.start()
  // The first token has to be accepted once, or its refusal wouldn't come in the middle of a
  // delivery.
  while (delivery.connection !== 'connected') await once(delivery, 'change')
  refuse(recording)
  // Makes the delivery connect anew, in the ‘upgrade’ case with a token that has been revoked
  // meanwhile.
  streams.disconnect(recording.id)
  const completed = once(delivery, 'completed')
  await capture(delivery)
  await delivery.finish('user_stopped')
  await completed
  expect(received(recording).equals(audio)).toBe(true)
  // One recovery, asked for with the refused token. A second entry would mean that the replacement
  // wasn't taken up.
  expect(recovered).toEqual([first])
  await delivery.remove()
})

test('what a killed process left is brought to safety, and recorded on from there', async () => {
  const recording = await record()
  const killed = await openSpool().create(recording, 'linh')
  ground.service.streams.orders.closeAt = 150_001
  killed.start()
  await capture(killed, 0, 300_001)
  await eventually(() => expect(received(recording).length).toBeGreaterThan(150_000))
  // Closed without `finish`, as a killed process would leave it: the folder holds audio but no
  // reason for an end.
  await killed.close()

  // The folder was made for ‘linh’, so another user's restore must pass over it.
  expect(await openSpool().restore('marcus')).toEqual([])
  const [restored] = await openSpool().restore('linh')
  const checkpointed = once(restored!, 'checkpointed')
  // Brings over what is stored without ending the recording, which is why it can be opened again
  // below. Of the 300,001 bytes captured, 300,000 are sent.
  await restored!.checkpoint()
  restored!.start()
  await checkpointed
  // Half a frame is nothing to play, and would shift all that follows.
  expect(received(recording).equals(audio.subarray(0, 300_000))).toBe(true)
  await restored!.remove()

  // The folder has been removed, so only the service can tell that the new audio belongs at byte
  // 300,000.
  const resumed = await openSpool().open(recording)
  const completed = once(resumed, 'completed')
  resumed.start()
  await capture(resumed, 300_000)
  await resumed.finish('meeting_ended')
  await completed
  expect(received(recording).equals(audio)).toBe(true)
  await resumed.close()
})

test('new audio goes behind what the service has, although a power failure took the last seconds from the disk', async () => {
  const recording = await record()
  const lost = await openSpool().create(recording)
  lost.start()
  await capture(lost, 0, 200_000)
  await eventually(() => expect(received(recording).length).toBe(200_000))
  await lost.close()
  // The service says 199,999, more than the 150,000 bytes left on disk and in the middle of a
  // frame. The new audio begins at byte 200,000, whose first byte is dropped: byte 200,001, a
  // second half, completes the frame at the seam. The result is one frame short, but nothing
  // behind it is shifted.
  ground.service.streams.orders.startBytes = 199_999
  await truncate(path.join(ground.folder, recording.id, 'audio.pcm'), 150_000)

  const resumed = await openSpool().open(recording)
  // Captured before `start`, so the file must take audio while its place at the service isn't
  // known yet.
  await capture(resumed, 200_000)
  const completed = once(resumed, 'completed')
  resumed.start()
  await resumed.finish('user_stopped')
  await completed
  // Half of the frame at the seam came from before.
  expect(received(recording).equals(Buffer.concat([audio.subarray(0, 199_999), audio.subarray(200_001)]))).toBe(true)
  await resumed.close()
})

test('a recording goes on in a folder that still holds audio, and ends with its stored reason after a restart', async () => {
  const recording = await record()
  const first = await openSpool().create(recording)
  await capture(first, 0, 200_000)
  await first.finish('signed_out')
  await first.close()

  const second = await openSpool().open(recording)
  // Opening a recording to go on with it clears the stored ‘signed_out’; otherwise the old reason
  // would end the new capture.
  expect(second.endReason).toBeNull()
  await capture(second, 200_000)
  // Of two ends at once the first call counts, and the service is expected to show ‘user_stopped’
  // below. Neither delivery was started, so the third has to send the audio of both.
  await Promise.all([second.finish('user_stopped'), second.finish('capture_failed')])
  await second.close()

  const [third] = await openSpool().restore()
  const completed = once(third!, 'completed')
  await third!.finish(third!.endReason!)
  third!.start()
  await completed
  expect(received(recording).equals(audio)).toBe(true)
  expect(ground.service.data.recordings.find(({ id }) => id === recording.id)?.end_reason).toBe('user_stopped')
  await third!.close()
})

test('a disk that takes no more fails the delivery once, with the reason stored and the audio kept', async () => {
  const recording = await record()
  const delivery = await openSpool().create(recording)
  const failures: unknown[] = []
  delivery.on('failed', (error) => failures.push(error))
  await capture(delivery, 0, 100_000)
  // Destroying the file drops what is still waiting to be written, so all of it must be in before.
  await eventually(() => expect(delivery.audio.length).toBe(100_000))
  const full = new Error('no space left on device')
  delivery.audio.destroy(full)
  await once(delivery, 'failed')
  // The audio file is broken by now, yet the reason must still reach the disk, and neither this
  // call nor `close` may report the failure again.
  await delivery.finish('save_failed')
  await delivery.close()
  expect(failures).toEqual([full])

  const [restored] = await openSpool().restore()
  expect([restored!.endReason, restored!.localEnd]).toEqual(['save_failed', 100_000])
  await restored!.close()
})

test('what is over already is delivered from a full disk too', async () => {
  const recording = await record()
  const delivery = await openSpool().create(recording)
  delivery.start()
  await eventually(() => expect(delivery.baseOffset).toBe(0))
  await capture(delivery, 0, 100_000)
  // Keeps the end from reaching the service before the delivery is closed, so that the restored
  // one has something left to do.
  ground.service.faults.add('recordingStream', { close: true })
  ground.service.streams.disconnect(recording.id)
  await delivery.finish('user_stopped')
  await delivery.close()

  const [restored] = await openSpool().restore()
  // The next session file would be written here.
  await mkdir(path.join(ground.folder, recording.id, 'session.json.tmp'))
  const completed = once(restored!, 'completed')
  // A directory now stands where the session would be written. Repeating the stored reason must
  // therefore work without a new session file.
  await restored!.finish(restored!.endReason!)
  restored!.start()
  await completed
  expect(received(recording).equals(audio.subarray(0, 100_000))).toBe(true)
  await restored!.close()
})

test('a folder that can’t be read stays and holds up no other; one that is no recording goes', async () => {
  const spool = openSpool()
  const damaged = [await record(), await record(), await record()]
  for (const recording of damaged) await (await spool.create(recording)).close()
  const files = damaged.map(({ id }) => path.join(ground.folder, id, 'session.json'))
  await writeFile(files[0]!, '{"recording"')
  // Readable, but it is the session of the third recording inside the second one's folder. A
  // session that doesn't match its folder counts as damaged, or the third would be restored twice.
  await writeFile(files[1]!, await readFile(files[2]!))
  const [leftOver] = [await record()]
  await (await spool.create(leftOver)).close()
  // Without a session file nothing says what the folder belongs to, and `restore` deletes it.
  await rm(path.join(ground.folder, leftOver.id, 'session.json'))

  const restored = await spool.restore()
  expect(restored.map(({ recording }) => recording.id)).toEqual([damaged[2]!.id])
  // Both damaged folders are still there, as their audio may be the only copy; the one without a
  // session is gone.
  expect((await readdir(ground.folder)).toSorted()).toEqual(damaged.map(({ id }) => id).toSorted())
  await restored[0]!.close()
  // An id becomes a folder's name, so one that leads out of the spool's folder must be refused
  // before anything is created.
  await expect(spool.create({ ...leftOver, id: '../outside' })).rejects.toThrow('names no folder')
})
