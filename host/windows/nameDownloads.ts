import path from 'node:path'
import { app, session } from 'electron'
import { plainFileName } from '~/api/fileNames.ts'

/** Downloads are proposed under the names that the pages show. */
export function nameDownloads(): void {
  session.defaultSession.on('will-download', (_, item) => {
    const proposed = item.getFilename()
    const name = plainFileName(proposed)
    if (name !== proposed) item.setSaveDialogOptions({ defaultPath: path.join(app.getPath('downloads'), name) })
  })
}
