import { useLingui } from '@lingui/react/macro'
import type { AttachmentInput, FileRecord } from '~/api/index.ts'
import type { EmbeddedFile } from '~/ui/markdown/editorProps.ts'
import { useToastManager } from '~/ui/toast/toast-manager.ts'
import { useAttachmentUpload } from '../../../attachments/useAttachmentUpload.ts'
import { errorMessage } from '../../../core/errors/errorMessage.ts'
import { useCreateFileAttachment } from '../../docMutations.ts'
import { attachmentUrl } from './docNodes.ts'

/** Gives the document files from the computer or a drive. Null when one couldn't be attached, which the user is told. */
export function useDocAttachments({ workspace_id, id }: FileRecord) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const startUpload = useAttachmentUpload(workspace_id)
  const createAttachment = useCreateFileAttachment(workspace_id, id)

  const fail = (description: string) => {
    toasts.add({ title: t`Couldn't attach file`, description, type: 'danger' })
    return null
  }

  async function attach(input: AttachmentInput): Promise<EmbeddedFile | null> {
    try {
      const attachment = await createAttachment(input)
      return { url: attachmentUrl(attachment.id), name: attachment.name }
    } catch (error) {
      return fail(errorMessage(t, error))
    }
  }

  const upload = (file: File) =>
    new Promise<EmbeddedFile | null>((resolve) => {
      startUpload(file, {
        onUploaded: (input) => resolve(attach(input)),
        onFailed: (message) => resolve(fail(message)),
        onRetrying: () => {},
      })
    })

  return { attach, upload }
}
