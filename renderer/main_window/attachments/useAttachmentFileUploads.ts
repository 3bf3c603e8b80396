/*
 * Joins the upload hook to the list of entries. For each file it makes an entry with a new random
 * id, lets the entry start the upload, and shows a toast with the reason if that fails. The same
 * file chosen twice gives two separate entries.
 */
import { useLingui } from '@lingui/react/macro'
import { plainFileName } from '~/api/fileNames.ts'
import type { AttachmentInput, Id } from '~/api/index.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { startAttachmentEntryUpload, type EntryFile, type SetUploadEntries } from './attachmentEntries.ts'
import { useAttachmentUpload } from './useAttachmentUpload.ts'

/** Starts the upload of a file from the computer as an entry of the list, and tells the user when it fails. */
export function useAttachmentFileUploads(
  workspaceId: Id,
  setEntries: SetUploadEntries,
  onUploaded?: (input: AttachmentInput, entryId: string, file: EntryFile) => void,
): (file: File) => void {
  const { t } = useLingui()
  const toasts = useToastManager()
  const startUpload = useAttachmentUpload(workspaceId)
  return (file) =>
    startAttachmentEntryUpload(
      { name: plainFileName(file.name), size: file.size, mimeType: file.type },
      {
        id: crypto.randomUUID(),
        setEntries,
        // Passes on the function that startUpload returns, which is how the entry can cancel its
        // upload.
        start: (callbacks) => startUpload(file, callbacks),
        onFailed: (description) =>
          void toasts.add({ title: t`Couldn't upload attachment`, description, type: 'danger' }),
        onUploaded,
      },
    )
}
