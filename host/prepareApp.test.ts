import { ipcMain, session } from 'electron'
import { expect, test, vi } from 'vitest'
import { channels } from '~/bridge/index.ts'
import type { Services } from './createServices.ts'
import { prepareApp } from './prepareApp.ts'

/** Has every member, each of which returns it again, and reads as an empty text. It only is no promise. */
const anything: object = new Proxy(() => {}, {
  get: (_, name) => (name === Symbol.toPrimitive ? () => '' : name === 'then' ? undefined : anything),
  apply: () => anything,
})

test('whatever a page can ask or order has a handler', async () => {
  vi.spyOn(process, 'platform', 'get').mockReturnValue('darwin')
  vi.spyOn(session.defaultSession, 'setPermissionCheckHandler').mockReturnValue()
  const handle = vi.spyOn(ipcMain, 'handle')
  await prepareApp(anything as Services)
  // `handle` keeps its handlers apart from the event listeners, among which those of `handleSync`
  // and `on` are found.
  const handled = [...handle.mock.calls.map(([name]) => name), ...ipcMain.eventNames()]
  // Listener channels run from the host to the page and need no handler.
  const wanted = Object.values(channels)
    .flatMap((group) => Object.values(group))
    .filter(({ kind }) => kind !== 'listener' && kind !== 'single-listener')
  // Compared as a list, so a failure names the channels left out.
  expect(wanted.map(({ name }) => name).filter((name) => !handled.includes(name))).toEqual([])
})
