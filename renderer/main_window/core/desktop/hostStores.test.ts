/*
 * Tests the stores that mirror the host's state against a fake host, whose answers and
 * announcements each test orders by hand. The recurring question is which of the two wins when
 * they cross: an announcement must outlast an answer that arrives later. The other tests cover a
 * failed read, repeated announcements and setters that wait for the host.
 */
import { expect, test, vi } from 'vitest'
import type { LogHandler } from '~/bridge/logger.ts'
import { Logger } from '~/bridge/logger.ts'
import type { RecorderState, UploadJob } from '~/bridge/index.ts'
import { AuthStore } from '../auth/AuthStore.ts'
import { createFakeDesktop, PREFERENCES } from '../testing/fakeDesktop.ts'
import { getMirroredStateStore } from './mirroredState.ts'
import { PreferencesStore } from './PreferencesStore.ts'
import { UploadStore } from './UploadStore.ts'

const state = (status: 'idle' | 'starting'): RecorderState => ({ capture: { status }, saving: [], interrupted: [] })
const [older, newer] = [state('idle'), state('starting')]
/**
 * A timer fires only after the pending promise callbacks have run, so mocked answers have reached
 * the store by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

test('an announced state wins over an answer that comes after it', async () => {
  const host = createFakeDesktop()
  host.request('recorder', 'getState').mockResolvedValue(older)
  const store = getMirroredStateStore(host.desktop.recorder)
  expect(store.getSnapshot()).toBeNull()
  // Emitted before anything is awaited, so the answer with `older` is still on its way, although
  // it was asked for first.
  host.emit('recorder', 'onChange', newer)
  await settled()
  expect(store.getSnapshot()).toBe(newer)
})

test('an answer counts until the next announcement, for all who look', async () => {
  const host = createFakeDesktop()
  host.request('recorder', 'getState').mockResolvedValue(older)
  const store = getMirroredStateStore(host.desktop.recorder)
  // Stores are kept by the identity of the group, so a second look finds the first store and
  // doesn't ask the host again.
  expect(getMirroredStateStore(host.desktop.recorder)).toBe(store)
  const seen: unknown[] = []
  const stop = store.subscribe(() => seen.push(store.getSnapshot()))
  await settled()
  host.emit('recorder', 'onChange', newer)
  stop()
  // After `stop` the store still changes, but the listener no longer hears of it, so `seen` keeps
  // its two entries.
  host.emit('recorder', 'onChange', older)
  expect(seen).toEqual([older, newer])
})

test('a state that can’t be read stays empty, and the log says so', async () => {
  const log = vi.fn<LogHandler['log']>()
  // The handler has to be in place before the store is created, because the failed read is logged
  // on its own soon after.
  Logger.setHandler({ log }, { dev: false })
  const host = createFakeDesktop()
  host.request('recorder', 'getState').mockRejectedValue({ name: 'Error', message: 'gone' })
  const store = getMirroredStateStore(host.desktop.recorder)
  await settled()
  expect(store.getSnapshot()).toBeNull()
  expect(log).toHaveBeenCalledExactlyOnceWith('ERROR', 'mirrored-state', 'Initial state could not be read', {
    error_message: 'gone',
  })
})

test('a signed-out announcement isn’t undone by an older status, nor told twice', async () => {
  const host = createFakeDesktop()
  host.request('auth', 'getStatus').mockResolvedValue('signedIn')
  const store = new AuthStore(host.desktop.auth)
  const listener = vi.fn<() => void>()
  store.subscribe(listener)
  host.emit('auth', 'onStatusChange', 'signedOut')
  // The same value again is no change, so the listener must not be called a second time. The late
  // `signedIn` must not call it either.
  host.emit('auth', 'onStatusChange', 'signedOut')
  await settled()
  expect(store.getStatus()).toBe('signedOut')
  expect(listener).toHaveBeenCalledOnce()
})

test('a preference changes only when the host says so', async () => {
  const host = createFakeDesktop()
  const store = new PreferencesStore(host.desktop.preferences)
  await store.setTheme('dark')
  expect(host.request('preferences', 'setTheme')).toHaveBeenCalledWith('dark')
  // The host has accepted the value but announced nothing, so the old theme still stands.
  expect(store.getSnapshot().theme).toBe('light')
  host.emit('preferences', 'onChange', { ...PREFERENCES, theme: 'dark' })
  expect(store.getSnapshot().theme).toBe('dark')
})

test('the upload jobs are those of the latest announcement', async () => {
  const host = createFakeDesktop()
  const jobs = [{ id: 'j1' }] as UploadJob[]
  // The empty answer arrives after the announcement. If it were applied, the job `j1` would vanish
  // from the list.
  host.request('uploads', 'getJobs').mockResolvedValue([])
  const store = new UploadStore(host.desktop.uploads)
  host.emit('uploads', 'onChange', jobs)
  await settled()
  // Compares identity: the store hands out the announced array itself.
  expect(store.getJobs()).toBe(jobs)
})
