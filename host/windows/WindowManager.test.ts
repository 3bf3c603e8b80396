/*
 * Checks that a path waits while a page loads or after it has crashed, and otherwise goes out at
 * once.
 */
import { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { WindowManager } from './WindowManager.ts'

test('a path for a window that is still loading reaches its page once that can hear it', () => {
  // Nothing really loads, so the window counts as loading until the test emits `did-stop-loading`
  // itself.
  vi.spyOn(BrowserWindow.prototype, 'loadURL').mockResolvedValue()
  const windows = new WindowManager({
    baseUrl: 'app://tavrin/',
    preload: '',
    apiUrl: '',
    getAccessToken: async () => null,
  })
  const { webContents } = windows.open()
  const send = vi.spyOn(webContents, 'send').mockReturnValue()

  windows.reveal('/senna/tasks')
  expect(send).not.toHaveBeenCalled()
  webContents.emit('did-stop-loading')
  expect(send.mock.calls).toEqual([['app:navigate', '/senna/tasks']])
  windows.reveal('/senna/projects')
  expect(send).toHaveBeenLastCalledWith('app:navigate', '/senna/projects')

  // Puts the window back among the loading ones, so the third path is held and the count stays at
  // two.
  webContents.emit('render-process-gone', {}, { reason: 'crashed' })
  expect(windows.loaded).toEqual([])
  windows.reveal('/senna/contacts')
  expect(send).toHaveBeenCalledTimes(2)
  webContents.emit('did-stop-loading')
  expect(send).toHaveBeenLastCalledWith('app:navigate', '/senna/contacts')
})
