import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { ServiceData, UploadRow } from './data.ts'
import { isMember } from './views/workspaces.ts'
import { byId, type SignIn } from './views/viewer.ts'
import { page } from './web/page.ts'

/** Where the bytes of uploads are. */
export interface FileStore {
  /** Takes a request's body and gives its SHA-256, or nothing when the body broke off. */
  receive(c: Context, upload: UploadRow): Promise<string | undefined>
  /** The stored bytes, if they were kept. */
  read(upload: UploadRow): BodyInit | undefined
}

interface StorageOptions {
  data: ServiceData
  files: FileStore
  findSignIn(authorization: string | undefined): SignIn | undefined
  changed(): void
}

const fromBase64 = (text: string | undefined) =>
  text === undefined ? undefined : Uint8Array.from(atob(text), (byte) => byte.charCodeAt(0))

export function storageRoutes({ data, files, findSignIn, changed }: StorageOptions) {
  const app = new Hono()

  /** Takes the files for which an upload address was given out. The address itself is the permission. */
  app.put('/storage/:id', async (c) => {
    const upload = byId(data.uploads, c.req.param('id'))
    if (!upload || upload.sha256 !== null) return c.text('This upload address isn’t valid.', 403)
    if ((c.req.header('content-type') ?? '') !== upload.mime_type) return c.text('Another type was announced.', 415)
    if (Number(c.req.header('content-length')) !== upload.size) return c.text('Another size was announced.', 400)
    const sha256 = await files.receive(c, upload)
    if (!sha256) return c.text('The file never came to its end.', 400)
    upload.sha256 = sha256
    changed()
    return c.body(null, 200)
  })

  const send = (c: Context, upload: UploadRow | undefined, headers: Record<string, string> = {}) => {
    const body = upload && (upload.text ?? fromBase64(upload.base64) ?? files.read(upload))
    if (body === undefined) return c.notFound()
    return new Response(body, {
      headers: { 'Content-Type': upload!.mime_type || 'application/octet-stream', ...headers },
    })
  }

  app.get('/media/uploads/:id', (c) => send(c, byId(data.uploads, c.req.param('id'))))

  app.get('/api/attachments/:id/download', (c) => {
    const signIn = findSignIn(c.req.header('authorization'))
    if (!signIn) return c.text('Sign in to download this.', 401)
    const attachment = byId(data.attachments, c.req.param('id'))
    const viewer = { data, user: signIn.user, origin: '' }
    if (!attachment || !isMember(viewer, attachment.workspace_id)) return c.notFound()
    if (attachment.web_url) return c.redirect(`/drive/${encodeURIComponent(attachment.name)}`)
    const name = encodeURIComponent(attachment.name)
    return send(c, byId(data.uploads, attachment.storage_object_id), {
      'Content-Disposition': `attachment; filename*=UTF-8''${name}`,
    })
  })

  // Stands in for the pages of connected drives: nothing answers at the addresses of the demo's files.
  app.get('/drive/:name', (c) => c.html(page({ title: c.req.param('name') }, html`<p>This file is on a drive.</p>`)))

  return app
}
