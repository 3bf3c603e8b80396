import type { EventEmitter } from 'node:events'
import { mkdir, writeFile } from 'node:fs/promises'
import path from 'node:path'
import type Electron from 'electron'
import { announce } from './events.ts'
import { getPath } from './paths.ts'

function fileName(response: Response): string {
  const disposition = response.headers.get('content-disposition') ?? ''
  const encoded = /filename\*=UTF-8''([^;]+)/i.exec(disposition)?.[1]
  const plain = /filename="?([^";]+)/i.exec(disposition)?.[1]
  const name = encoded ? decodeURIComponent(encoded) : (plain ?? path.basename(new URL(response.url).pathname))
  return path.basename(name) || 'download'
}

/** What the application may say about a download before it is saved. */
class DownloadItem implements Pick<Electron.DownloadItem, 'getFilename' | 'setSaveDialogOptions'> {
  readonly #name: string
  place: string

  constructor(name: string) {
    this.#name = name
    this.place = path.join(getPath('downloads'), name)
  }

  getFilename = () => this.#name
  /** There is nobody to ask, so what would be proposed holds. */
  setSaveDialogOptions({ defaultPath = this.place }: Electron.SaveDialogOptions): void {
    this.place = defaultPath
  }
}

/** Saves an address in the downloads folder, next to what has its name already. */
export async function saveDownload(session: EventEmitter, url: string, headers: Record<string, string>): Promise<void> {
  const response = await fetch(url, { headers })
  if (!response.ok) return
  const item = new DownloadItem(fileName(response))
  announce(session, 'will-download', {}, item)
  const { dir: folder, name, ext } = path.parse(item.place)
  await mkdir(folder, { recursive: true })
  const content = Buffer.from(await response.arrayBuffer())
  for (let copy = 0; ; copy++) {
    const file = path.join(folder, `${name}${copy ? ` (${copy})` : ''}${ext}`)
    const saved = await writeFile(file, content, { flag: 'wx' }).then(
      () => true,
      (error: NodeJS.ErrnoException) => {
        if (error.code !== 'EEXIST') throw error
        return false
      },
    )
    if (saved) return
  }
}
