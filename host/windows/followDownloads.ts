import path from 'node:path'
import { app, session } from 'electron'
import { plainFileName } from '~/api/fileNames.ts'
import { channels } from '~/bridge/index.ts'
import { openInBrowser } from '../links/openInBrowser.ts'

/** Proposes downloads under the names that the pages show, and tells a page when one of its own has failed. */
export function followDownloads(): void {
  session.defaultSession.on('will-download', (event, item, contents) => {
    const [address, elsewhere] = item.getURLChain()
    const tell = () => {
      if (!contents.isDestroyed()) contents.send(channels.app.onDownloadFailed.name, address)
    }
    // A file that lies on a drive has only a page there, for which one has to be signed in.
    const isPage = item.getMimeType() === 'text/html' && !item.getContentDisposition().startsWith('attachment')
    if (elsewhere && isPage) {
      event.preventDefault()
      openInBrowser(elsewhere)
      return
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
