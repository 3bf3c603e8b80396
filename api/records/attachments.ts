import type { Id } from './base.ts'

/** A stored file of a task, a project or a comment. */
export interface Attachment {
  id: Id
  name: string
  mime_type: string | null
  source: { type: 'upload'; size: number } | { type: 'external_file'; web_url: string | null }
}

/** How an attachment is sent: a file that was uploaded, or one on a connected drive. */
export type UploadedFileInput = { name: string; storage_object_id: Id }
export type DriveFileInput = { integration_id: Id; reference: string }
export type AttachmentInput = UploadedFileInput | DriveFileInput

export interface UserUploadRequest {
  file_name: string
  file_size: number
  /** Empty when the platform doesn't know the file's type. */
  mime_type: string
  purpose: 'attachment' | 'entity_image' | 'recording'
}

export interface UserUpload {
  /** Takes the file's bytes by PUT, once. */
  upload_url: string
  storage_object_id: Id
}
