/*
 * Runs the log handler on real files in a temporary folder that is removed after each test.
 * Records are queued without waiting, so each test awaits `flush` or `saveTo` before it reads the
 * disk.
 */
import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { LogFileHandler } from './LogFileHandler.ts'

let folder: string
let file: string

beforeEach(async () => {
  folder = await mkdtemp(path.join(tmpdir(), 'tavrin-log-'))
  file = path.join(folder, 'main.log')
  onTestFinished(() => rm(folder, { recursive: true }))
})

test('writes one line for each record, in order', async () => {
  // These folders don't exist yet; the handler's constructor queues their creation ahead of the
  // first record.
  file = path.join(folder, 'logs/deep/main.log')
  const handler = new LogFileHandler(file)
  for (let index = 0; index < 50; index += 1) handler.log('INFO', 'auth', `Record ${index}`, { index })
  await handler.flush()
  const lines = (await readFile(file, 'utf8')).trimEnd().split('\n')
  expect(lines.map((line) => JSON.parse(line).index)).toEqual(Array.from({ length: 50 }, (_, index) => index))
  expect(lines[0]).toMatch(
    /^\{"index":0,"timestamp":"[\d-]+T[\d:]+\.\d{3}Z","level":"INFO","tag":"auth","message":"Record 0"\}$/,
  )
})

// The limit itself is still allowed. One byte more moves the file to `.old`, and the next record
// starts a new `main.log`.
test.each([
  [5_242_880, ['main.log']],
  [5_242_881, ['main.log', 'main.log.old']],
])('a log of %i bytes leaves %o', async (size, files) => {
  // Written before the handler exists, since the size is looked at once, as the first step in its
  // queue.
  await writeFile(file, 'x'.repeat(size))
  const handler = new LogFileHandler(file)
  handler.log('INFO', 'auth', 'Next', {})
  await handler.flush()
  expect((await readdir(folder)).sort()).toEqual(files)
})

test('saves the previous log before the current one', async () => {
  const handler = new LogFileHandler(file)
  handler.log('ERROR', 'auth', 'Now', {})
  const copy = path.join(folder, 'copy.jsonl')
  await handler.saveTo(copy)
  expect(await readFile(copy, 'utf8')).toBe(await readFile(file, 'utf8'))

  // The second save replaces the copy instead of adding to it.
  await writeFile(`${file}.old`, 'before\n')
  await handler.saveTo(copy)
  expect(await readFile(copy, 'utf8')).toBe(`before\n${await readFile(file, 'utf8')}`)
})
