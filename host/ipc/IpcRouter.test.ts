import { ipcMain, type IpcMainEvent, type IpcMainInvokeEvent } from 'electron'
import { afterEach, expect, test, vi } from 'vitest'
import { channels } from '~/bridge/index.ts'
import { WindowManager } from '../windows/WindowManager.ts'
import { IpcRouter } from './IpcRouter.ts'

/**
 * The spy still registers, and it keeps the wrapped function that `ask` calls later.
 */
const handled = vi.spyOn(ipcMain, 'handle')
const router = new IpcRouter(
  new WindowManager({ baseUrl: 'app://tavrin/', preload: '', apiUrl: '', getAccessToken: async () => null }),
)

/**
 * A null parent marks a top frame, an object a frame inside another page.
 */
const from = (url: string, parent: object | null = null) => ({ senderFrame: { url, parent } })
const APP_PAGE = from('app://tavrin/senna/tasks')

afterEach(() => {
  // Electron throws on a second handler for one channel, and `removeAllListeners` leaves those of
  // `handle` in place.
  ipcMain.removeHandler(channels.auth.signOut.name)
  ipcMain.removeAllListeners()
})

/** Registers the handler and asks it as the page would. */
async function ask(answer: () => unknown, sender: object = APP_PAGE) {
  router.handle(channels.auth.signOut, answer as () => void)
  return handled.mock.lastCall![1](sender as IpcMainInvokeEvent)
}

test.each([
  [() => 'signed out', { type: 'ok', value: 'signed out' }],
  [() => undefined, { type: 'ok' }],
  [() => Promise.reject(new RangeError('far')), { type: 'error', error: { name: 'RangeError', message: 'far' } }],
  [
    () => Promise.reject({ code: 'business', message: 'Refused', business_code: 'quota' }),
    { type: 'error', error: { code: 'business', message: 'Refused', business_code: 'quota' } },
  ],
])('wraps an answer or a failure', async (answer, result) => {
  expect(await ask(answer)).toMatchObject(result)
})

test.each([
  ['a frame inside an app page', from('app://tavrin/', {})],
  ['another page', from('https://elsewhere.example/')],
  ['a page that only looks like the app’s', from('app://tavrin@elsewhere/')],
  ['a frame that is gone', { senderFrame: null }],
])('refuses %s', async (_, sender) => {
  const refusal = { type: 'error', error: { message: 'Rejected IPC from outside the app.' } }
  const act = vi.fn()
  expect(await ask(act, sender)).toMatchObject(refusal)

  router.handleSync(channels.push.available, act)
  const question = { ...sender, returnValue: undefined }
  // `emit` runs the listener before it returns, so the answer can be read on the next line.
  ipcMain.emit(channels.push.available.name, question)
  expect(question.returnValue).toMatchObject(refusal)

  // A message carries no answer, so a refusal shows only in `act` staying uncalled, which covers
  // the two registrations above as well.
  router.on(channels.logs.write, act)
  ipcMain.emit(channels.logs.write.name, sender as IpcMainEvent, 'INFO', 'tag', 'message', {})
  expect(act).not.toHaveBeenCalled()
})
