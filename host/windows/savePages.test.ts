/*
 * Drives the page saver on faked time with two windows: first one reports and the other closes,
 * then both stay silent.
 */
import { BrowserWindow, ipcMain } from 'electron'
import { expect, test, vi } from 'vitest'
import { IpcRouter } from '../ipc/IpcRouter.ts'
import { createPageSaver } from './savePages.ts'

test('pages are waited for until they have saved or closed, and one that hangs for 5 seconds', async () => {
  vi.useFakeTimers()
  const answer = vi.spyOn(ipcMain, 'handle')
  const [first, second] = [new BrowserWindow(), new BrowserWindow()]
  const savePages = createPageSaver(new IpcRouter({ isAppSender: () => true }), { loaded: [first, second] })
  const settled = vi.fn<() => void>()

  const saving = savePages().then(settled)
  await vi.advanceTimersByTimeAsync(4000)
  // The first recorded call holds the handler for saved reports, which knows the page by its
  // sender's id.
  await answer.mock.calls[0]![1]({ sender: first.webContents } as Electron.IpcMainInvokeEvent)
  expect(settled).not.toHaveBeenCalled()
  second.emit('closed')
  await saving

  // Nobody answers this time, so 4 + 1 seconds reach the limit and the promise rejects, which
  // `catch` counts.
  savePages().catch(settled)
  await vi.advanceTimersByTimeAsync(4000)
  expect(settled).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1000)
  expect(settled).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
