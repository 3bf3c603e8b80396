/*
 * Exercises the store of interrupted captures against a real JSON file in a temporary folder that
 * is new for each test. It checks which capture a meeting matches, what a second store reads back
 * from the file, whose captures a user sees, and that unreadable content does not block later
 * writes.
 */
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import type { CaptureInterruption, MeetingRef } from '~/bridge/recorder.ts'
import { CaptureInterruptionStore } from './CaptureInterruptionStore.ts'

let folder: string
let file: string
let store: CaptureInterruptionStore

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'interruptions-'))
  file = path.join(folder, 'capture-interruptions.json')
  store = new CaptureInterruptionStore(file)
})
afterEach(() => rm(folder, { recursive: true }))

const zoom: MeetingRef = { key: 'zoom:7', platform: 'zoom', title: 'Stand-up', url: 'https://zoom.example/7' }
/**
 * Has no `userId` unless one is given. The store lists such a record both before and after a user
 * is known.
 */
const record = (recordingId: string, more: Partial<CaptureInterruption> = {}): CaptureInterruption => ({
  recordingId,
  workspaceId: 'w',
  title: 'Stand-up',
  meeting: zoom,
  updatedAt: Date.now(),
  ...more,
})
const saved = async () => JSON.parse(await readFile(file, 'utf8'))

describe('an interrupted capture belongs to a meeting', () => {
  const elsewhere = { title: 'Other', url: '' }
  // Each row replaces fields of the stored meeting before matching. By address, 29 minutes still
  // match and 30 do not; by title alone, 4 match and 6 do not, except on teams.
  test.each<[string, minutes: number, meeting: Partial<MeetingRef>, boolean]>([
    ['by its address, for half an hour', 29, { title: 'Other' }, true],
    ['no longer than that', 30, {}, false],
    ['not by its application alone', 4, elsewhere, false],
    ['by its title while fresh', 4, { url: '' }, true],
    ['not by its title later on', 6, { url: '' }, false],
    ['by its title later on where titles are the meeting’s own', 6, { url: '', platform: 'teams' }, true],
    ['never by an empty title and address', 1, { url: '', title: '' }, false],
    ['never in an application that was started anew', 1, { key: 'zoom:8' }, false],
  ])('%s', async (_, minutes, meeting, matches) => {
    // The record is dated back instead of faking the clock. Time that passes during the test only
    // adds to its age, so the 30-minute row cannot slip under the limit.
    await store.set(record('r', { updatedAt: Date.now() - minutes * 60_000 }))
    expect(store.match({ ...zoom, ...meeting })?.recordingId).toBe(matches ? 'r' : undefined)
  })
})

test('what was stored is there after a restart, and a forgotten meeting matches no more', async () => {
  // The three writes overlap. The second `a` replaces the first in its place, so the order stays
  // `a`, `b`.
  await Promise.all([store.set(record('a')), store.set(record('b')), store.set(record('a', { title: 'Renamed' }))])
  store.forgetMeeting(zoom.key)
  await store.delete('unknown')
  const next = new CaptureInterruptionStore(file)
  await next.load()
  expect(next.list()).toMatchObject([{ recordingId: 'a', title: 'Renamed', meeting: null }, { recordingId: 'b' }])
  expect(next.match(zoom)?.recordingId).toBe('b')
})

test('another user’s captures are neither shown nor lost', async () => {
  await writeFile(
    file,
    JSON.stringify([record('theirs', { userId: 'them' }), record('old'), record('mine', { userId: 'me' })]),
  )
  await store.load()
  // Anyone's may go on until it is known who is here.
  expect([store.list(), store.match(zoom)]).toMatchObject([[{ recordingId: 'old' }], { recordingId: 'theirs' }])
  // The match moves from `theirs`, the first in the file, to `old`, the first that does not belong
  // to someone else.
  store.userId = 'me'
  expect(store.match(zoom)?.recordingId).toBe('old')
  expect(store.list().map(({ recordingId }) => recordingId)).toEqual(['old', 'mine'])
  // Clearing for one user also removes `old`, which names no user.
  await store.clear('me')
  expect(store.list()).toEqual([])
  expect(await saved()).toMatchObject([{ recordingId: 'theirs' }])
})

test('a damaged file costs nothing that is stored later', async () => {
  // The JSON breaks off halfway. Loading must not reject, and the next `set` has to leave a valid
  // file with just the new record.
  await writeFile(file, '{"half')
  await store.load()
  await store.set(record('a'))
  expect(await saved()).toHaveLength(1)
})
