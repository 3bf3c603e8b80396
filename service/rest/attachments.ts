/*
 * Prepares an upload: checks the declared type and size against the purpose, records the file and
 * returns the address to send it to. The checks come before the push, so a refused file leaves no
 * row.
 */
import type { Handlers } from './handler.ts'
import { business } from './refusal.ts'

const GIGABYTE = 2 ** 30

/** What each purpose takes. */
const PURPOSES: Record<string, { types: RegExp; limit: number }> = {
  recording: { types: /^(audio|video)\//, limit: 5 * GIGABYTE },
  entity_image: { types: /^image\/(png|jpeg|webp|gif)$/, limit: GIGABYTE / 100 },
  /** Also files without a type. */
  attachment: { types: /^/, limit: GIGABYTE },
}

export const attachmentHandlers = {
  createUserUpload({ data, workspace, origin, body }) {
    // An unknown purpose is held to the attachment's rules but stored under its own name.
    const { types, limit } = PURPOSES[body.purpose] ?? PURPOSES.attachment!
    if (!types.test(body.mime_type)) throw business('unsupported_file_type')
    if (body.file_size === 0) throw business('file_empty')
    if (body.file_size > limit) throw business('file_too_large')
    // One id serves both the row and the address, which ties the two together.
    const id = crypto.randomUUID()
    data.uploads.push({
      id,
      workspace_id: workspace.id,
      name: body.file_name,
      mime_type: body.mime_type,
      size: body.file_size,
      purpose: body.purpose,
      sha256: null,
    })
    return { upload_url: `${origin}/storage/${id}`, storage_object_id: id }
  },
} satisfies Handlers
