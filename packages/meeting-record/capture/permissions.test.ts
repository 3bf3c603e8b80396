/*
 * Asks for system audio as on macOS, with a capture page that answers from a queue and a temporary
 * folder that keeps the mark of having asked.
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { app } from 'electron'
import { expect, onTestFinished, test, vi } from 'vitest'
import { requestPermission } from './permissions.ts'

/** What each capture meets, one after the other. */
const refusals: (string | null)[] = []

vi.mock('./CapturePage.ts', () => ({
  CapturePage: class {
    load = async () => {}
    call = async (name: string) => (name === 'open' ? refusals.shift() : undefined)
    on = () => {}
    close = () => {}
  },
}))

test('macOS may refuse while its first question is open; later a refusal is an answer', async () => {
  const folder = await mkdtemp(path.join(tmpdir(), 'tavrin-permissions-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  vi.spyOn(app, 'getPath').mockReturnValue(folder)
  vi.spyOn(process, 'platform', 'get').mockReturnValue('darwin')
  const request = () => requestPermission('system-audio', { signal: new AbortController().signal })

  // Without the mark, the first refusal is tried again after a second; the other error then ends
  // the loop as `unknown`.
  refusals.push('NotAllowedError', 'NotFoundError')
  expect(await request()).toBe('unknown')
  // The mark is written now, so patience is 0 and a single refusal is final.
  refusals.push('NotAllowedError')
  expect(await request()).toBe('denied')
  refusals.push(null)
  expect(await request()).toBe('granted')
})
