import type { Attachment, ChatAttachmentInput, ContextItem, Id, StoredChatAttachment } from '~/api/index.ts'
import type { DriveFilePick } from '../attachments/drive/driveItems.ts'
import { recordingPathOf } from '../core/links.ts'
import { formatTimestamp } from '../intelligence/timestamps.ts'

/** A file from the computer, on its way or ready to be sent along. */
export type UploadedChatAttachment = {
  type: 'upload'
  id: string
  name: string
  size: number
  mimeType: string
  /** Shows an image before the service has it; empty for other files. */
  previewUri: string
  /** Ends the upload and gives the preview back. */
  cancel: () => void
} & (
  | { status: 'uploading' }
  | { status: 'ready'; storageObjectId: Id }
  | { status: 'failed'; message: string; retry: () => void }
)

/** An attachment as the composer holds it, or as it came with a message that was sent. */
export type ChatAttachment =
  | Exclude<StoredChatAttachment, { type: 'attachment' }>
  /** A message sent in this window shows its images from here until the service's copies have come. */
  | { type: 'attachment'; data: Attachment; previewUri?: string }
  | UploadedChatAttachment
  | { type: 'external_file'; data: DriveFilePick }

export const INLINE_IMAGE_MIME_TYPES = ['image/gif', 'image/jpeg', 'image/png', 'image/webp'] as const

export const isInlineImageType = (mimeType: string | null): boolean =>
  INLINE_IMAGE_MIME_TYPES.some((type) => type === mimeType)

/** Whether it is shown as the image that it is. */
export function isImageAttachment(attachment: ChatAttachment): boolean {
  if (attachment.type === 'upload') return isInlineImageType(attachment.mimeType)
  return (
    attachment.type === 'attachment' &&
    attachment.data.source.type === 'upload' &&
    isInlineImageType(attachment.data.mime_type)
  )
}

export const hasPendingUploads = (attachments: readonly ChatAttachment[]): boolean =>
  attachments.some((attachment) => attachment.type === 'upload' && attachment.status !== 'ready')

export const recordingAttachmentIds = (attachments: readonly ChatAttachment[]): Id[] =>
  attachments.flatMap((attachment) =>
    attachment.type === 'recording' || attachment.type === 'unavailable' ? [attachment.data.id] : [],
  )

export function recordingAttachmentFromContextItem(item: ContextItem): ChatAttachment | null {
  if (item.type !== 'entity' || item.data.item.type !== 'recording') return null
  const recording = item.data.item.data
  const { id, title, start_time } = recording
  const duration = formatTimestamp(recording.duration ?? 0, true).padStart(8, '0')
  return { type: 'recording', data: { id, title, duration, start_time, url: recordingPathOf(recording) } }
}

/** Two attachments with the same key are the same thing. */
export function chatAttachmentKey(attachment: ChatAttachment): string {
  switch (attachment.type) {
    case 'upload':
      return `upload:${attachment.id}`
    case 'external_file':
      // What the reference holds is the service's own affair.
      return `external_file:${JSON.stringify(attachment.data.input)}`
    default:
      return `${attachment.type}:${attachment.data.id}`
  }
}

/** What is sent of it. Only what the message doesn't have yet, and only when it is ready. */
export function toAttachmentInputs(attachment: ChatAttachment): ChatAttachmentInput[] {
  switch (attachment.type) {
    case 'upload':
      return attachment.status === 'ready'
        ? [{ name: attachment.name, storage_object_id: attachment.storageObjectId }]
        : []
    case 'recording':
      return [{ recording_id: attachment.data.id }]
    case 'external_file':
      return [attachment.data.input]
    case 'attachment':
    case 'unavailable':
      return []
  }
}
