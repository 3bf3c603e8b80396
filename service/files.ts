/*
 * Keeps uploads in a folder, one file per id. `receive` hashes the request's body as it streams in
 * and writes it once it is complete; `read` streams it back, and `pathOf` ties the two together.
 */
import { createHash } from 'node:crypto'
import { createReadStream, existsSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { Readable, Writable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { HttpBindings } from '@hono/node-server'
import type { FileStore } from './storage.ts'

/** Larger files are only counted and hashed. */
const KEPT_SIZE = 32 * 2 ** 20

/** Uploads as files of a folder. */
export class StoredFiles implements FileStore {
  readonly #folder: string

  constructor(folder: string) {
    this.#folder = folder
  }

  pathOf(id: string): string {
    return path.join(this.#folder, id)
  }

  receive: FileStore['receive'] = async (c, { id, size }) => {
    const hash = createHash('sha256')
    const kept: Buffer[] = []
    const sink = new Writable({
      write(chunk: Buffer, _, done) {
        hash.update(chunk)
        // Decided by the `size` passed in, so a large upload is never gathered in memory.
        if (size <= KEPT_SIZE) kept.push(chunk)
        done()
      },
    })
    try {
      await pipeline((c.env as HttpBindings).incoming, sink)
    } catch {
      // The line broke before the end. Nothing has been written at this point, so no partial file
      // remains.
      return undefined
    }
    // An empty upload, or one above the limit, writes no file but still gets its hash.
    if (kept.length) writeFileSync(this.pathOf(id), Buffer.concat(kept))
    return hash.digest('hex')
  }

  read: FileStore['read'] = ({ id }) =>
    existsSync(this.pathOf(id))
      ? (Readable.toWeb(createReadStream(this.pathOf(id))) as unknown as ReadableStream)
      : undefined
}
