/*
 * Closes two windows of a real `WindowManager` and checks that each waits for its page to save,
 * unless a quit has already gone through the controller. `app.quit` is replaced by closing all
 * windows, and the platform reads as win32 because the window listeners are not installed on
 * macOS.
 */
import { app, BrowserWindow } from 'electron'
import { beforeEach, expect, test, vi } from 'vitest'
import { WindowManager } from '../windows/WindowManager.ts'
import { installQuitConfirmation } from './installQuitConfirmation.ts'

const closeAll = () => BrowserWindow.getAllWindows().forEach((window) => window.close())

beforeEach(() => {
  app.on('window-all-closed', () => {})
  vi.spyOn(process, 'platform', 'get').mockReturnValue('win32')
  vi.spyOn(BrowserWindow.prototype, 'loadURL').mockResolvedValue()
  vi.spyOn(app, 'quit').mockImplementation(closeAll)
})

function openTwo() {
  const windows = new WindowManager({ baseUrl: 'app://tavrin/', preload: '', apiUrl: '', getAccessToken: vi.fn() })
  let endSaving = () => {}
  // Each call replaces the resolver, so `endSaving` ends the latest save only: after two closes
  // the second window goes and the first stays.
  const savePages = vi.fn(() => new Promise<void>((resolve) => (endSaving = resolve)))
  const quit = installQuitConfirmation([], windows, savePages)
  const opened = [windows.open(), windows.open()]
  return { windows, opened, savePages, quit, endSaving: () => endSaving() }
}

test('of two windows that close at once each waits until its page has saved', async () => {
  const { windows, opened, savePages, endSaving } = openTwo()
  closeAll()
  expect(savePages.mock.calls).toEqual(opened.map((window) => [window]))
  expect(opened.filter((window) => windows.has(window))).toHaveLength(2)
  endSaving()
  await expect.poll(() => opened.filter((window) => windows.has(window))).toEqual([opened[0]])
  // The first window was already asked, so this close is not held for saving again, although its
  // save never ended.
  closeAll()
  await expect.poll(() => windows.hasWindows).toBe(false)
})

test('a quit, which has asked all pages, is held up by no window', async () => {
  const { windows, quit } = openTwo()
  quit(closeAll)
  await expect.poll(() => windows.hasWindows).toBe(false)
})
