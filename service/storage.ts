import { createHash } from 'node:crypto'
import { createReadStream, existsSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { Readable, Writable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { HttpBindings } from '@hono/node-server'
import { Hono } from 'hono'
import type { ServiceData } from './data.ts'
import { byId } from './views/viewer.ts'

/** Larger files are only counted and hashed. */
const KEPT_SIZE = 32 * 2 ** 20

interface StorageOptions {
  data: ServiceData
  folder: string
  changed(): void
}

/** Takes the files for which an upload address was given out. The address itself is the permission. */
export function storageRoutes({ data, folder, changed }: StorageOptions) {
  const app = new Hono<{ Bindings: HttpBindings }>()
  const fileOf = (id: string) => path.join(folder, id)

  app.put('/storage/:id', async (c) => {
    const { incoming } = c.env
    const upload = byId(data.uploads, c.req.param('id'))
    if (!upload || upload.sha256 !== null) return c.text('This upload address isn’t valid.', 403)
    if (incoming.headers['content-type'] !== upload.mime_type) return c.text('Another type was announced.', 415)
    if (Number(incoming.headers['content-length']) !== upload.size) return c.text('Another size was announced.', 400)

    const hash = createHash('sha256')
    const kept: Buffer[] = []
    const sink = new Writable({
      write(chunk: Buffer, _, done) {
        hash.update(chunk)
        if (upload.size <= KEPT_SIZE) kept.push(chunk)
        done()
      },
    })
    try {
      await pipeline(incoming, sink)
    } catch {
      return c.text('The file never came to its end.', 400)
    }
    if (kept.length) writeFileSync(fileOf(upload.id), Buffer.concat(kept))
    upload.sha256 = hash.digest('hex')
    changed()
    return c.body(null, 200)
  })

  app.get('/media/uploads/:id', (c) => {
    const upload = byId(data.uploads, c.req.param('id'))
    if (!upload || !existsSync(fileOf(upload.id))) return c.notFound()
    return c.body(Readable.toWeb(createReadStream(fileOf(upload.id))) as ReadableStream, 200, {
      'Content-Type': upload.mime_type,
    })
  })

  return app
}
