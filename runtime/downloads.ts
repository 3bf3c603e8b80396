/*
 * Fetches an address, announces it to the session's listeners as `will-download`, and writes the
 * body to disk unless one of them prevents it. The item they receive carries the place to save to,
 * which they may change while the event is being emitted. Its state moves at most once, from
 * progressing to an end, and `done` tells of that move.
 */
import { EventEmitter } from 'node:events'
import { mkdir, writeFile } from 'node:fs/promises'
import path from 'node:path'
import type Electron from 'electron'
import { announce } from './events.ts'
import { getPath } from './paths.ts'

type State = ReturnType<Electron.DownloadItem['getState']>

/**
 * `filename*` wins over `filename`, and the last part of the address's path serves where neither
 * is given. From `attachment; filename="a.txt"; filename*=UTF-8''b%20c.txt` comes `b c.txt`.
 */
function fileName(url: string, response?: Response): string {
  const disposition = response?.headers.get('content-disposition') ?? ''
  const encoded = /filename\*=UTF-8''([^;]+)/i.exec(disposition)?.[1]
  const plain = /filename="?([^";]+)/i.exec(disposition)?.[1]
  const name = encoded ? decodeURIComponent(encoded) : (plain ?? path.basename(new URL(url).pathname))
  // Folders in the name are dropped, so `x/a.txt` becomes `a.txt`. An address that ends at its
  // root leaves an empty name, hence the fallback.
  return path.basename(name) || 'download'
}

/** What the application may say about a download before it is saved, and hears of it. */
class DownloadItem
  extends EventEmitter
  implements
    Pick<
      Electron.DownloadItem,
      | 'getFilename'
      | 'getState'
      | 'getURLChain'
      | 'getMimeType'
      | 'getContentDisposition'
      | 'setSaveDialogOptions'
      | 'cancel'
    >
{
  readonly #name: string
  readonly #url: string
  readonly #response: Response | undefined
  #state: State
  place: string

  constructor(url: string, response: Response | undefined) {
    super()
    this.#url = url
    this.#response = response
    this.#name = fileName(url, response)
    // A fetch that failed or was answered with an error status starts out interrupted. `end` then
    // does nothing, so listeners learn of it from `getState` and not from `done`.
    this.#state = response?.ok ? 'progressing' : 'interrupted'
    this.place = path.join(getPath('downloads'), this.#name)
  }

  getFilename = () => this.#name
  getState = () => this.#state
  getURLChain = () => (this.#response?.redirected ? [this.#url, this.#response.url] : [this.#url])
  getMimeType = () => this.#response?.headers.get('content-type')?.split(';')[0] ?? ''
  getContentDisposition = () => this.#response?.headers.get('content-disposition') ?? ''
  /** There is nobody to ask, so what would be proposed holds. */
  setSaveDialogOptions({ defaultPath = this.place }: Electron.SaveDialogOptions): void {
    this.place = defaultPath
  }

  cancel = () => this.end('cancelled')

  end(state: Exclude<State, 'progressing'>): void {
    // The first end is final: once cancelled, an item ignores a later `completed`, and `done`
    // isn't emitted twice.
    if (this.#state !== 'progressing') return
    this.#state = state
    this.emit('done', {}, state)
  }
}

/** Saves an address in the downloads folder, next to what has its name already. */
export async function saveDownload(
  contents: { session: EventEmitter },
  url: string,
  headers: Record<string, string>,
): Promise<void> {
  // A network failure becomes `undefined` instead of an exception, so that the item is still
  // announced.
  const response = await fetch(url, { headers }).catch(() => undefined)
  const item = new DownloadItem(url, response)
  const prevented = announce(contents.session, 'will-download', {}, item, contents)
  if (!response?.ok || prevented) return
  try {
    // The place is read before the body is awaited, so a listener has to set it before it returns.
    await save(item.place, Buffer.from(await response.arrayBuffer()))
    item.end('completed')
  } catch {
    item.end('interrupted')
  }
}

async function save(place: string, content: Buffer): Promise<void> {
  const { dir: folder, name, ext } = path.parse(place)
  await mkdir(folder, { recursive: true })
  // With `wx`, looking for the file and creating it are one step, so an existing file is never
  // overwritten: `a.txt` is followed by `a (1).txt`, then `a (2).txt`. Only a taken name leads to
  // another round.
  for (let copy = 0; ; copy++) {
    const file = path.join(folder, `${name}${copy ? ` (${copy})` : ''}${ext}`)
    const saved = await writeFile(file, content, { flag: 'wx' }).then(
      () => true,
      (error: NodeJS.ErrnoException) => {
        // Errors such as a full disk end the loop here and make the item interrupted.
        if (error.code !== 'EEXIST') throw error
        return false
      },
    )
    if (saved) return
  }
}
