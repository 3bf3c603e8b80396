import type { Id } from '~/api/records.ts'

export interface AttachmentsData {
  uploads: UploadRow[]
  attachments: AttachmentRow[]
}

export interface UploadRow {
  /** Names the stored object in later requests. */
  id: Id
  workspace_id: Id
  name: string
  mime_type: string
  size: number
  purpose: string
  /** The checksum of the bytes received; null until they have arrived. */
  sha256: string | null
  /** The whole content of a small file that nobody uploaded: the demo's. */
  text?: string
  /** The same for one that isn't text. */
  base64?: string
}

/** A file of a task, a project, a comment or a document, which refer to it by id. */
export interface AttachmentRow {
  id: Id
  workspace_id: Id
  name: string
  mime_type: string | null
  /** An upload, or null for a file on a connected drive, which opens at `web_url`. */
  storage_object_id: Id | null
  size: number
  web_url: string | null
}
