/*
 * Runs the audio file against a real disk, in a temporary folder made anew for each test, and
 * fakes single disk calls where a fault is wanted. The fakes sit on the prototype that Node's file
 * handles share, so they reach the private handle that the class opens for itself. Results are
 * compared both through the class and straight from the disk.
 */
import { mkdtemp, open, readFile, rm, stat, writeFile, type FileHandle } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SpoolAudioFile } from './SpoolAudioFile.ts'

let folder: string
let file: string

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'spool-'))
  file = path.join(folder, 'audio.pcm')
})
afterEach(async () => {
  // The spies sit on a shared prototype and would otherwise reach into the next test.
  vi.restoreAllMocks()
  await rm(folder, { recursive: true })
})

type Write = (this: FileHandle, data: Buffer, offset: number, length: number, position: number) => Promise<unknown>

/** Puts something between the file and the disk. */
async function interceptWrites(
  intercept: (write: () => Promise<unknown>, args: Parameters<Write>) => Promise<unknown>,
) {
  // Node exports no FileHandle class to spy on, so a handle is opened just for its prototype.
  const other = await open(path.join(folder, 'other'), 'w')
  await other.close()
  const handles = Object.getPrototypeOf(other) as { write: Write }
  const { write } = handles
  // An arrow function would lose `this`, the handle that the real write has to be applied to.
  vi.spyOn(handles, 'write').mockImplementation(function (this: FileHandle, ...args) {
    return intercept(() => write.apply(this, args), args)
  })
}

const bytes = (from: number, count: number) => Buffer.from(Array.from({ length: count }, (_, at) => from + at))

test('keeps every byte in order when the disk takes a part of each write', async () => {
  await interceptWrites((write, args) => {
    // The real write is applied to this same array, so it gets the shorter length: of 50 bytes it
    // takes 17, then 11 of the remaining 33. Rounding up leaves at least one byte, so the
    // appending loop ends.
    args[2] = Math.ceil(args[2] / 3)
    return write()
  })
  const audio = await SpoolAudioFile.create(file)
  const lengths: number[] = []
  audio.on('appended', () => lengths.push(audio.length))
  audio.write(bytes(0, 50))
  audio.write(bytes(50, 31))
  expect(audio.length).toBe(0)
  expect(await audio.seal()).toBe(81)
  // One event per chunk, however many writes it took, and sent after the length has grown.
  expect(lengths).toEqual([50, 81])
  expect(await readFile(file)).toEqual(bytes(0, 81))
  expect(Buffer.from(await audio.read(48, 4))).toEqual(bytes(48, 4))
  // The read at 48 loaded the 33 bytes up to 81, so this one comes from memory and finds just the
  // last.
  expect(Buffer.from(await audio.read(80, 4))).toEqual(bytes(80, 1))
  await audio.close()
})

test('a full disk fails the file, which keeps what it holds and can still be read and closed', async () => {
  const audio = await SpoolAudioFile.create(file)
  const failed = new Promise((resolve) => audio.on('error', resolve))
  // Waits until these ten bytes are on disk, before writes begin to fail.
  await new Promise((written) => audio.write(bytes(0, 10), written))
  const full = Object.assign(new Error('no space left on device'), { code: 'ENOSPC' })
  await interceptWrites(() => Promise.reject(full))
  audio.write(bytes(10, 10))
  expect(await failed).toBe(full)
  expect(audio.errored).toBe(full)
  await expect(audio.seal()).rejects.toBe(full)
  expect(audio.length).toBe(10)
  expect(Buffer.from(await audio.read(0, 100))).toEqual(bytes(0, 10))
  await audio.close()
})

test('a read that failed works again when the disk does', async () => {
  await writeFile(file, bytes(0, 10))
  const audio = await SpoolAudioFile.restore(file, 2)
  const other = await open(file)
  vi.spyOn(Object.getPrototypeOf(other) as FileHandle, 'read').mockRejectedValueOnce(new Error('EIO'))
  await other.close()
  await expect(audio.read(0, 4)).rejects.toThrow('EIO')
  // The failed read left the remembered block as it was, so this one goes to the disk again.
  expect(Buffer.from(await audio.read(2, 4))).toEqual(bytes(2, 4))
  await audio.close()
})

test('cuts off half a frame before more audio follows', async () => {
  // With frames of 2 bytes, 7 - 7 % 2 leaves 6, and the next audio starts at offset 6.
  await writeFile(file, bytes(0, 7))
  const audio = await SpoolAudioFile.reopen(file, 2)
  expect(audio.length).toBe(6)
  audio.write(bytes(6, 2))
  await audio.close()
  expect(await readFile(file)).toEqual(bytes(0, 8))
})

test('a restored file gives its audio and takes no more', async () => {
  await writeFile(file, bytes(0, 9))
  const audio = await SpoolAudioFile.restore(file, 2)
  expect(await audio.seal()).toBe(8)
  expect((await stat(file)).size).toBe(8)
  expect(audio.writable).toBe(false)
  await audio.close()
  await expect(SpoolAudioFile.create(file)).rejects.toThrow('EEXIST')
  await expect(SpoolAudioFile.restore(path.join(folder, 'missing'), 2)).rejects.toThrow('ENOENT')
})
