/*
 * Gives a chosen file a random id and keeps its path here, so that a page holds only the id, name,
 * size and type. Entries stay in the map, which lets a failed transfer be repeated with the same
 * source.
 */
import { randomUUID } from 'node:crypto'
import { stat } from 'node:fs/promises'
import path from 'node:path'
import { plainFileName } from '~/api/fileNames.ts'
import { UPLOAD_MIME_TYPES, type UploadSource } from '~/bridge/uploads.ts'
import { putFile, type PutOptions } from './putFile.ts'

/** Knows the files that pages have chosen, and moves their bytes. A page never gets to name a path. */
export class UploadTransport {
  readonly #files = new Map<string, { source: UploadSource; path: string }>()

  async add(filePath: string): Promise<UploadSource> {
    // `putFile` later compares the file with the announced size and refuses one that has changed
    // in length since.
    const { size } = await stat(filePath)
    const name = plainFileName(path.basename(filePath))
    const mimeType = UPLOAD_MIME_TYPES[path.extname(name).toLowerCase()] ?? 'application/octet-stream'
    const source = { id: randomUUID(), name, size, mimeType }
    this.#files.set(source.id, { source, path: filePath })
    return source
  }

  get(id: string): UploadSource {
    return this.#find(id).source
  }

  async transfer(source: UploadSource, url: string, options: PutOptions): Promise<void> {
    await putFile(this.#find(source.id).path, source, url, options)
  }

  /**
   * Throws for an id that `add` hasn't issued, so callers needn't handle a missing file.
   */
  #find(id: string) {
    const file = this.#files.get(id)
    if (!file) throw new Error(`Unknown upload source ${id}`)
    return file
  }
}
