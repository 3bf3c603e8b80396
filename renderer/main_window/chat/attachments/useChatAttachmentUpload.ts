/*
 * Joins the upload of a file to a list of chat attachments. A chosen file gets an id and, where
 * one is known, a type; its upload starts, and an entry for it is appended. The callbacks of the
 * upload then reach the list only through `update`, which swaps that entry by its id. What belongs
 * to one file lives in the closure of one call, so several uploads don't mix.
 */
import { useLingui } from '@lingui/react/macro'
import { plainFileName } from '~/api/fileNames.ts'
import type { Id } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useAttachmentUpload } from '../../attachments/useAttachmentUpload.ts'
import { isInlineImageType, type ChatAttachment, type UploadedChatAttachment } from '../chatAttachments.ts'
import { withKnownType } from './chatFileTypes.ts'

type UpdateAttachments = (update: (attachments: ChatAttachment[]) => ChatAttachment[]) => void
type UploadStatus =
  | { status: 'uploading' }
  | { status: 'ready'; storageObjectId: Id }
  | { status: 'failed'; message: string; retry: () => void }

/** Starts the upload of a file and keeps its attachment current, wherever the draft is shown by then. */
export function useChatAttachmentUpload(workspaceId: Id, update: UpdateAttachments): (file: File) => void {
  const { t } = useLingui()
  const toasts = useToastManager()
  const startUpload = useAttachmentUpload(workspaceId)

  return (chosen) => {
    const file = withKnownType(chosen)
    const id = crypto.randomUUID()
    const previewUri = isInlineImageType(file.type) ? URL.createObjectURL(file) : ''
    const entry = (status: UploadStatus): UploadedChatAttachment => ({
      type: 'upload',
      id,
      name: plainFileName(file.name),
      size: file.size,
      mimeType: file.type,
      previewUri,
      cancel,
      ...status,
    })
    // Builds the entry anew, so nothing of the former status lingers, such as the message of a
    // failure that is being retried. An entry that has left the list isn't brought back.
    const change = (status: UploadStatus) =>
      update((attachments) =>
        attachments.map((other) => (other.type === 'upload' && other.id === id ? entry(status) : other)),
      )

    const cancelUpload = startUpload(file, {
      onRetrying: () => change({ status: 'uploading' }),
      onUploaded: ({ storage_object_id }) => change({ status: 'ready', storageObjectId: storage_object_id }),
      onFailed(message, retry) {
        change({ status: 'failed', message, retry })
        toasts.add({ title: t`Couldn't upload attachment`, description: message, type: 'danger' })
      },
    })
    // Leaves the entry in the list; taking it out is up to the caller.
    function cancel() {
      cancelUpload()
      URL.revokeObjectURL(previewUri)
    }
    update((attachments) => [...attachments, entry({ status: 'uploading' })])
  }
}
