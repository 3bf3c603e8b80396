import path from 'node:path'
import { app, session } from 'electron'
import { plainFileName } from '~/api/fileNames.ts'
import { channels } from '~/bridge/index.ts'

/** Proposes downloads under the names that the pages show, and tells a page when one of its own has failed. */
export function followDownloads(): void {
  session.defaultSession.on('will-download', (event, item, contents) => {
    const tell = () => {
      if (!contents.isDestroyed()) contents.send(channels.app.onDownloadFailed.name, item.getURLChain()[0])
    }
    if (item.getState() === 'interrupted') {
      event.preventDefault()
      tell()
      return
    }
    const proposed = item.getFilename()
    const name = plainFileName(proposed)
    if (name !== proposed) item.setSaveDialogOptions({ defaultPath: path.join(app.getPath('downloads'), name) })

    // One that could be resumed isn't done for the system, and would wait for good.
    item.on('updated', (_, state) => {
      if (state !== 'interrupted') return
      tell()
      item.cancel()
    })
    item.once('done', (_, state) => {
      if (state === 'interrupted') tell()
    })
  })
}
