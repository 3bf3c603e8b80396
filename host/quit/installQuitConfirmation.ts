import { app, dialog, type BrowserWindow } from 'electron'
import { Logger } from '~/bridge/logger.ts'
import type { SavePages } from '../windows/savePages.ts'
import type { WindowManager } from '../windows/WindowManager.ts'
import { createQuitController, type QuitConfirmation, type QuitParticipant } from './createQuitController.ts'

const logger = new Logger('quit')

/** One box for all: the first question, with what every participant has to say about it. */
async function confirm(confirmations: [QuitConfirmation, ...QuitConfirmation[]]): Promise<boolean> {
  const [{ message, buttons }] = confirmations
  const { response } = await dialog.showMessageBox({
    type: 'warning',
    message,
    detail: confirmations.map(({ detail }) => detail).join('\n'),
    buttons,
    defaultId: 1,
    cancelId: 1,
    noLink: true,
  })
  return response === 0
}

/** Returns the way to quit by an action of one's own, such as installing an update. */
export function installQuitConfirmation(
  participants: readonly QuitParticipant[],
  windows: WindowManager,
  savePages: SavePages,
): (action: () => void) => void {
  const reportFailure = (error: unknown) => logger.error(error, 'App could not finish quit cleanup')
  const asked = new WeakSet<BrowserWindow>()
  const saveFirst = (event: Electron.Event, window: BrowserWindow) => {
    if (asked.has(window)) return
    asked.add(window)
    event.preventDefault()
    void savePages(window)
      .catch(reportFailure)
      .then(() => window.isDestroyed() || window.close())
  }
  // A quit has asked all of them.
  const letGo = async () => void windows.off('closing', saveFirst)
  const quit = createQuitController([...participants, { confirmation: () => null, release: letGo }], {
    confirm,
    reveal: () => windows.reveal(),
    quit: () => app.quit(),
    reportFailure,
  })
  const run = (...request: Parameters<typeof quit>) => void quit(...request).catch(reportFailure)
  app.on('before-quit', (event) => run(event))
  // The application ends with the last window, and a page can only be asked while it is there. Of several that close at
  // once none is the last.
  if (process.platform !== 'darwin') windows.on('closingLast', (event) => run(event)).on('closing', saveFirst)
  return (action) => run(undefined, action)
}
