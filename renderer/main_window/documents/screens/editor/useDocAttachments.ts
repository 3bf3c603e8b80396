import { useEffect, useState } from 'react'
import { useLingui } from '@lingui/react/macro'
import { plainFileName } from '~/api/fileNames.ts'
import type { AttachmentInput, FileRecord } from '~/api/index.ts'
import type { EmbeddedFile } from '~/ui/markdown/editorProps.ts'
import { useToastManager } from '~/ui/toast/toastManager.ts'
import { useAttachmentUpload } from '../../../attachments/useAttachmentUpload.ts'
import { errorMessage } from '../../../core/errors/errorMessage.ts'
import { useCreateFileAttachment } from '../../docMutations.ts'
import { attachmentUrl } from './docNodes.ts'

/** Nothing in the text tells of an upload. One that is done by then needs no notice. */
const NOTICE_AFTER_MS = 1000

/** Gives the document files from the computer or a drive. Null when one couldn't be attached, which the user is told. */
export function useDocAttachments({ workspace_id, id }: FileRecord) {
  const { t } = useLingui()
  const toasts = useToastManager()
  const startUpload = useAttachmentUpload(workspace_id)
  const createAttachment = useCreateFileAttachment(workspace_id, id)

  /** What there is to do for each upload when the text goes into which its file belongs. */
  const [underWay] = useState(() => new Set<() => void>())
  useEffect(() => () => underWay.forEach((leave) => leave()), [underWay])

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

  async function upload(file: File): Promise<EmbeddedFile | null> {
    const name = plainFileName(file.name)
    const { promise, resolve } = Promise.withResolvers<AttachmentInput | null>()
    const cancel = startUpload(file, {
      onUploaded: resolve,
      onFailed: (message) => resolve(fail(message)),
      onRetrying: () => {},
    })
    const leave = () => {
      cancel()
      resolve(fail(t`${name}: The doc was closed before the file was uploaded.`))
    }
    let notice: string | undefined
    const timer = setTimeout(() => (notice = toasts.add({ title: t`Uploading ${name}…`, timeout: 0 })), NOTICE_AFTER_MS)

    underWay.add(leave)
    const input = await promise
    const stored = input && (await attach(input))
    underWay.delete(leave)
    clearTimeout(timer)
    if (notice) toasts.close(notice)
    return stored
  }

  return { attach, upload }
}
