/*
 * Checks what `openState` takes over from a folder that an earlier run has written. Each test gets
 * a temporary folder, leaves a change in it with `leaveChange` and opens it again under other
 * conditions.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openState } from './state.ts'

let folder: string
beforeEach(() => {
  folder = mkdtempSync(path.join(tmpdir(), 'service-test-'))
})
afterEach(() => {
  vi.useRealTimers()
  rmSync(folder, { recursive: true })
})

async function leaveChange() {
  const state = await openState(folder)
  state.data.tasks[0]!.title = 'Renamed'
  state.tokens.some = { kind: 'refresh', user_id: 'linh', sign_in: 'one', password_at: null, expires_at: null }
  // Closing writes the file itself, so the changes are kept without a call to `save`.
  await state.close()
}

test('changes are kept on later days', async () => {
  await leaveChange()
  // Only `Date` is faked; timers keep running. 200 days on, the stored events alone would lie in
  // the past.
  vi.useFakeTimers({ now: Date.now() + 200 * 86_400_000, toFake: ['Date'] })
  const { data, close } = await openState(folder)
  expect(data.tasks[0]!.title).toBe('Renamed')
  expect(data.calendarEvents.some(({ start_at }) => Date.parse(start_at) > Date.now())).toBe(true)
  await close()
})

test('data that grew out of another demo starts afresh, and sign-ins stay', async () => {
  await leaveChange()
  const file = path.join(folder, 'service.json')
  const stored = JSON.parse(readFileSync(file, 'utf8')) as object
  // A `demo` value that differs from the fresh fingerprint makes `openState` drop the rows but
  // keep the tokens.
  writeFileSync(file, JSON.stringify({ ...stored, demo: 'of another day' }))
  const { data, tokens, close } = await openState(folder)
  expect(data.tasks[0]!.title).not.toBe('Renamed')
  expect(tokens).toHaveProperty('some')
  await close()
})
