import type { Id } from '~/api/records.ts'

export interface AttachmentsData {
  uploads: UploadRow[]
}

export interface UploadRow {
  /** Names the stored object in later requests. */
  id: Id
  workspace_id: Id
  name: string
  mime_type: string
  size: number
  purpose: string
  /** Of the bytes received; null until they have arrived. */
  sha256: string | null
}
